/*
 * Sets up a passive skill from its configuration row and runs it. Init builds at most one trigger
 * and a list of actions. When the trigger fires it calls OnTriggerSuccess, which either leaves the
 * skill waiting with the owner's skill manager or asks the owner to cast it. Trigger and actions
 * keep plain pointers to the skill, so they must not outlive it; OnRelease drops both.
 */
#include "local_service/fighters/passive_skill_info.h"

#include "local_service/fight_time.h"
#include "local_service/fighters/character.h"
#include "local_service/scene_instance.h"
#include "local_service/truncate.h"
#include "net/proto/enumerations.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"

namespace Game::LocalService {

// --- The skill --------------------------------------------------------------------------------------------------

void CPassiveSkillInfo::Init(int skillId, ESkillSlot ofSlot, CCharacter& owner) {
  CSkillBase::Init(skillId, ofSlot, owner);
  const auto row = script::FindRow<Config::ConfPassive>(skillId);
  if (!row) return;
  level = row->level();
  ownCdTime = row->cd();
  sharedCdTime = 0;
  // Must be set before InitSkillTrigger, which reads it to decide whether a trigger is needed.
  reactTargetType = static_cast<EPassiveSkillListenTargetType>(row->sel_target_type());
  InitSkillTrigger(*row);
  InitActions(*row);
}

void CPassiveSkillInfo::InitSkillTrigger(const Config::ConfPassive& row) {
  // An earlier trigger goes first, so a row that listens for nothing, or for an unknown type, ends
  // without one.
  trigger_ = nullptr;
  if (reactTargetType == EPassiveSkillListenTargetType::NONE) return;
  trigger_ = CreatePassiveSkillTrigger(static_cast<EPassiveSkillListenType>(row.listen_type()));
  if (trigger_) trigger_->Init(*character, *this);
}

Pooled<CPassiveSkillTriggerBase> CPassiveSkillInfo::CreatePassiveSkillTrigger(EPassiveSkillListenType eventType) {
  using enum EPassiveSkillListenType;
  switch (eventType) {
    case NOARMAL_ATTACK:
    case SKILL_ATTACK:
    case ATTACK:
      return Take<CPassiveSkillTriggerAttack>();
    case HP_LESS_OR_EQUAL:
      return Take<CPassiveSkillTriggerHp>();
    case DEATH:
      return Take<CPassiveSkillTriggerDeath>();
    default:
      return nullptr;
  }
}

void CPassiveSkillInfo::InitActions(const Config::ConfPassive& row) {
  actions_.clear();
  for (const auto& action : row.action_list()) {
    // Null entries are skipped, so actions_ may be shorter than the row's list.
    if (action) actions_.emplace_back().Init(*action, *this);
  }
}

void CPassiveSkillInfo::OnTriggerSuccess(CCharacter* target) {
  // A cool-down that ends exactly now no longer holds the skill back: with an end at 12.0 it waits
  // at 11.9 and is cast at 12.0.
  if (isWaitCD && character->skillMgr.GetCommonCdEndTime() > Now()) {
    character->skillMgr.UpdateWaitingCastPassiveSkill(this);
  } else {
    character->CastSkill(id, target);
  }
}

// Both parameters are ignored, as each action finds its target from the owner and the trigger. The
// cast is over when this returns, so OnUpdate has nothing to do.
void CPassiveSkillInfo::CastSkill(CCharacter&, CCharacter*) {
  isCasting = true;
  for (const CPassiveSkillAction& action : actions_) action.Execute(*character);
  character->skillMgr.OnSkillAttackRollFinished(id);
  Finish();
}

CCharacter* CPassiveSkillInfo::reactTarget() const {
  return trigger_ ? trigger_->reactTarget() : character;
}
CCharacter* CPassiveSkillInfo::teactTarget() const {
  return trigger_ ? trigger_->teactTarget() : character;
}

void CPassiveSkillInfo::OnRelease() {
  CSkillBase::OnRelease();
  trigger_ = nullptr;
  actions_.clear();
  isWaitCD = false;
  reactRate = 0;
  denyNum = 0;
  reactTargetType = {};
}

// --- Its actions ------------------------------------------------------------------------------------------------

void CPassiveSkillAction::Init(const Config::ConfPassiveSkillAction& row, CPassiveSkillInfo& skill) {
  actionId = Truncate(row.action());
  targetType = static_cast<EPassiveActionTargetType>(Truncate(row.sel_target_layer()));
  skillInfo = &skill;
}

void CPassiveSkillAction::Execute(CCharacter& character) const {
  GetActionTarget(character);
}

CCharacter* CPassiveSkillAction::GetActionTarget(CCharacter& character) const {
  // Anything but the three listed values, TEACT_TARGET included, means the other party. The result
  // can be null, for instance while the trigger has not fired.
  switch (targetType) {
    case EPassiveActionTargetType::SKILL_CASTER:
      return &character;
    case EPassiveActionTargetType::ASSIST_TARGET:
      return character.fight->entities.GetEntity(skillInfo->assistTargetId);
    case EPassiveActionTargetType::REACT_TARGET:
      return skillInfo->reactTarget();
    default:
      return skillInfo->teactTarget();
  }
}

void CPassiveSkillAction::AddBuff(CCharacter& character, CCharacter& target, int buffId) {
  target.buffMgr.AddBuff(character, buffId, false);
}
void CPassiveSkillAction::CastSkill(CCharacter& character, CCharacter& target, int skillId) {
  character.CastSkill(skillId, &target);
}
void CPassiveSkillAction::SubSkillCD(CCharacter& target, ESkillSlot slot, float seconds) {
  target.skillMgr.SubSkillCdTime(slot, seconds);
}
void CPassiveSkillAction::AddEnergy(CCharacter& target, int energy) {
  target.AddRage(energy);
}

}  // namespace Game::LocalService
