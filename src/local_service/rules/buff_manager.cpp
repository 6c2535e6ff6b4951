/*
 * Keeps the buffs that a fighter carries, which it owns, and plain pointers to those it has cast,
 * which their carriers own. AddBuff checks immunity and resistance, then lets the buff's rule
 * decide between a new buff, a refresh and a replacement. Changes are reported through the fight's
 * actions. A buff ends in two steps: Finish undoes its effects at once, and a later OnUpdate takes
 * it off the list. Until then finished buffs are still in the list, so searches must skip them.
 */
#include "local_service/rules/buff_manager.h"

#include <algorithm>
#include <limits>

#include "common/math_utils.h"
#include "engine/random.h"
#include "local_service/fighters/character.h"
#include "local_service/scene_manager.h"
#include "net/proto/enumerations.h"
#include "script/config/buff_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::LocalService {

using Common::ECreatureType;
using PBProto::EBuffEffect;
using enum PBProto::EBuffEffect;
using enum PBProto::EFightActionType;
using enum EBuffAddEffectType;

namespace {

/// Who is safe from what.
constexpr std::pair<EBuffEffect, EBuffEffect> kAvoids[] = {
    {BUFF_EFFECT_GIDDY, BUFF_EFFECT_AVOID_GIDDY},
    {BUFF_EFFECT_FROZEN, BUFF_EFFECT_AVOID_FROZEN},
    {BUFF_EFFECT_PETRIFY, BUFF_EFFECT_AVOID_PETRIFY},
    {BUFF_EFFECT_SILENT, BUFF_EFFECT_AVOID_SILENT},
};
// Kept apart from the pairs above because these are compared with isabnorma, those with iscontrol.
constexpr std::pair<EBuffEffect, EBuffEffect> kAvoidsAbNormal[] = {
    {BUFF_EFFECT_POISONING, BUFF_EFFECT_AVOID_POISONING},
    {BUFF_EFFECT_BLOOD, BUFF_EFFECT_AVOID_BLOOD},
    {BUFF_EFFECT_BAKE, BUFF_EFFECT_AVOID_BAKE},
};

// Both must hold: the buff has the first effect of a pair and the holder is in the state of the
// second. An effect in no pair is not stopped.
template <class Pairs>
bool IsSafe(const CCharacter& holder, int effect, const Pairs& pairs) {
  return std::any_of(std::begin(pairs), std::end(pairs), [&](const auto& pair) {
    return effect == static_cast<int>(pair.first) && holder.IsInBuffState(pair.second);
  });
}

}  // namespace

// --- Adding -----------------------------------------------------------------------------------------------------

EAddBuffResult CBuffManager::AddBuff(CCharacter& attacker, int buffId, bool ignoreDefence) {
  if (character_.IsDeath()) return EAddBuffResult::FAILED;
  const auto row = script::FindRow<Config::ConfBuff>(buffId);
  if (!row || !IsCanAddBuff(*row)) return EAddBuffResult::FAILED;
  const auto type = static_cast<EBuffType>(row->effect_type());
  // A point takes the buff itself. Without this test AddSceneBuff, which calls AddBuff on the new
  // point, would create points without end.
  if (type == EBuffType::BUFF_TYPE_SCENE && character_.creatureType != ECreatureType::Point) {
    return AddSceneBuff(attacker, buffId);
  }
  if (type == EBuffType::BUFF_TYPE_NEGATIVE && !ignoreDefence) {
    const float defence = character_.formulaAttr.All(PBProto::EPropertyType::PROPERTY_EFFECT_DEFENCE) -
                          attacker.formulaAttr.All(PBProto::EPropertyType::PROPERTY_EFFECT_HIT);
    // With a defence of 0.5 against a hit of 0.2, values up to 0.3 resist the buff.
    if (engine::Random::Value() <= defence) return EAddBuffResult::DEFENCE;
  }

  const auto rule = static_cast<EBuffAddEffectType>(row->rule());
  CBuffInfo* present = nullptr;
  switch (rule) {
    case BUFF_ADD_EFFECT_NONE:
      return AddNew(attacker, buffId);
    case BUFF_ADD_EFFECT_ADD_RANK:
    case BUFF_ADD_EFFECT_ADD_TIME:
      // Only the same rank and level is refreshed; the buff then keeps its first caster.
      present = GetBuff(row->rank(), row->level());
      if (!present) return AddNew(attacker, buffId);
      UpdateBuff(*present, rule);
      return EAddBuffResult::SUCCESS;
    case BUFF_ADD_EFFECT_HIGH_LEVEL:
      // Levels above the new one are left alone: with 2 and 5 present, a new 4 ends the 2 and
      // stands beside the 5.
      present = GetMinLevelBuff(row->rank(), row->level());
      break;
    case BUFF_ADD_EFFECT_INSTEAD:
      // Here the level does not matter: a new 1 ends a lone 5.
      present = GetMinLevelBuff(row->rank());
      break;
    default:
      return EAddBuffResult::SUCCESS;
  }
  // Ended before the new one starts, so its states and attributes are gone by then.
  if (present) present->Finish();
  return AddNew(attacker, buffId);
}

