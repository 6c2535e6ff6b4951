#pragma once

#include <vector>

#include "local_service/fighters/passive_skill_trigger.h"
#include "local_service/fighters/skill_base.h"
#include "local_service/pooled.h"

namespace Game::Config {
class ConfPassive;
class ConfPassiveSkillAction;
}  // namespace Game::Config

namespace Game::LocalService {

enum class EPassiveActionTargetType : int { REACT_TARGET = 0, TEACT_TARGET = 1, SKILL_CASTER = 2, ASSIST_TARGET = 3 };

/// One thing that a passive skill does, and to whom.
struct CPassiveSkillAction {
  int actionId = 0;
  EPassiveActionTargetType targetType{};
  CPassiveSkillInfo* skillInfo = nullptr;

  void Init(const Config::ConfPassiveSkillAction& row, CPassiveSkillInfo& skill);
  /// The configuration does not say yet what an action id does: it only finds its target.
  void Execute(CCharacter& character) const;
  CCharacter* GetActionTarget(CCharacter& character) const;

  // What actions can do
  static void AddBuff(CCharacter& character, CCharacter& target, int buffId);
  static void CastSkill(CCharacter& character, CCharacter& target, int skillId);
  static void SubSkillCD(CCharacter& target, ESkillSlot slot, float seconds);
  static void AddEnergy(CCharacter& target, int energy);
};

/// A skill that is not asked for: it is cast when its owner enters fight mode, or when its trigger sees its event.
class CPassiveSkillInfo final : public CSkillBase {
 public:
  bool isWaitCD = false;  // waits while the owner's common cool-down runs
  float reactRate = 0;    // chance that a trigger casts it, 0 to 1
  int denyNum = 0;        // how often a trigger may still protect
  EPassiveSkillListenTargetType reactTargetType{};

  void Init(int skillId, ESkillSlot ofSlot, CCharacter& owner) override;
  void CastSkill(CCharacter& attacker, CCharacter* target) override;
  void OnUpdate(float) override {}
  void Finish() override { isCasting = false; }
  void OnTriggerSuccess(CCharacter* target);
  void OnRelease() override;

  CPassiveSkillTriggerBase* trigger() const { return trigger_.get(); }
  /// Whom it reacts to, and the other party; the owner when there is no trigger.
  CCharacter* reactTarget() const;
  CCharacter* teactTarget() const;

 private:
  void InitSkillTrigger(const Config::ConfPassive& row);
  void InitActions(const Config::ConfPassive& row);
  static Pooled<CPassiveSkillTriggerBase> CreatePassiveSkillTrigger(EPassiveSkillListenType eventType);

  Pooled<CPassiveSkillTriggerBase> trigger_;
  std::vector<CPassiveSkillAction> actions_;
};

}  // namespace Game::LocalService
