#pragma once

#include <vector>

#include "local_service/fighters/skill_action.h"
#include "local_service/fighters/skill_base.h"
#include "local_service/pooled.h"

namespace Game::LocalService {

/// An active skill: a wind-up, after which it costs rage and cools down, and actions at their times.
class CSkillInfo final : public CSkillBase {
 public:
  void Init(int skillId, ESkillSlot ofSlot, CCharacter& owner) override;
  void CastSkill(CCharacter& attacker, CCharacter* target) override;
  void OnUpdate(float deltaTime) override;
  void Finish() override;
  void Interrupt() override { Finish(); }
  void OnRelease() override;

  PBProto::ESkillTargetType attackTargetType{};
  int endType = 0;  // 1: only the second action counts, or the only one, and it fires on every update

 private:
  void OnAttackRollFinished();
  /// False when the cast has ended meanwhile.
  bool Fire(CSkillAction& action);

  std::vector<Pooled<CSkillAction>> actions_;
  float duration_ = 0, attackRollDuration_ = 0;
  double endTime_ = 0, attackRollFinishTime_ = 0;
  int casts_ = 0;  // tells one cast from the next
  engine::Ptr<CCharacter> attacker_, target_;
};

}  // namespace Game::LocalService