EAddBuffResult CBuffManager::AddNew(CCharacter& attacker, int buffId) {
  // The reference is to the pooled object, not to its place in the list, so it holds even if the
  // list grows during Start.
  CBuffInfo& buff = *buffs_.emplace_back(Take<CBuffInfo>());
  buff.entityId = CSceneManager::GetInstance().NewBuffId();
  buff.Init(buffId, character_);
  // After Init, which sets the holder through which casters are found, and before Start, whose
  // trigger may need the caster.
  buff.SetAttackerId(attacker.id);
  buff.Start();
  // Reported after Start, because the time left is unknown before.
  character_.fight->actions.AddAction(attacker.id, character_.id, FIGHT_ACTION_INSERT_BUFF, buff.entityId, buffId,
                                      buff.leftTimeInMilliseconds(), buff.count);
  return EAddBuffResult::SUCCESS;
}

// Puts the buff on a new point fighter where the holder stands. The point is of the attacker's
// group but has the holder's stage and level.
EAddBuffResult CBuffManager::AddSceneBuff(CCharacter& attacker, int buffId) {
  CCharacter* const point = CSceneManager::GetInstance().CreateScenePointCharacter(
      attacker.fightGroup, character_.position, Common::MathUtils::Vector3ToAngle(character_.forward), character_.stage,
      character_.level);
  if (!point) return EAddBuffResult::FAILED;
  const EAddBuffResult result = point->buffMgr.AddBuff(attacker, buffId, false);
  // Points otherwise die in RemoveBuff, which needs a buff to remove.
  if (point->buffMgr.buffs_.empty()) point->Kill();  // it would stay for ever
  return result;
}

// Immunity works on two levels: against all negative or all positive buffs, and against single
// effects.
bool CBuffManager::IsCanAddBuff(const Config::ConfBuff& row) const {
  const auto type = static_cast<EBuffType>(row.effect_type());
  if (type == EBuffType::BUFF_TYPE_NEGATIVE && character_.IsInBuffState(BUFF_EFFECT_AVOID_DEBUFF)) return false;
  if (type == EBuffType::BUFF_TYPE_POSITIVE && character_.IsInBuffState(BUFF_EFFECT_AVOID_BUFF)) return false;
  return !IsSafe(character_, row.iscontrol(), kAvoids) && !IsSafe(character_, row.isabnorma(), kAvoidsAbNormal);
}

void CBuffManager::UpdateBuff(CBuffInfo& buff, EBuffAddEffectType type) {
  type == BUFF_ADD_EFFECT_ADD_TIME ? buff.AddTime() : buff.AddCount();
  character_.fight->actions.AddAction(buff.attackerId(), character_.id, FIGHT_ACTION_UPDATE_BUFF, buff.entityId,
                                      buff.leftTimeInMilliseconds(), buff.count);
}

CBuffInfo* CBuffManager::GetBuff(int rank, int level) const {
  for (const auto& buff : buffs_) {
    // A finished buff may still be listed, but refreshing it would bring nothing back.
    if (!buff->isFinished && buff->rank == rank && buff->level == level) return buff.get();
  }
  return nullptr;
}
CBuffInfo* CBuffManager::GetMinLevelBuff(int rank, int limitMaxLevel) const {
  CBuffInfo* lowest = nullptr;
  for (const auto& buff : buffs_) {
    // The limit itself is allowed.
    if (buff->isFinished || buff->rank != rank || buff->level > limitMaxLevel) continue;
    // Among equal levels the one listed first wins.
    if (!lowest || buff->level < lowest->level) lowest = buff.get();
  }
  return lowest;
}
CBuffInfo* CBuffManager::GetMinLevelBuff(int rank) const {
  return GetMinLevelBuff(rank, std::numeric_limits<int>::max());
}

