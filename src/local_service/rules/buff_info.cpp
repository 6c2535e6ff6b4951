/*
 * Runs one buff from its configuration row to its end. Init copies the row, Start puts the states
 * on the holder and sets the clock, and OnUpdate triggers the buff and notices when it is over.
 * The caster must be set between Init and Start, because Start may trigger at once and damage and
 * borrowing need the caster. What was given is summed in given_ and loans are counted in
 * borrowCount, so that Finish can undo both. OnRelease then empties the object for its next use
 * from the pool.
 */
#include "local_service/rules/buff_info.h"

#include <algorithm>

#include "engine/random.h"
#include "local_service/fight_time.h"
#include "local_service/fighters/character.h"
#include "local_service/rules/skill_operator.h"
#include "local_service/scene_instance.h"
#include "net/proto/enumerations.h"
#include "script/config/buff_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::LocalService {

using PBProto::EBuffEffect;
using PBProto::ESkillTargetType;

namespace {

// Rows that were not found are skipped; if an attribute is listed twice, the last number counts.
void Read(const std::vector<script::Row<Config::ConfAttr>>& list, CAttrData& attributes) {
  attributes.Clear();
  for (const auto& attr : list) {
    if (attr) attributes.SetAttr(attr->att(), attr->num());
  }
}

}  // namespace

// A negative `times` takes away.
void CBuffInfo::Add(CCharacter& fighter, const CAttrData& attributes, double times) {
  for (const auto& [id, amount] : attributes.AttrDict())
    fighter.formulaAttr.AddAttr(id, times * amount, ATTR_TYPE_BUFF);
}

void CBuffInfo::Init(int buffId, CCharacter& holder) {
  templateId = buffId;
  character = &holder;
  count = 1;
  const auto row = script::FindRow<Config::ConfBuff>(buffId);
  if (!row) return;
  buffType = static_cast<EBuffType>(row->effect_type());
  rank = row->rank();
  level = row->level();
  buffAddEffectType = static_cast<EBuffAddEffectType>(row->rule());
  endType = static_cast<EBuffEndType>(row->end_type());
  duration = row->keep_time();
  intervalTime = row->single_time();
  reactPercent = row->react_pro();
  isFirst = row->isfirst() > 0;
  controllEffect = static_cast<EBuffEffect>(row->iscontrol());
  abNormalEffect = static_cast<EBuffEffect>(row->isabnorma());
  // Appended, not replaced: this relies on OnRelease having emptied the list of a reused object.
  for (const int effect : row->ban()) buffEffectStatus.push_back(static_cast<EBuffEffect>(effect));
  damageRadius = row->radiu();
  maxAttackNumber = row->number();
  calcDamageData = CCalcDamageData::Of(*row);
  linkType = static_cast<EBuffLinkType>(row->islink());
  linkDirection = static_cast<EBuffLinkDirection>(row->direction());
  linkSharePercent = row->param();
  targetType = static_cast<ESkillTargetType>(row->target());
  addBuffs = row->send();
  Read(row->attlist(), attrData);
  Read(row->borrow_list(), borrowAttrData);
}

void CBuffInfo::Start() {
  isFinished = false;
  character->formulaState.AddBuffState(controllEffect);
  character->formulaState.AddBuffState(abNormalEffect);
  for (const EBuffEffect effect : buffEffectStatus) character->formulaState.AddBuffState(effect);
  if (!isForever()) endTime_ = Now() + duration;
  // A buff without an interval has its only trigger here. With an interval of 2 and isFirst it
  // triggers at about 0, 2 and 4 seconds, without isFirst at 2 and 4.
  if (isFirst || !isLoop()) OnIntervalTime();
  nextTriggerTime_ = Now() + intervalTime;
}

void CBuffInfo::OnUpdate() {
  const double now = Now();
  // Comes before the check for the end, so a trigger that falls due in the same update as the end
  // still happens.
  if (isLoop() && now >= nextTriggerTime_) {
    OnIntervalTime();
    // Counted from now, not from when it was due: due at 2.0 but updated at 2.1, an interval of 1
    // leads to 3.1. A late update thus triggers once and does not catch up.
    nextTriggerTime_ = now + intervalTime;
  }
  const bool isShield = endType == EBuffEndType::SHIELD_USE_UP || endType == EBuffEndType::SHIELD_OR_DEATH;
  if (!isFinished && ((!isForever() && now >= endTime_) || (isShield && shieldValue <= 0))) Finish();
}

void CBuffInfo::OnIntervalTime() {
  // With a chance of 0.3, a roll of 25 passes and one of 31 fails. A loop does not repeat a failed
  // roll; it waits for the next interval.
  if (reactPercent < static_cast<float>(engine::Random::Range(0, 100)) * 0.01f) return;
  ++triggerCount;
  GiveAttrs();
  BuffEffect();
  // If the effect has finished the buff, loans are already settled, and a new one would never be
  // returned.
  if (!isFinished && borrowAttrData.count() > 0) BorrowAttr();
}

// --- Attributes -------------------------------------------------------------------------------------------------

void CBuffInfo::GiveAttrs() {
  // Every trigger adds again: 5 per stack, 2 stacks and 3 triggers make 30 in given_, which is
  // what TakeAttrsBack subtracts.
  Add(*character, attrData, count);
  for (const auto& [id, amount] : attrData.AttrDict()) given_.AddAttr(id, count * amount);
}
void CBuffInfo::TakeAttrsBack() {
  Add(*character, given_, -1);
  given_.Clear();
}

