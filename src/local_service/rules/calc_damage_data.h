#pragma once

namespace Game::LocalService {

class CCharacter;

enum class ESkillDamageType : int {
  NONE = 0,
  HURT = 1,
  CURE = 2,
  DISPERSE_BUFF = 3,
  DISPERSE_DEBUFF = 4,
  CHANGE_RAGE = 5,
  BETAUNT_TARGET = 6,
  AVERAGE_HURT = 17,
};

/// What may stand in place of an attribute.
enum EDamageAttr : int { ATTACK_HP = -1, TARGET_HP = -2, TARGET_MAX_HP = -3 };

/// How the target's share of hit points must compare with a limit for damage to be added.
enum class EHealthCompareType : int {
  NONE = 0,  // always
  CREATER = 1,
  LESS = 2,
  CREATER_OR_EQUAL = 3,
  LESS_OR_EQUAL = 4,
  NOT_EQUAL = 5,
};

/// How a skill's action or a buff hurts or heals: attack * damageRate + damageAttr * damageAttrRate, and holy damage.
struct CCalcDamageData {
  ESkillDamageType damageType = ESkillDamageType::NONE;
  float damageRate = 0;
  float holyDamageRate = 0;
  int damageAttr = 0;  // an EPropertyType of the attacker, or an EDamageAttr
  float damageAttrRate = 0;

  /// Reads a row of ConfAction or ConfBuff.
  template <class Row>
  static CCalcDamageData Of(const Row& row) {
    return {static_cast<ESkillDamageType>(row.damage_type()), row.damage_act1(), row.damage_act2(), row.damage_att(),
            row.damage_act3()};
  }

  float GetDamageAttrValue(const CCharacter& attacker, const CCharacter& target) const;
};

}  // namespace Game::LocalService
