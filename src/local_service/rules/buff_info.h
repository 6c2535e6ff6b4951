#pragma once

#include <cstdint>
#include <vector>

#include "common/pools/class_obj_pool.h"
#include "engine/delegate.h"
#include "local_service/rules/attr_data.h"
#include "local_service/rules/calc_damage_data.h"

namespace PBProto {
enum class EBuffEffect : std::int32_t;
enum class ESkillTargetType : std::int32_t;
}  // namespace PBProto

namespace Game::LocalService {

class CCharacter;

enum class EBuffType : int {
  BUFF_TYPE_NONE = 0,
  BUFF_TYPE_POSITIVE = 1,
  BUFF_TYPE_NEGATIVE = 2,
  BUFF_TYPE_SCENE = 3,  // lies on the ground
};
/// What a new buff does to one of its rank that is there.
enum class EBuffAddEffectType : int {
  BUFF_ADD_EFFECT_NONE = 0,
  BUFF_ADD_EFFECT_ADD_RANK = 1,
  BUFF_ADD_EFFECT_ADD_TIME = 2,
  BUFF_ADD_EFFECT_HIGH_LEVEL = 3,
  BUFF_ADD_EFFECT_INSTEAD = 4,
};
enum class EBuffEndType : int { TIME_OUT = 0, SHIELD_USE_UP = 1, SELF_OR_TARGET_DEATH = 2, SHIELD_OR_DEATH = 3 };
enum class EBuffLinkType : int { NONE = 0, SHARE_HURT = 1, SHARE_CURE = 2 };
enum class EBuffLinkDirection : int { SINGLE = 0, BOTH = 1 };

/// One buff on a fighter. It remembers what it gave, and takes exactly that back. Times are in seconds.
class CBuffInfo final : public Common::PooledClassObject {
 public:
  int entityId = 0;                 // its own
  int templateId = 0;               // a ConfBuff id
  CCharacter* character = nullptr;  // who carries it

  EBuffType buffType{};
  int rank = 0, level = 0;
  EBuffAddEffectType buffAddEffectType{};
  EBuffEndType endType{};
  float duration = 0;      // 0 or less: for ever
  float intervalTime = 0;  // between two triggers; 0 or less: it triggers once
  float reactPercent = 0;  // chance of a trigger, 0 to 1
  bool isFirst = false;    // also triggers at its start
  PBProto::EBuffEffect controllEffect{}, abNormalEffect{};
  std::vector<PBProto::EBuffEffect> buffEffectStatus;
  float damageRadius = 0;
  int maxAttackNumber = 0;
  CCalcDamageData calcDamageData;
  CAttrData attrData, borrowAttrData;  // for each trigger
  EBuffLinkType linkType{};
  EBuffLinkDirection linkDirection{};
  float linkSharePercent = 0;
  PBProto::ESkillTargetType targetType{};
  std::vector<int> addBuffs;

  int count = 1;  // stacked
  int triggerCount = 0;
  int borrowCount = 0;
  bool isFinished = false;
  float shieldValue = 0;
  engine::Event<CBuffInfo&> OnFinishEvent;  // raised while its caster is still known

  bool isForever() const { return duration <= 0; }
  bool isLoop() const { return intervalTime > 0; }
  bool endsWithDeath() const {
    return endType == EBuffEndType::SELF_OR_TARGET_DEATH || endType == EBuffEndType::SHIELD_OR_DEATH;
  }
  float leftTime() const;
  float leftTimeInMilliseconds() const { return leftTime() * 1000; }

  void Init(int buffId, CCharacter& holder);
  void Start();
  void OnUpdate();
  /// Triggers once, if chance allows: attributes, damage or healing, borrowed attributes.
  void OnIntervalTime();
  void AddTime();
  /// Adds one to the stack; the time begins anew.
  void AddCount();
  /// Ends its effects; its holder removes it at the next update.
  void Finish();

  /// The entity id of the caster; 0 once the buff has finished.
  int attackerId() const { return attackerId_; }
  void SetAttackerId(int entityId);
  void OnRelease() override;

  /// Adds the attributes, so many times, to the fighter's buff layer.
  static void Add(CCharacter& fighter, const CAttrData& attributes, double times);

 private:
  CCharacter* Attacker() const;
  void GiveAttrs();
  void TakeAttrsBack();
  void BuffEffect();
  std::vector<CCharacter*> GetAttackTarget(const CCharacter& attacker) const;
  void BorrowAttr();
  void ClearBorrowAttr();

  int attackerId_ = 0;
  double endTime_ = 0, nextTriggerTime_ = 0;
  CAttrData given_;  // to the holder, so far
};

}  // namespace Game::LocalService
