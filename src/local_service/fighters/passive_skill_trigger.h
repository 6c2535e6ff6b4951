#pragma once

#include "common/pools/class_obj_pool.h"
#include "local_service/fighters/trigger_event.h"

namespace Game::LocalService {

class CPassiveSkillInfo;

enum class EPassiveSkillListenTargetType : int {
  NONE = 0,
  SELF = 1,
  TEAMMATE = 2,
  SELF_TEAMMATE = 3,
  ENEMY = 4,
  ASSIST_TARGET = 5,
};
enum class EPassiveSkillListenType : int {
  NONE = 0,
  NOARMAL_ATTACK = 1,
  SKILL_ATTACK = 2,
  ATTACK = 3,
  HP_LESS_OR_EQUAL = 4,
  DEATH = 5,
};
enum class EReactDirection : int { FORWARD = 0, REVERSE = 1 };

/// What a passive skill asks of its trigger.
class ICPassiveSkillTrigger {
 public:
  virtual ~ICPassiveSkillTrigger() = default;
  virtual void Init(CCharacter& owner, CPassiveSkillInfo& skill) = 0;
  virtual CCharacter* reactTarget() const = 0;  // null before it has fired
  virtual CCharacter* teactTarget() const = 0;
};

/// Listens to the events of the fight for a passive skill, and casts it when one fits.
class CPassiveSkillTriggerBase : public Common::PooledClassObject, public ICPassiveSkillTrigger {
 public:
  EPassiveSkillListenTargetType reactTargetType{};
  EPassiveSkillListenType eventType{};
  EDamageType damageType{};  // 0: any
  EReactDirection reactDirection{};
  float contentParam = 0;  // part of the hit points, for the hit-point trigger

  void Init(CCharacter& owner, CPassiveSkillInfo& skill) override;
  void OnRelease() override;

  /// Whether the event fits; remembers whom it concerns.
  virtual bool OnTrigger(const CTriggerEvent& event);
  virtual void OnTriggerSuccess();
  void OnTriggerEvent(CTriggerEvent& event);

  bool IsReactTarget(const CCharacter* target) const;
  bool IsReactAction(EDamageType type) const { return damageType == EDamageType{} || damageType == type; }
  bool IsComplete() const { return isComplete_; }
  CCharacter* reactTarget() const override { return reactTarget_.get(); }
  CCharacter* teactTarget() const override { return teactTarget_.get(); }

 protected:
  void Listen(int gameEvent);
  /// Keeps both when the event concerns the right one.
  bool Complete(CCharacter* react, CCharacter* teact);

  CCharacter* character_ = nullptr;
  CPassiveSkillInfo* skillInfo_ = nullptr;

 private:
  engine::Ptr<CCharacter> reactTarget_, teactTarget_;
  bool isComplete_ = false;
};

/// Somebody was hit, resisted or dodged.
class CPassiveSkillTriggerAttack final : public CPassiveSkillTriggerBase {
 public:
  void Init(CCharacter& owner, CPassiveSkillInfo& skill) override;
  bool OnTrigger(const CTriggerEvent& event) override;
  void OnTriggerSuccess() override;
  CCharacter* GetReactTarget(CCharacter* attacker, CCharacter* target) const;
  bool IsReactSkillEvent(ESkillSlot slot) const;
};

/// Somebody who was hurt has few hit points left.
class CPassiveSkillTriggerHp final : public CPassiveSkillTriggerBase {
 public:
  void Init(CCharacter& owner, CPassiveSkillInfo& skill) override;
  bool OnTrigger(const CTriggerEvent& event) override;
  static bool CheckHpLessOrEqualPrecent(const CCharacter& target, float precent);
};

/// Somebody is about to die, and may yet be saved.
class CPassiveSkillTriggerDeath final : public CPassiveSkillTriggerBase {
 public:
  void Init(CCharacter& owner, CPassiveSkillInfo& skill) override;
  bool OnTrigger(const CTriggerEvent& event) override;
  void OnTriggerSuccess() override;
};

}  // namespace Game::LocalService
