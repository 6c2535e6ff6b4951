/*
 * Turns the numbers of a skill's action or a buff and the attributes of two fighters into the
 * worth of a hit, a tick or a cure. Hits and ticks share one chain: a base from attack and one
 * chosen attribute, lowered by the defence, multiplied by the corrections, then raised by holy
 * damage and capped by a share of the target's full hit points. Of the three, only hits draw for
 * block and critical hit and raise events on the way. Hits and ticks also go to the fight's
 * records; the result is returned, and hit points are not changed here.
 */
#include <algorithm>

#include "engine/random.h"
#include "local_service/fight_const_param.h"
#include "local_service/fighters/character.h"
#include "local_service/fighters/skill_action.h"
#include "local_service/game_event_sys.h"
#include "local_service/rules/skill_operator.h"
#include "local_service/scene_instance.h"
#include "net/proto/enumerations.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"

/// How much a hit, a tick or a cure is worth.
namespace Game::LocalService {

using Constant = FightConstParam;
using enum PBProto::EBuffEffect;
using enum PBProto::EFightDamageType;
using enum PBProto::EPropertyType;

namespace {

using PBProto::EBuffEffect;
using PBProto::EPropertyType;

// Reads the whole attribute over all layers, so buffs and the layer of the running skill count in
// every formula that goes through here.
float Attr(const CCharacter& fighter, EPropertyType property) {
  return fighter.formulaAttr.All(property);
}

/// Against a target under the effect, the attribute adds to the damage.
struct StateBonus {
  EBuffEffect effect;
  EPropertyType attribute;
};
// The order matters: kDotBonuses takes the last three entries, so a new state that should not
// count twice for ticks has to go before poisoning.
constexpr StateBonus kStateBonuses[] = {
    {BUFF_EFFECT_GIDDY, PROPERTY_DAMAGE_ADD_GIDDY},         {BUFF_EFFECT_FROZEN, PROPERTY_DAMAGE_ADD_FROZEN},
    {BUFF_EFFECT_PETRIFY, PROPERTY_DAMAGE_ADD_PETRIFY},     {BUFF_EFFECT_SILENT, PROPERTY_DAMAGE_ADD_SILENT},
    {BUFF_EFFECT_POISONING, PROPERTY_DAMAGE_ADD_POISONING}, {BUFF_EFFECT_BLOOD, PROPERTY_DAMAGE_ADD_BLOOD},
    {BUFF_EFFECT_BAKE, PROPERTY_DAMAGE_ADD_BAKE},
};
/// For ticks the last three count once more.
constexpr std::span kDotBonuses = std::span(kStateBonuses).last<3>();

float SumOf(std::span<const StateBonus> bonuses, const CCharacter& attacker, const CCharacter& target) {
  float sum = 0;
  for (const StateBonus& bonus : bonuses) {
    if (target.IsInBuffState(bonus.effect)) sum += Attr(attacker, bonus.attribute);
  }
  return sum;
}

/// Race, and what the two give to and take from all damage.
float GeneralFactor(const CCharacter& attacker, const CCharacter& target) {
  // The terms are summed, not multiplied: race 0.1, damage added 0.2 and damage reduced 0.15 give
  // 1.15.
  return 1 + CSkillOperator::GetRaceDamageCoeff(attacker, target) + Attr(attacker, PROPERTY_DAMAGE_ADD) -
         Attr(target, PROPERTY_DAMAGE_RED);
}

// One amount is entered twice, as damage done by the attacker and as hurt taken by the target, so
// that both sides' totals agree.
void Record(const CCharacter& attacker, const CCharacter& target, float damage) {
  CFightRecordManager& records = attacker.fight->records;
  records.AddFightRecord(attacker.id, EFightRecordType::DAMAGE, damage);
  records.AddFightRecord(target.id, EFightRecordType::HURT, damage);
}

// The upper limit is applied last and wins if the two limits ever cross.
float Limited(float value, float low, float high) {
  return std::min(high, std::max(value, low));
}

// The type comes from the configuration as a plain number; one that is not listed matches nothing,
// so no damage is added.
bool Compares(EHealthCompareType type, float share, float limit) {
  switch (type) {
    case EHealthCompareType::NONE:
      return true;
    case EHealthCompareType::CREATER:
      return share > limit;
    case EHealthCompareType::LESS:
      return share < limit;
    case EHealthCompareType::CREATER_OR_EQUAL:
      return share >= limit;
    case EHealthCompareType::LESS_OR_EQUAL:
      return share <= limit;
    case EHealthCompareType::NOT_EQUAL:
      return share != limit;
  }
  return false;
}

}  // namespace

// --- Chances: what the attacker is good at counts twice ---------------------------------------------------------

float CSkillOperator::GetHitRate(const CCharacter& attacker, const CCharacter& target, float add) {
  // The second helping of the attacker's attribute comes in through the last argument. With hit
  // 0.6 given again as the addition and dodge 0.3, the rate is 0.9 before the limits.
  return Limited(Attr(attacker, PROPERTY_HIT) + add - Attr(target, PROPERTY_DODGE), Constant::hitMin, Constant::hitMax);
}
float CSkillOperator::GetBlockRate(const CCharacter& attacker, const CCharacter& target, float add) {
  return Limited(Attr(target, PROPERTY_BLOCK) - add - Attr(attacker, PROPERTY_ACCURATE), Constant::blockMin,
                 Constant::blockMax);
}
float CSkillOperator::GetCritiHitRate(const CCharacter& attacker, const CCharacter& target, float add) {
  return Limited(Attr(attacker, PROPERTY_CRITI) + add - Attr(target, PROPERTY_CRITI_DEFENCE), Constant::critiMin,
                 Constant::critiMax);
}

// Draws a plain number of its own, apart from the table that block and critical hit use.
// SkillDamageValue does not ask this, so whether a skill misses is for its caller to settle first.
bool CSkillOperator::IsHit(const CCharacter& attacker, const CCharacter& target) {
  return GetHitRate(attacker, target, Attr(attacker, PROPERTY_HIT)) >= engine::Random::Value();
}
// Each test draws its own number. SkillDamageValue asks for a critical hit only after a block has
// failed, so one hit is never both.
bool CSkillOperator::IsBlock(const CCharacter& attacker, const CCharacter& target) {
  return GetBlockRate(attacker, target, Attr(attacker, PROPERTY_ACCURATE)) >= RollTableRandom(attacker, target);
}
bool CSkillOperator::IsCritiHit(const CCharacter& attacker, const CCharacter& target) {
  return GetCritiHitRate(attacker, target, Attr(attacker, PROPERTY_CRITI)) >= RollTableRandom(attacker, target);
}
float CSkillOperator::RollTableRandom(const CCharacter& attacker, const CCharacter& target) {
  return RollTable({GetBlockRate(attacker, target, Attr(attacker, PROPERTY_ACCURATE)),
                    GetCritiHitRate(attacker, target, Attr(attacker, PROPERTY_CRITI))});
}
/// Draws a number from 0 to the sum of the rates and of the chance that none of them comes true.
float CSkillOperator::RollTable(std::initializer_list<float> rates) {
  float sum = 0, none = 1;
  for (const float rate : rates) {
    sum += rate;
    none *= 1 - rate;
  }
  return engine::Random::Range(0.0f, sum + none);
}

// --- Damage -----------------------------------------------------------------------------------------------------

float CSkillOperator::SkillDamageValue(CCharacter& attacker, CCharacter& target, const CSkillAction& action,
                                       EFightDamageType& damageType) {
  // Set first, so that the caller has a valid type even when the target avoids the damage; that
  // way out draws nothing, raises no event and leaves no record.
  damageType = DAMAGE_TYPE_NORMAL_HIT;
  if (target.IsInBuffState(BUFF_EFFECT_AVOID_DAMAGE)) return 0;
  // Cap, base and defence are taken before the event goes out, so what a listener changes in
  // attack, defence or hit points does not alter them for this hit.
  const float most = Attr(target, PROPERTY_HP_FIXED) * target.formulaAttr.skillDamageMaxRate;
  const float base = ComputerDamage(attacker, target, action.calcDamageData);
  const float defence = DefenceCoeff(target);

  // Passive skills hear of the hit before it counts, and may still weaken it.
  const auto tell = [&](EDamageType type) {
    // A buff's or other action without skill info reports an empty slot.
    OnTriggerEvent(CGameEventDef::Event_ActorHurt, &attacker, &target,
                   action.skillInfo ? action.skillInfo->slot : ESkillSlot{}, type);
  };
  float strength = 1;
  if (IsBlock(attacker, target)) {
    tell(EDamageType::BLOCK);
    damageType = DAMAGE_TYPE_BLOCK;
    strength = Constant::blockCoeff;
  } else if (IsCritiHit(attacker, target)) {
    tell(EDamageType::CRITI_HIT);
    // Asked only after the event, so that a passive skill that hears of the critical hit can still
    // deny it. The denial is used up by this one hit, which then counts as a normal one with
    // strength 1.
    if (target.formulaState.GetDenyDamageState(EDenyDamageType::CRITI)) {
      target.formulaState.SetDenyDamageState(EDenyDamageType::CRITI, false);
    } else {
      damageType = DAMAGE_TYPE_CRITI_HIT;
      strength = 1 + Attr(attacker, PROPERTY_CRITI_DAMAGE);
    }
  } else {
    tell(EDamageType::NORMAL_HIT);
  }

  // These factors are read after the event, so changes made by listeners do count here. The three
  // corrections add up before they multiply: 0.1, 0.2 and 0 give 1.3.
  const float correction = 1 + GetOccupationCorrectCoeff(attacker, target) + GetStateCorrectCoeff(attacker, target) +
                           GetHealthCorrectCoeff(target, action.id);
  const float general = GeneralFactor(attacker, target), holy = HolyDamage(attacker, action.calcDamageData);
  // Records leave out the defence, and no factor lowers them.
  Record(attacker, target,
         holy + base * std::max(strength, 1.0f) * std::max(correction, 1.0f) * std::max(general, 1.0f));
  // With base 1000, defence 0.8, strength 1.5, correction 1.2, general 0.9 and holy 50 this is 50
  // + 1296 = 1346, while the record above holds 50 + 1000 * 1.5 * 1.2 * 1 = 1850. Holy damage
  // escapes the defence and all factors, but not the cap.
  return std::min(most, holy + defence * base * strength * correction * general);
}

float CSkillOperator::DotDamageValue(const CCharacter& attacker, const CCharacter& target,
                                     const CCalcDamageData& data) {
  const float most = Attr(target, PROPERTY_HP_FIXED) * target.formulaAttr.dotDamageMaxRate;
  const float base = ComputerDamage(attacker, target, data), holy = HolyDamage(attacker, data);
  // The states in kDotBonuses count here and again in the correction below: a poison bonus of 0.2
  // and a tick defence of 0.1 give 1.1 here and 1.2 there, together 1.32.
  const float dot = SumOf(kDotBonuses, attacker, target) - Attr(target, PROPERTY_DOT_DEFENCE) + 1;
  Record(attacker, target, holy + base * dot);
  const float correction = 1 + GetOccupationCorrectCoeff(attacker, target) + GetStateCorrectCoeff(attacker, target);
  return std::min(most, holy + base * DefenceCoeff(target) * dot * correction * GeneralFactor(attacker, target));
}

float CSkillOperator::ComputerDamage(const CCharacter& attacker, const CCharacter& target,
                                     const CCalcDamageData& data) {
  // Attack 500 at rate 1.2 and a target with 10000 full hit points at rate 0.05 give 600 + 500 =
  // 1100.
  return Attr(attacker, PROPERTY_ATTACK_FIXED) * data.damageRate +
         data.GetDamageAttrValue(attacker, target) * data.damageAttrRate;
}

float CCalcDamageData::GetDamageAttrValue(const CCharacter& attacker, const CCharacter& target) const {
  // The negative values name hit points, which are not read as an attribute of the attacker;
  // positive ones are attribute ids of the attacker. 0 and other negative values add nothing.
  switch (damageAttr) {
    case ATTACK_HP:
      return attacker.formulaAttr.hp;
    case TARGET_HP:
      return target.formulaAttr.hp;
    case TARGET_MAX_HP:
      return Attr(target, PROPERTY_HP_FIXED);
    default:
      return damageAttr > 0 ? Attr(attacker, static_cast<EPropertyType>(damageAttr)) : 0;
  }
}

float CSkillOperator::DefenceCoeff(const CCharacter& target) {
  // The divisor grows with the target's own level, so the same defence is worth less on a higher
  // one: at level 50 it is 1200, and 300 defence lets 0.75 of the damage through.
  return 1 - Attr(target, PROPERTY_DEFENCE_FIXED) / (20 * static_cast<float>(target.formulaAttr.level) + 200);
}
float CSkillOperator::HolyDamage(const CCharacter& attacker, const CCalcDamageData& data) {
  return Attr(attacker, PROPERTY_HOLY_DAMAGE) * data.holyDamageRate;
}

float CSkillOperator::CureValue(const CCharacter& attacker, const CCharacter& target, const CCalcDamageData& data) {
  if (target.IsInBuffState(BUFF_EFFECT_AVOID_CURE)) return 0;
  // Unlike in damage, holy damage is multiplied here too. The floor of 0 keeps a strong reduction
  // of healing from turning a cure into a loss.
  return (ComputerDamage(attacker, target, data) + HolyDamage(attacker, data)) *
         std::max(1 + Attr(target, PROPERTY_CURE_ADD), 0.0f);
}

// --- Corrections ------------------------------------------------------------------------------------------------

float CSkillOperator::GetOccupationCorrectCoeff(const CCharacter& attacker, const CCharacter& target) {
  // Indexed by the target's occupation, so the order must follow the values of that enumeration. A
  // negative value becomes a huge index and, like one past the end, gives 0.
  constexpr EPropertyType kAgainst[] = {PROPERTY_DAMAGE_ADD_ZHANSHI, PROPERTY_DAMAGE_ADD_DAOZEI,
                                        PROPERTY_DAMAGE_ADD_FASHI, PROPERTY_DAMAGE_ADD_MUSHI,
                                        PROPERTY_DAMAGE_ADD_YOUXIA};
  const auto occupation = static_cast<std::size_t>(target.occupation);
  return occupation < std::size(kAgainst) ? Attr(attacker, kAgainst[occupation]) : 0;
}

float CSkillOperator::GetStateCorrectCoeff(const CCharacter& attacker, const CCharacter& target) {
  return SumOf(kStateBonuses, attacker, target);
}

float CSkillOperator::GetHealthCorrectCoeff(const CCharacter& target, int actionId) {
  const auto row = script::FindRow<Config::ConfAction>(actionId);
  if (!row) return 0;
  // A share of current to full hit points, so limits in the rows are fractions: 2000 of 10000 is
  // 0.2 and meets "less than 0.3".
  const float share = target.formulaAttr.hp / Attr(target, PROPERTY_HP_FIXED);
  return Compares(static_cast<EHealthCompareType>(row->health()), share, row->health_num()) ? row->add_damage() : 0;
}

float CSkillOperator::GetRaceDamageCoeff(const CCharacter& attacker, const CCharacter& target) {
  // The attacker's race picks the row and the target's the column; a race outside the table of
  // five gives no bonus or loss.
  const auto mine = static_cast<std::size_t>(attacker.raceType), theirs = static_cast<std::size_t>(target.raceType);
  return mine < 5 && theirs < 5 ? Constant::raceCoeff[mine][theirs] : 0;
}

}  // namespace Game::LocalService
