#pragma once

#include <string>

#include "common/pools/class_obj_pool.h"
#include "render/sound/sound_type.h"

namespace Game::Common::Sound {

/// One wish to hear a sound, as its row of ConfSoundInfo describes it. Times are seconds.
struct SoundInfoData final : PooledClassObject {
  ECustomSoundType customSoundType = ECustomSoundType::None;
  std::string soundName;
  int audioType = 0;
  int audioPlayTimes = 1;  // -1: without end
  float interval = 0;
  float audioDelay = 0, cutTime = 0;
  float fadein = 0, fadeout = 0, pauseFadein = 0, pauseFadeout = 0;
  float volume = 1, endVolumePercent = 0;
  float breakFadeoutTime = 0;

  void OnUse() override;
};

}  // namespace Game::Common::Sound
