#pragma once

#include <functional>
#include <string>

#include "engine/audio/audio.h"
#include "render/sound/sound_info_data.h"

namespace Game::Common::Sound {

class SoundManager;

/// Plays one sound: waits, fades in, repeats, fades out, and returns to its pool. Users keep a Ptr, which reads as
/// missing from then on. Its times are real ones.
class SoundInstance final : public PooledClassObject {
 public:
  std::function<void()> OnSoundStop;  // called once

  void Play(const SoundInfoData& record);
  /// Fades out first when its row says so.
  void Stop();
  /// Ends it at once.
  void StopSound();
  void Pause();
  void UnPause();
  void SetMute(bool mute);
  /// Stays within the limits.
  void SetVolume(float volume);
  void SetVolumeLimit(float min, float max);

  const std::string& soundName() const { return name_; }
  ECustomSoundType customSoundType() const { return type_; }
  float volume() const { return volume_; }  // as its row says
  float GetLength() const { return length_; }
  /// Null while it is in the pool for the first time.
  engine::AudioSource* source() const { return source_.get(); }

  void OnUpdate(float seconds);
  void OnRelease() override;
  void Destroy() override;

 private:
  friend class SoundManager;

  enum class EState { None, WillPlay, PlayFadein, Playing, PlayFadeout, BreakFadeout, End };

  /// Makes its place in the scene when there is none.
  void Prepare(engine::SceneObject& root);
  void OnLoadAssetComplete(const std::string& assetPath, engine::Object* asset);
  void ForgetLoading();
  void Begin();
  void OnPassing();
  void OnPassEnded();
  void Repeat();
  void StartPlayback();
  void FadeOut(float seconds, float whole, float from);

  engine::Ptr<SoundManager> manager_;
  engine::Ptr<engine::AudioSource> source_;
  std::string name_, assetPath_;  // the path while it is loaded
  ECustomSoundType type_ = ECustomSoundType::None;
  int audioType_ = -1, playCount_ = 1, played_ = 0;
  float delay_ = 0, cut_ = 0, fadeIn_ = 0, fadeOut_ = 0, breakFadeOut_ = 0;  // what was asked for
  float volume_ = 1, minVolume_ = 0, maxVolume_ = 1;
  float length_ = 0;
  float waited_ = 0, passed_ = 0, fading_ = 0;  // how much of the delay, the pass and the fade has passed
  float breakVolume_ = 0;                       // when it was stopped
  EState state_ = EState::None;
};

}  // namespace Game::Common::Sound
