#pragma once

namespace Game::Common::Sound {

/// What a sound is for. Of some kinds only one sounds at a time.
enum class ECustomSoundType : int {
  None = 0,
  BackgroundMusic = 1,
  Normal = 2,
  Skill = 3,
  Hurt = 4,
  ManVoice = 5,
  Dialog = 6,
  UI = 7,
  EnvironmentalIn = 8,
  EnvironmentalOut = 9,
};

/// Finds it by the `audio_type` of a row of ConfSoundInfo.
ECustomSoundType SoundTypeOf(int audioType);

}  // namespace Game::Common::Sound
