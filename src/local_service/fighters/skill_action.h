#pragma once

#include <cstdint>

#include <vector>

#include "common/pools/class_obj_pool.h"
#include "local_service/fighters/skill_buff_trigger.h"
#include "local_service/pooled.h"
#include "local_service/rules/attr_data.h"
#include "local_service/rules/calc_damage_data.h"

namespace PBProto {
enum class ESkillTargetType : std::int32_t;
enum class ESkillRuleType : std::int32_t;
}  // namespace PBProto
namespace Game::Config {
class ConfAction;
}

namespace Game::LocalService {

class CCharacter;
class CSkillBase;

enum class ESkillAttackType : int {
  POINT = 0,
  BULLET = 1,
  COLLISION_BULLET = 2,
  PING_PONG_BULLET = 5,
  PING_PONG_BULLET_RETURN = 6,
};
enum class ESkillRangeType : int { FAN = 0, RECT = 1 };
enum class EActionRangeTarget : int { TARGET = 0, ATTACKER = 1 };  // where the range begins

/// What happens at one moment of a skill: whom it reaches and what it does to them.
class CSkillAction final : public Common::PooledClassObject {
 public:
  int id = 0;           // a ConfAction id
  float delayTime = 0;  // seconds after the cast
  double triggerTime = 0;
  bool isTriggered = false;

  int maxAttackNumber = 0;
  float rangeParam1 = 0;  // radius of a fan, length of a rectangle
  float rangeParam2 = 0;  // degrees of a fan, width of a rectangle
  ESkillAttackType attackType{};
  ESkillRangeType rangeType{};
  PBProto::ESkillTargetType attackTargetType{};
  PBProto::ESkillRuleType attackRuleType{};
  EActionRangeTarget actionRangeTarget{};

  CAttrData attrData;  // counts for the caster while the action hits
  CCalcDamageData calcDamageData;
  CSkillBase* skillInfo = nullptr;

  int disperseSelfBuffType = 0, disperseSelfBuffNum = 0, disperseTargetBuffType = 0, disperseTargetBuffNum = 0;
  // Seconds off the cool-downs of active and assist skills, of the caster and of each target
  float updateActiveSkillCD = 0, updateAssitSkillCD = 0, updateTargetActiveSkillCD = 0, updateTargetAssitSkillCD = 0;
  float attackEnergyAdd = 0, attackEnergyAddPercentage = 0;  // rage for the attacker, for each target
  float damageEnergyAdd = 0, damageEnergyAddPercentage = 0;  // rage for each target

  void Init(int actionId, float delay, float rangeScale, CSkillBase& skill, const Config::ConfAction& row);
  void OnCast();
  void OnTrigger(CCharacter& attacker, CCharacter* target);
  void UpdateSkillCD(CCharacter& character, bool isSelf) const;
  /// The buffs that a hit may leave behind.
  void TriggerBuffs(CCharacter& attacker, CCharacter& target) const;
  /// Judges as the owner of the skill sees it.
  bool IsAttackTargetType(const CCharacter& target) const;
  float GetAttr(int propertyType) const { return attrData.GetAttr(propertyType); }
  void Finish() { isTriggered = false; }
  void OnRelease() override;

 private:
  std::vector<Pooled<CSkillBuffTrigger>> buffTriggers_;
};

/// Adds attributes to the skill layer of a fighter, and takes them back at the end.
class WithSkillAttrs {
 public:
  WithSkillAttrs(CCharacter& character, const CAttrData& attributes) : character_(character), attributes_(attributes) {
    Add(1);
  }
  WithSkillAttrs(const WithSkillAttrs&) = delete;
  ~WithSkillAttrs() { Add(-1); }

 private:
  void Add(double sign) const;

  CCharacter& character_;
  const CAttrData attributes_;  // a copy: the action may end meanwhile
};

}  // namespace Game::LocalService
