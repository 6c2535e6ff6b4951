/*
 * Resets pooled sound requests for their next use and turns the audio type number of a row into a
 * sound type.
 */
#include "render/sound/sound_info_data.h"

namespace Game::Common::Sound {

void SoundInfoData::OnUse() {
  customSoundType = ECustomSoundType::None;
  soundName.clear();
  audioType = audioPlayTimes = 0;
  interval = audioDelay = cutTime = fadein = fadeout = pauseFadein = pauseFadeout = 0;
  endVolumePercent = breakFadeoutTime = 0;
  volume = 1;
}

ECustomSoundType SoundTypeOf(int audioType) {
  using enum ECustomSoundType;
  constexpr ECustomSoundType kHundreds[] = {UI, BackgroundMusic, Normal,          Skill, Hurt, ManVoice, Dialog, UI, UI,
                                            UI, EnvironmentalIn, EnvironmentalOut};
  // The hundreds choose the entry: 250 gives Normal, 650 gives Dialog. Numbers below 0 or from
  // 1200 on would miss the table and count as UI.
  return audioType >= 0 && audioType < 1200 ? kHundreds[audioType / 100] : UI;
}

}  // namespace Game::Common::Sound
