/*
 * Carries out hits, heals and buff ticks on hit points. AttackTarget rolls for a dodge, works out
 * the amount and passes it to the long ReduceHp or to ResumeHp; BuffEffectValue does the same for
 * a buff without an action. The long ReduceHp lets links and shields take their part, and the
 * short one takes the rest off the target and reports a death. No state is kept here: it lives in
 * the characters and in their fight, whose action list receives the reports.
 */
#include "local_service/rules/skill_operator.h"

#include "local_service/fight_const_param.h"
#include "local_service/fighters/character.h"
#include "local_service/fighters/skill_action.h"
#include "local_service/game_event_sys.h"
#include "local_service/scene_instance.h"
#include "local_service/truncate.h"
#include "net/proto/enumerations.h"

/// What a hit does: everything that follows from the numbers.
namespace Game::LocalService {

using enum PBProto::EBuffEffect;
using enum PBProto::EFightActionType;
using enum PBProto::EFightDamageType;
using enum PBProto::EPropertyType;

namespace {

template <class... Numbers>
void Report(const CCharacter& actor, const CCharacter& target, PBProto::EFightActionType type, Numbers... parameters) {
  target.fight->actions.AddAction(actor.id, target.id, type, parameters...);
}

}  // namespace

void CSkillOperator::AttackTarget(CCharacter& attacker, CCharacter& target, const CSkillAction& action) {
  const ESkillSlot slot = action.skillInfo ? action.skillInfo->slot : ESkillSlot{};
  // Read before the hit, so that the rage for a kill below goes only to the hit that really
  // killed.
  const bool wasDead = target.IsDeath();
  if (!IsHit(attacker, target)) {
    Report(attacker, target, FIGHT_ACTION_DODGE, action.id);
    return OnTriggerEvent(CGameEventDef::Event_ActorDodge, &attacker, &target, slot, EDamageType::NORMAL_HIT);
  }

  float damage = 0;
  const ESkillDamageType type = action.calcDamageData.damageType;
  // In a count master fight an ordinary hurt also takes the plain attack value and leaves out the
  // skill formula.
  if (type == ESkillDamageType::AVERAGE_HURT || (type == ESkillDamageType::HURT && attacker.fight->IsCountMaster())) {
    damage = attacker.formulaAttr.All(PROPERTY_ATTACK_FIXED);
    if (damage > 0) ReduceHp(attacker, target, damage, action.id, DAMAGE_TYPE_NORMAL_HIT);
  } else if (type == ESkillDamageType::HURT) {
    EFightDamageType damageType{};
    damage = SkillDamageValue(attacker, target, action, damageType);
    // Written as a negation so that a NaN becomes 0 too. A hit of 0 still goes through ReduceHp,
    // so the client is told of it.
    if (!(damage > 0)) damage = 0;  // very strong defence does not heal
    ReduceHp(attacker, target, damage, action.id, damageType);
  } else if (type == ESkillDamageType::CURE) {
    const float cure = CureValue(attacker, target, action.calcDamageData);
    if (cure > 0) {
      OnTriggerEvent(CGameEventDef::Event_ActorHurt, &attacker, &target, slot, EDamageType::CURE);
      ResumeHp(attacker, target, cure, action.id);
    }
  }

  action.UpdateSkillCD(target, false);
  attacker.AddRage(Truncate(action.attackEnergyAdd));
  target.AddRage(Truncate(action.damageEnergyAdd));
  if (damage > 0 && !wasDead && target.IsDeath()) attacker.AddRage(FightConstParam::killAddRage);
  action.TriggerBuffs(attacker, target);
}

float CSkillOperator::BuffEffectValue(CCharacter& attacker, CCharacter& target, const CBuffInfo& buff) {
  const CCalcDamageData data = buff.calcDamageData;  // the buff may end with its holder
  if (data.damageType == ESkillDamageType::CURE) {
    const float cure = CureValue(attacker, target, data);
    if (cure > 0) ResumeHp(attacker, target, cure, 0);
    return cure;
  }
  // Stands after the cure branch: a target that avoids damage can still be healed.
  if (data.damageType != ESkillDamageType::HURT || target.IsInBuffState(BUFF_EFFECT_AVOID_DAMAGE)) return 0;
  const float damage = DotDamageValue(attacker, target, data);
  if (damage > 0) {
    OnTriggerEvent(CGameEventDef::Event_ActorHurt, &attacker, &target, ESkillSlot{}, EDamageType::DOT);
    ReduceHp(attacker, target, damage, 0, DAMAGE_TYPE_DOT);
  }
  return damage;
}

void CSkillOperator::ReduceHp(CCharacter& attacker, CCharacter& target, float skillDamage, int actionId,
                              EFightDamageType damageType) {
  if (target.IsDeath()) return;
  // Links come first and shields work on what is left. With damage 100, one link of 0.5 and a
  // shield that absorbs 20, the target keeps 50 and loses 30.
  float damage = HurtShare(attacker, target, skillDamage, damageType);
  const float absorbed = target.buffMgr.GetBuffShieldValue(damage);
  damage -= absorbed;
  if (target.formulaAttr.hp <= damage) {  // the last chance to be saved
    OnTriggerEvent(CGameEventDef::Event_ActorDead, &attacker, &target, ESkillSlot{}, EDamageType::NORMAL_HIT);
  }
  const float taken = ReduceHp(attacker, target, damage);
  Report(attacker, target, FIGHT_ACTION_HURT, skillDamage, target.formulaAttr.hp, actionId,
         static_cast<int>(damageType), absorbed);

  // Life steal and reflection go by the hit points really taken, not by skillDamage. If 30 were
  // taken and PROPERTY_SUCK_HP is 0.5, the attacker gets 15.
  const float stolen = taken * attacker.formulaAttr.All(PROPERTY_SUCK_HP);
  if (stolen > 0 && !attacker.IsDeath() && attacker.ResumeHp(stolen) > 0) {
    Report(target, attacker, FIGHT_ACTION_SUCK_HP, stolen, attacker.formulaAttr.hp);
  }
  // Ticks of buffs are not reflected. Other reflections use the short ReduceHp, which neither
  // shares, absorbs, steals nor reflects, so two reflecting fighters cannot throw damage back and
  // forth without end.
  if (damageType == DAMAGE_TYPE_DOT || attacker.IsInBuffState(BUFF_EFFECT_AVOID_DAMAGE)) return;
  const float reflected = taken * target.formulaAttr.All(PROPERTY_BACK_DAMAGE);
  if (reflected > 0 && ReduceHp(target, attacker, reflected) > 0) {
    Report(target, attacker, FIGHT_ACTION_BACK_DAMAGE, reflected, attacker.formulaAttr.hp);
  }
}

float CSkillOperator::ReduceHp(const CCharacter& attacker, CCharacter& target, float damage) {
  const bool wasDead = target.IsDeath();
  const float taken = target.ReduceHp(damage);
  // Compares before and after, so that further damage to somebody already dead reports no second
  // death.
  if (!wasDead && target.IsDeath()) Report(attacker, target, FIGHT_ACTION_DEAD, 0);
  return taken;
}

void CSkillOperator::ResumeHp(const CCharacter& attacker, CCharacter& target, float resumeHp, int actionId) {
  target.ResumeHp(resumeHp);
  // Records the amount asked for, not the result of target.ResumeHp.
  attacker.fight->records.AddFightRecord(attacker.id, EFightRecordType::CURE, resumeHp);
  Report(attacker, target, FIGHT_ACTION_CURE, resumeHp, target.formulaAttr.hp, actionId);
}

// Multiplying the parts left over keeps several links from taking more than the whole. Two links
// of 0.5 give keep = 0.25 and sum = 1; of 100 damage the target keeps 25, and the other 75 are
// split by share, 37.5 to each linked fighter.
float CSkillOperator::HurtShare(const CCharacter& attacker, const CCharacter& target, float damage,
                                EFightDamageType damageType) {
  const auto links = target.buffMgr.GetBuffLinkInfoList(EBuffLinkType::SHARE_HURT);
  float keep = 1, sum = 0;
  for (const CBuffLinkInfo& link : links) {
    keep *= 1 - link.sharePercent;
    sum += link.sharePercent;
  }
  for (const CBuffLinkInfo& link : links) {
    CCharacter* const linked = attacker.fight->entities.GetEntity(link.entityId);
    if (!linked || linked->IsDeath() || linked->IsInBuffState(BUFF_EFFECT_AVOID_DAMAGE)) continue;  // its part is lost
    // Without links this loop does not run, so sum is not 0 through an empty list when it divides.
    const float part = (1 - keep) * link.sharePercent / sum * damage;
    // The short ReduceHp does not follow the links of the linked fighter, so two fighters linked
    // to each other cause no endless recursion.
    const float taken = part > 0 ? ReduceHp(attacker, *linked, part) : 0;
    if (taken > 0) {
      Report(attacker, *linked, FIGHT_ACTION_HURT, taken, linked->formulaAttr.hp, 0, static_cast<int>(damageType), 0);
    }
  }
  return keep * damage;
}

void CSkillOperator::OnTriggerEvent(int eventType, CCharacter* attacker, CCharacter* target, ESkillSlot slot,
                                    EDamageType damageType) {
  CTriggerEvent event{attacker, target, damageType, slot};
  CGameEventSys::GetInstance().PushEvent(eventType, event);
}

}  // namespace Game::LocalService
