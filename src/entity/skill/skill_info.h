#pragma once

#include "entity/skill/freeze_frame_type.h"
#include "entity/skill/skill_base.h"

namespace Game::Logic::Skill {

/// An active skill.
class SkillInfo : public SkillBase {
 public:
  void Init(int skillId, ESkillSlot slot, CharacterEntity& entity) override;
  using SkillBase::CastSkill;
  /// Ends an earlier cast first.
  void CastSkill(int targetId, int animationId, EFreezeFrameType freezeFrameType);
  void StartAction(int trrigerId, int targetId) override;
  void Update(float deltaTime) override;
  void Finish(StopActionParams param = {}) override;
  bool IsFinished() const override { return passTime_ >= duration_; }
  void OnFreezeFrame() override;
  void OnUnfreezeFrame() override;
  bool canFreezeFrame() const override { return freezeFrameDuration_ > 0; }

 protected:
  float duration_ = 0;  // of a cast

 private:
  /// Tells a lesson that may wait for just this skill.
  void TriggerGuideEvent() const;

  float freezeFrameDuration_ = 0;
};

}  // namespace Game::Logic::Skill
