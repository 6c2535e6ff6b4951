#pragma once

#include <string>

#include "entity/skill/action_base.h"

namespace Game::Common::Sound {
class SoundInstance;
}

/// What players hear and feel of a skill, apart from its pictures.
namespace Game::Logic::Skill {

class SkillAudio final : public ActionBase {
 public:
  bool Init(float delayTime, const std::string& audioName);
  void DelayStart() override;
  void Finish(StopActionParams param = {}) override;

 private:
  std::string audioName_;
  engine::Ptr<Common::Sound::SoundInstance> sound_;
};

/// Shakes the player's camera.
class SkillShake final : public ActionBase {
 public:
  bool Init(float delayTime, int shakeId);
  void DelayStart() override;

 private:
  int shakeId_ = 0;  // a ConfShock id
};

class SkillVibrate final : public ActionBase {
 public:
  static constexpr float MAX_SKILL_VIBRATE_DURATION = 5;

  bool Init(float delayTime, float duration, float intensity, float sharpness);
  void DelayStart() override;

 private:
  float duration_ = 0, intensity_ = 0, sharpness_ = 0;
};

}  // namespace Game::Logic::Skill