// --- Running and ending -----------------------------------------------------------------------------------------

void CBuffManager::OnUpdate(float) {
  // Goes by index because a trigger may add buffs to this very list. After a removal the index
  // stays, as the next buff has moved into its place.
  for (std::size_t i = 0; i < buffs_.size();) {
    if (buffs_[i]->isFinished) {
      RemoveBuff(i);
    } else {
      buffs_[i]->OnUpdate();
      ++i;
    }
  }
}

void CBuffManager::RemoveBuff(std::size_t index) {
  // Read before the erase, which gives the object back.
  const int entityId = buffs_[index]->entityId;
  buffs_.erase(buffs_.begin() + static_cast<std::ptrdiff_t>(index));
  character_.fight->actions.AddAction(0, character_.id, FIGHT_ACTION_DELETE_BUFF, entityId);
  // A point lives no longer than its buff: removing one kills it, unless it is dead already.
  if (character_.creatureType != ECreatureType::Point || character_.IsDeath()) return;
  character_.Kill();
  character_.fight->actions.AddAction(0, character_.id, FIGHT_ACTION_DEAD, 1);
}

void CBuffManager::FinishAllBuffs() {
  // Nothing is erased here; OnUpdate does that.
  for (std::size_t i = 0; i < buffs_.size(); ++i) buffs_[i]->Finish();
}

void CBuffManager::OnAttackerDeath() {
  // A copy, since Finish clears the caster and so takes the buff off castBuffs_ during the loop.
  const std::vector<CBuffInfo*> cast = castBuffs_;
  for (CBuffInfo* const buff : cast) {
    if (buff->endsWithDeath()) buff->Finish();
  }
}

void CBuffManager::OnReborn() {
  character_.formulaAttr.Clear(ATTR_TYPE_BUFF);
  // Loans still running must stay owed after the layer is cleared. If 10 was lent twice, the layer
  // goes to -20, and the 20 that Finish later returns brings it to 0.
  for (const CBuffInfo* const buff : castBuffs_) CBuffInfo::Add(character_, buff->borrowAttrData, -buff->borrowCount);
}

void CBuffManager::Clear() {
  // Must come before the buffs are given back, or casters would keep pointers to them. Finish is
  // not called, so no effects are undone and no event is raised.
  for (const auto& buff : buffs_) buff->SetAttackerId(0);  // its caster forgets it
  buffs_.clear();
  castBuffs_.clear();
  shieldBuffs_.clear();
}

// --- What others ask --------------------------------------------------------------------------------------------

float CBuffManager::GetBuffShieldValue(float damage) {
  // Uses the shields up as it counts, in list order: damage of 100 against 30 and 90 empties the
  // first, leaves 20 in the second and returns 100. Against 30 and 50 it returns 80.
  float absorbed = 0;
  for (CBuffInfo* const buff : shieldBuffs_) {
    const float left = damage - absorbed;
    if (left <= 0) break;
    const float taken = std::min(buff->shieldValue, left);
    buff->shieldValue -= taken;
    absorbed += taken;
  }
  return absorbed;
}

std::vector<CBuffLinkInfo> CBuffManager::GetBuffLinkInfoList(EBuffLinkType linkType) const {
  std::vector<CBuffLinkInfo> links;
  for (const auto& buff : buffs_) {
    if (!buff->isFinished && buff->linkType == linkType) links.push_back({buff->attackerId(), buff->linkSharePercent});
  }
  // The other direction: if A casts a buff that links both ways on B, B's list names A through the
  // loop above, and A's names B through this one.
  for (const CBuffInfo* const buff : castBuffs_) {
    if (!buff->isFinished && buff->linkType == linkType && buff->linkDirection == EBuffLinkDirection::BOTH) {
      links.push_back({buff->character->id, buff->linkSharePercent});
    }
  }
  return links;
}

float CBuffManager::GetCastBuffMaxLeftTime() const {
  float longest = 0;
  // Buffs that last for ever add nothing, as their time left reads 0.
  for (const CBuffInfo* const buff : castBuffs_) longest = std::max(longest, buff->leftTime());
  return longest;
}

}  // namespace Game::LocalService
