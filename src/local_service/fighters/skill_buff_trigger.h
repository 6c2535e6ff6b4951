#pragma once

#include <vector>

#include "common/pools/class_obj_pool.h"

namespace Game::Config {
class ConfSkillBuffTrigger;
}

namespace Game::LocalService {

class CCharacter;
class CSkillBase;

enum class ESkillBuffTriggerTargetType : int { SELF = 0, TARGET = 1 };
/// Receivers that always get the buffs: those of an occupation, or under an effect.
enum class ESkillBuffTriggerSpecialType : int {
  NONE = 0,
  ZHANSHI = 1,
  DAOZEI = 2,
  FASHI = 3,
  YOUXIA = 4,
  MUSHI = 5,
  POISONING = 6,
  BLOOD = 7,
  BAKE = 8,
  GIDDY = 9,
  FROZEN = 10,
  PETRIFY = 11,
  SILENT = 12,
};

/// Buffs that a skill puts on its caster or its target: by chance, or always on special receivers.
class CSkillBuffTrigger final : public Common::PooledClassObject {
 public:
  ESkillBuffTriggerTargetType targetType{};
  ESkillBuffTriggerSpecialType specialType{};
  float triggerRate = 0;  // 0 to 1
  std::vector<int> buffIds;
  CSkillBase* skillInfo = nullptr;

  void Init(const Config::ConfSkillBuffTrigger& row, CSkillBase& skill);
  void Trigger(CCharacter& attacker, CCharacter& target) const;
  bool IsSpecial(const CCharacter& receiver) const;
  void AddBuff(CCharacter& attacker, CCharacter& receiver, int buffId, bool isSpecial) const;
  void OnRelease() override;
};

}  // namespace Game::LocalService
