/*
 * Starts a sound, a camera shake or a vibration once its delay is over, and passes cutTime_ on so
 * that a late start takes up the effect partway. Only the sound is kept and can be stopped by
 * Finish.
 */
#include "entity/skill/skill_senses.h"

#include <algorithm>

#include "entity/character_entity.h"
#include "idle/offline_battle_logic.h"
#include "platform/vibrator.h"
#include "render/sound/sound_manager.h"
#include "script/config/effect_sheets.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Skill {

bool SkillAudio::Init(float delayTime, const std::string& audioName) {
  audioName_ = audioName;
  return ActionBase::Init(delayTime, nullptr);
}
void SkillAudio::DelayStart() {
  ActionBase::DelayStart();
  if (OfflineBattle::OfflineBattleLogic::IsHidden()) return;
  sound_ = Common::Sound::SoundManager::GetInstance().PlaySound(audioName_, cutTime_);
}
void SkillAudio::Finish(StopActionParams param) {
  ActionBase::Finish(param);
  // The sound is let go in either case; without stopAudio it plays on.
  const engine::Ptr<Common::Sound::SoundInstance> sound = std::exchange(sound_, nullptr);
  if (param.stopAudio && sound) sound->Stop();
}

bool SkillShake::Init(float delayTime, int shakeId) {
  shakeId_ = shakeId;
  return ActionBase::Init(delayTime, nullptr);
}
void SkillShake::DelayStart() {
  ActionBase::DelayStart();
  Common::TPCamera::Shake(shakeId_, false, cutTime_);
}

bool SkillVibrate::Init(float delayTime, float duration, float intensity, float sharpness) {
  // A longer time is cut to the limit, so 8 becomes 5.
  duration_ = std::min(duration, MAX_SKILL_VIBRATE_DURATION);
  intensity_ = intensity;
  sharpness_ = sharpness;
  return ActionBase::Init(delayTime, nullptr);
}
void SkillVibrate::DelayStart() {
  ActionBase::DelayStart();
  // Of 2 seconds with a cut of 0.5, 1.5 remain. The test keeps a time of zero or less from
  // reaching the device.
  if (cutTime_ < duration_) Utility::Vibrator::Vibrate(duration_ - cutTime_, intensity_, sharpness_);
}

}  // namespace Game::Logic::Skill