// Adds to what is left: 2 seconds left and a duration of 5 make 7.
void CBuffInfo::AddTime() {
  endTime_ += duration;
}
void CBuffInfo::AddCount() {
  // Must come before the count changes hands: from 2 to 3 stacks of 5, 10 is taken back and 15
  // given. A looping buff gets its attributes at its next trigger instead.
  TakeAttrsBack();
  ++count;
  if (!isLoop()) GiveAttrs();
  endTime_ = Now() + duration;
}

void CBuffInfo::BorrowAttr() {
  CCharacter* const attacker = Attacker();
  if (!attacker || attacker->IsDeath()) return;
  // Counts loans, one for each trigger whatever the stack, so that ClearBorrowAttr can multiply by
  // it.
  ++borrowCount;
  Add(*character, borrowAttrData, 1);
  Add(*attacker, borrowAttrData, -1);
}
void CBuffInfo::ClearBorrowAttr() {
  CCharacter* const attacker = Attacker();
  Add(*character, borrowAttrData, -borrowCount);
  // A dead caster gets nothing back here; OnReborn clears its buff layer and with it the debt.
  if (attacker && !attacker->IsDeath()) Add(*attacker, borrowAttrData, borrowCount);
  borrowCount = 0;
}

// --- Damage and healing -----------------------------------------------------------------------------------------

void CBuffInfo::BuffEffect() {
  const bool acts =
      calcDamageData.damageType == ESkillDamageType::HURT || calcDamageData.damageType == ESkillDamageType::CURE;
  CCharacter* const attacker = Attacker();
  if (!acts || !attacker || character->IsDeath()) return;
  for (CCharacter* const target : GetAttackTarget(*attacker)) {
    // Asked for each target in turn, as the effect on an earlier one may have changed things.
    if (!target->IsDeath()) CSkillOperator::BuffEffectValue(*attacker, *target, *this);
  }
}

std::vector<CCharacter*> CBuffInfo::GetAttackTarget(const CCharacter& attacker) const {
  auto targets =
      character->fight->entities.GetEntityInSector(character->position, character->forward, damageRadius, 360, true);
  // A negative number counts as 0 and leaves no targets.
  const auto most = static_cast<std::size_t>(std::max(maxAttackNumber, 0));
  if (targets.size() > most) targets.resize(most);  // before it is asked who they are
  // Friend and foe are judged from the caster's side, not the holder's. Target types not listed
  // here match nobody.
  std::erase_if(targets, [&](const CCharacter* target) {
    switch (targetType) {
      case ESkillTargetType::SKILL_TARGET_TEAMMATE:
        return !attacker.IsTeammate(*target);
      case ESkillTargetType::SKILL_TARGET_ENEMY:
        return !attacker.IsEnemy(*target);
      case ESkillTargetType::SKILL_TARGET_TEAMMATE_SELF:
        return !attacker.IsTeammate(*target) && !attacker.IsSelf(*target);
      default:
        return true;
    }
  });
  // Changes only the order in which targets are affected, nearest to the holder first, not who is
  // chosen.
  std::stable_sort(targets.begin(), targets.end(), [this](const CCharacter* a, const CCharacter* b) {
    return engine::Distance(a->position, character->position) < engine::Distance(b->position, character->position);
  });
  return targets;
}

// --- Caster and end ---------------------------------------------------------------------------------------------

CCharacter* CBuffInfo::Attacker() const {
  // Looked up by id each time, so callers must expect null when there is no caster.
  return attackerId_ ? character->fight->entities.GetEntity(attackerId_) : nullptr;
}

// Keeps the casters' lists of cast buffs in step: the old caster must be told while attackerId_
// still names it. Needs `character`, so Init comes first.
void CBuffInfo::SetAttackerId(int entityId) {
  if (attackerId_ == entityId) return;
  if (CCharacter* const before = Attacker()) before->buffMgr.RemoveCastBuff(*this);
  attackerId_ = entityId;
  if (CCharacter* const now = Attacker()) now->buffMgr.AddCastBuff(*this);
}

void CBuffInfo::Finish() {
  if (isFinished) return;
  // Set first, so that a handler of the event that calls Finish again gets no further.
  isFinished = true;
  OnFinishEvent(*this);
  character->formulaState.RemoveBuffState(controllEffect);
  character->formulaState.RemoveBuffState(abNormalEffect);
  for (const EBuffEffect effect : buffEffectStatus) character->formulaState.RemoveBuffState(effect);
  TakeAttrsBack();
  ClearBorrowAttr();
  controllEffect = abNormalEffect = EBuffEffect::BUFF_EFFECT_NONE;
  buffEffectStatus.clear();
  shieldValue = 0;
  triggerCount = 0;
  endTime_ = 0;
  // Last, because the event and the return of loans still need the caster.
  SetAttackerId(0);
}

float CBuffInfo::leftTime() const {
  // A buff that lasts for ever has no end time and reads as 0 here.
  return static_cast<float>(std::max(endTime_ - Now(), 0.0));
}

// Resets attackerId_ without telling the caster, so Finish or SetAttackerId(0) must have run
// before, or the caster would keep a pointer to a released object.
void CBuffInfo::OnRelease() {
  OnFinishEvent.Clear();
  attrData.Clear();
  borrowAttrData.Clear();
  given_.Clear();
  addBuffs.clear();
  buffEffectStatus.clear();
  character = nullptr;
  attackerId_ = triggerCount = borrowCount = 0;
  isFinished = false;
  shieldValue = 0;
  endTime_ = nextTriggerTime_ = 0;
}

}  // namespace Game::LocalService
