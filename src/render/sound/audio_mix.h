#pragma once

#include <map>
#include <vector>

#include "common/log/mono_singleton.h"
#include "engine/audio/audio.h"

namespace Game::Common::Sound {

/// The groups by their `audio_type`.
enum class AudioMixGroupType : int {
  None = -1,
  Master = 0,
  Bgm = 100,
  Normal = 200,
  Skill = 300,
  Hurt = 400,
  Voice = 500,
  Dialog = 600,
  UI = 900,
  AmbientIn = 1000,
  AmbientOut = 1100,
};

/// Knows through which group of the mixer a sound is heard.
class AudioMix final : public MonoSingleton<AudioMix> {
 public:
  engine::Ptr<engine::AudioMixer> mixer;
  /// Master, Bgm, Dialog, Hurt, Normal, Skill, UI, Voice, AmbientIn, AmbientOut.
  std::vector<engine::Ptr<engine::AudioGroup>> group;

  /// Null when there is none, and then the sound goes straight to the device.
  engine::AudioGroup* GetAudioMixGroupType(AudioMixGroupType type) const;

  static void Fields(auto& self, auto&& field) {
    field("mixer", self.mixer);
    field("group", self.group);
  }

 protected:
  void Init() override;

 private:
  std::map<AudioMixGroupType, engine::Ptr<engine::AudioGroup>> groups_;
};

}  // namespace Game::Common::Sound
