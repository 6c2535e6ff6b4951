#pragma once

#include <cstdint>
#include <vector>

#include "engine/math.h"
#include "local_service/fighters/trigger_event.h"
#include "local_service/rules/calc_damage_data.h"

namespace PBProto {
enum class EFightDamageType : std::int32_t;
enum class ESkillRuleType : std::int32_t;
}  // namespace PBProto

namespace Game::LocalService {

class CBuffInfo;
class CSkillAction;

/// The arithmetic of fights: from an action to its targets, and from a hit to hit points. Everything is told twice: as
/// fight actions to the client, and as events to passive skills.
class CSkillOperator {
 public:
  using EFightDamageType = PBProto::EFightDamageType;
  using Characters = std::vector<CCharacter*>;

  // Whom an action reaches (targets.cpp)
  static void OnCastSkillAction(CCharacter& attacker, CCharacter* mainTarget, const CSkillAction& action);
  static Characters GetTargetsInSkillAttackRange(CCharacter& attacker, CCharacter* mainTarget,
                                                 const CSkillAction& action);
  static Characters GetAttackTargets(const CCharacter& attacker, engine::Vector3 startPos, engine::Vector3 forward,
                                     const CSkillAction& action);
  static void SortBySkillRule(engine::Vector3 attackPos, Characters& characters, PBProto::ESkillRuleType rule);
  static void AddBullet(CCharacter& attacker, const CCharacter& target, const CSkillAction& action);

  // What a hit does (skill_operator.cpp)
  static void AttackTarget(CCharacter& attacker, CCharacter& target, const CSkillAction& action);
  /// Triggers a buff once; returns the damage or healing.
  static float BuffEffectValue(CCharacter& attacker, CCharacter& target, const CBuffInfo& buff);
  /// Takes the damage: shared by links, absorbed by shields; then life steal and reflection.
  static void ReduceHp(CCharacter& attacker, CCharacter& target, float skillDamage, int actionId,
                       EFightDamageType damageType);
  /// Returns the hit points taken.
  static float ReduceHp(const CCharacter& attacker, CCharacter& target, float damage);
  static void ResumeHp(const CCharacter& attacker, CCharacter& target, float resumeHp, int actionId);
  /// Returns the part that the target keeps.
  static float HurtShare(const CCharacter& attacker, const CCharacter& target, float damage,
                         EFightDamageType damageType);
  static void OnTriggerEvent(int eventType, CCharacter* attacker, CCharacter* target, ESkillSlot slot,
                             EDamageType damageType);

  // How much (damage_formula.cpp)
  static bool IsHit(const CCharacter& attacker, const CCharacter& target);
  static bool IsBlock(const CCharacter& attacker, const CCharacter& target);
  static bool IsCritiHit(const CCharacter& attacker, const CCharacter& target);
  static float GetHitRate(const CCharacter& attacker, const CCharacter& target, float add);
  static float GetBlockRate(const CCharacter& attacker, const CCharacter& target, float add);
  static float GetCritiHitRate(const CCharacter& attacker, const CCharacter& target, float add);
  static float RollTableRandom(const CCharacter& attacker, const CCharacter& target);
  static float RollTable(std::initializer_list<float> rates);
  static float SkillDamageValue(CCharacter& attacker, CCharacter& target, const CSkillAction& action,
                                EFightDamageType& damageType);
  /// Returns what a tick of a buff takes; 0 or less: nothing.
  static float DotDamageValue(const CCharacter& attacker, const CCharacter& target, const CCalcDamageData& data);
  static float ComputerDamage(const CCharacter& attacker, const CCharacter& target, const CCalcDamageData& data);
  /// The part of the damage that passes the target's defence; negative for very strong defence.
  static float DefenceCoeff(const CCharacter& target);
  static float HolyDamage(const CCharacter& attacker, const CCalcDamageData& data);
  static float CureValue(const CCharacter& attacker, const CCharacter& target, const CCalcDamageData& data);
  static float GetOccupationCorrectCoeff(const CCharacter& attacker, const CCharacter& target);
  static float GetStateCorrectCoeff(const CCharacter& attacker, const CCharacter& target);
  static float GetHealthCorrectCoeff(const CCharacter& target, int actionId);
  static float GetRaceDamageCoeff(const CCharacter& attacker, const CCharacter& target);
};

}  // namespace Game::LocalService
