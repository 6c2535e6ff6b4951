#pragma once

#include "entity/skill/skill_base.h"

namespace Game::Common {
class ParticleInstance;
}

namespace Game::Logic::Skill {

/// A passive or assist skill. A cast shows what starts without delay, and is over at once.
class PassiveSkillInfo final : public SkillBase {
 public:
  void Init(int skillId, ESkillSlot slot, CharacterEntity& entity) override;
  void CastSkill(int targetId, int animationId) override;
  void Update(float) override {}
  void Finish(StopActionParams param = {}) override;
  bool IsFinished() const override { return true; }
  void OnRelease() override;

 private:
  engine::Ptr<Common::ParticleInstance> halo_;
  Common::Pooled<SkillAction> own_;
  std::vector<Common::Pooled<SkillTrigger>> triggers_;
};

}  // namespace Game::Logic::Skill
