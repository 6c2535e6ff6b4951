/*
 * Runs one timed step of a skill. Init copies its numbers from a config row, OnCast arms it anew
 * for a cast, and OnTrigger carries it out through CSkillOperator once the owning skill finds
 * triggerTime passed. The step's extra attributes count for the attacker during that operator
 * call, and the attacker's cool-downs are shortened afterwards.
 */
#include "local_service/fighters/skill_action.h"

#include "local_service/fight_time.h"
#include "local_service/fighters/character.h"
#include "local_service/rules/skill_operator.h"
#include "net/proto/enumerations.h"
#include "script/config/skill_sheets.h"

namespace Game::LocalService {

using enum PBProto::ESkillSlot;
using enum PBProto::ESkillTargetType;

void CSkillAction::Init(int actionId, float delay, float rangeScale, CSkillBase& skill, const Config::ConfAction& row) {
  id = actionId;
  delayTime = delay;
  skillInfo = &skill;
  attackType = static_cast<ESkillAttackType>(row.bullet_type());
  rangeType = static_cast<ESkillRangeType>(row.range());
  attackTargetType = static_cast<PBProto::ESkillTargetType>(row.target());
  attackRuleType = static_cast<PBProto::ESkillRuleType>(row.rules());
  actionRangeTarget = static_cast<EActionRangeTarget>(row.start_point());
  rangeParam1 = row.range_element1() * rangeScale;
  rangeParam2 = row.range_element2() * rangeScale;
  maxAttackNumber = row.number();
  calcDamageData = CCalcDamageData::Of(row);
  disperseSelfBuffType = row.dispel_self();
  disperseSelfBuffNum = row.dispel_num1();
  disperseTargetBuffType = row.dispel_target2();
  disperseTargetBuffNum = row.dispel_num2();
  updateActiveSkillCD = row.less_active1();
  updateAssitSkillCD = row.less_auxiliary1();
  updateTargetActiveSkillCD = row.less_active2();
  updateTargetAssitSkillCD = row.less_auxiliary2();
  attackEnergyAdd = row.energy_get();
  attackEnergyAddPercentage = row.energy_get_pre();
  damageEnergyAdd = row.energy_send();
  damageEnergyAddPercentage = row.energy_send_pre();
  attrData.Clear();
  for (const auto& attr : row.attlist()) {
    if (attr) attrData.SetAttr(attr->att(), attr->num());
  }
  // Without the clearing, a second Init would add its triggers to those already held.
  buffTriggers_.clear();
  for (const auto& trigger : row.bufflist()) {
    if (trigger) buffTriggers_.emplace_back(Take<CSkillBuffTrigger>())->Init(*trigger, skill);
  }
}

void CSkillAction::OnCast() {
  isTriggered = false;  // the cast before may not have ended
  // An absolute fight time: a cast at 10 with a delay of 0.5 is due at 10.5.
  triggerTime = Now() + delayTime;
}

void CSkillAction::OnTrigger(CCharacter& attacker, CCharacter* target) {
  // Set before the effects run, so that a Finish or a new OnCast from inside the call has the last
  // word on the flag.
  isTriggered = true;
  {
    // Lives just for this block, so the attributes are gone again before the cool-downs change.
    const WithSkillAttrs stronger(attacker, attrData);
    CSkillOperator::OnCastSkillAction(attacker, target, *this);
  }
  UpdateSkillCD(attacker, true);
}

// isSelf picks the caster's pair of values, otherwise the pair meant for a target is used. A zero
// changes nothing and sends no notice.
void CSkillAction::UpdateSkillCD(CCharacter& character, bool isSelf) const {
  const float active = isSelf ? updateActiveSkillCD : updateTargetActiveSkillCD;
  const float assist = isSelf ? updateAssitSkillCD : updateTargetAssitSkillCD;
  if (active != 0) character.skillMgr.SubSkillCdTime(SKILLSLOT_ACTIVE, active);
  if (assist != 0) character.skillMgr.SubSkillCdTime(SKILLSLOT_ASSIST, assist);
}

void CSkillAction::TriggerBuffs(CCharacter& attacker, CCharacter& target) const {
  for (const auto& trigger : buffTriggers_) trigger->Trigger(attacker, target);
}

bool CSkillAction::IsAttackTargetType(const CCharacter& target) const {
  // Sides are judged from the skill's owner. Without an owner, or with a target type not listed
  // below, nobody qualifies.
  const CCharacter* const caster = skillInfo ? skillInfo->character : nullptr;
  if (!caster) return false;
  switch (attackTargetType) {
    case SKILL_TARGET_TEAMMATE:
      return caster->IsTeammate(target);
    case SKILL_TARGET_TEAMMATE_SELF:
      return caster->IsTeammate(target) || caster->IsSelf(target);
    case SKILL_TARGET_ENEMY:
      return caster->IsEnemy(target);
    default:
      return false;
  }
}

void CSkillAction::OnRelease() {
  isTriggered = false;
  // The numbers from the config stay, since Init overwrites them.
  attrData.Clear();
  buffTriggers_.clear();
  skillInfo = nullptr;
}

void WithSkillAttrs::Add(double sign) const {
  // Runs with 1 and later with -1 over the same copy, so the two passes cancel out: +30, then -30.
  attributes_.Foreach([&](int id, float value) { character_.formulaAttr.AddAttr(id, sign * value, ATTR_TYPE_SKILL); });
}

}  // namespace Game::LocalService
