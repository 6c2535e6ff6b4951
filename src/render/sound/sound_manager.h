#pragma once

#include <deque>
#include <set>
#include <string>
#include <vector>

#include "common/log/mono_singleton.h"
#include "render/sound/sound_instance.h"
#include "script/config/lua_row.h"

namespace Game::Config {
class ConfModel;
}

namespace Game::Common::Sound {

/// Plays all music, voices and noises by their rows of ConfSoundInfo. Main thread only.
class SoundManager final : public MonoSingleton<SoundManager> {
 public:
  static inline bool isVnReview = true;  // no voices on the Vietnamese channel

  /// Leaves out the first `cutTime` seconds, delay included. Null for a name without a row, and while its kind is
  /// closed.
  SoundInstance* PlaySound(const std::string& soundName, float cutTime = 0);
  SoundInstance* PlaySound(const SoundInfoData& soundInfoData);
  void StopSound(const std::string& soundName);
  void StopAllSoundByType(ECustomSoundType type);
  void StopAllSounds();
  void Recycle(SoundInstance* soundInstance);
  void RemoveSoundInstance(SoundInstance* soundInstance);
  /// Keeps a short clip from being swept away: noises come again soon, and take long to make.
  void KeepAtHand(engine::AudioClip& clip);

  void PauseAllSound(const std::vector<ECustomSoundType>& ignoreSoundType);
  void ALLSoundMute();
  void ALLSoundUnMute();
  void SetAllSoundVolumeByType(ECustomSoundType type, float volume);
  void RestoreAllSoundVolumeByType(ECustomSoundType type);
  /// Gives the player's setting to the music that plays.
  void UpdateMusicVolume();

  /// Plays no more of that type. What plays already goes on.
  void CloseSoundType(ECustomSoundType type) { closed_.insert(type); }
  void OpenSoundType(ECustomSoundType type) { closed_.erase(type); }
  bool IsSoundTypeOpen(ECustomSoundType type) const { return !closed_.contains(type); }
  bool SoundIsExitsByType(ECustomSoundType type) const;
  /// Returns an empty name without any.
  std::string GetBackgroundMusicName() const;
  float GetSoundLength(const std::string& soundName) const;  // seconds; 0 unless it plays

  /// Returns the names of a hero's voices in the player's language; none when it has no voice.
  std::optional<std::vector<std::string>> GetHeroVoices(const script::Row<Config::ConfModel>& hero) const;

  // Sounds of the interface: by a row of ConfAudio, else by name.
  void OnUISoundPlay(int audioType, const std::string& audioName, float cutTime);
  void OnUISoundPlay(int audioType, float cutTime = 0);

  /// Moves all sounds on by the present frame.
  void Update();
  void OnUpdate() override { Update(); }
  void OnDestroy() override;

 protected:
  void Init() override;

 private:
  using Sounds = std::vector<engine::Ptr<SoundInstance>>;

  /// Calls each that fits, the newest first; calls may stop sounds.
  template <class Fits, class Call>
  void ForEach(Fits&& fits, Call&& call) const;
  void StopRivals(ECustomSoundType type);

  Sounds sounds_;   // that live, the oldest first
  Sounds refused_;  // that were handed out but never play; they return in the next frame
  std::deque<engine::Ptr<engine::AudioClip>> atHand_;
  std::set<ECustomSoundType> closed_;
  engine::Ptr<engine::SceneObject> root_;
};

}  // namespace Game::Common::Sound
