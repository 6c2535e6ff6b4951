#pragma once

#include <cstdint>

#include "common/pools/class_obj_pool.h"

namespace PBProto {
enum class ESkillSlot : std::int32_t;
}

namespace Game::LocalService {

class CCharacter;
class CPassiveSkillInfo;
using PBProto::ESkillSlot;

enum class ESkillCdType : int { NORMAL = 0, BATTLE_START = 1 };  // the second one also cools down when a fight starts

/// What a fighter does with each of its skills.
class ICSkillInfo {
 public:
  virtual ~ICSkillInfo() = default;
  virtual void Init(int skillId, ESkillSlot ofSlot, CCharacter& owner) = 0;
  virtual void CastSkill(CCharacter& attacker, CCharacter* target) = 0;
  virtual void OnUpdate(float deltaTime) = 0;  // seconds
  virtual void Finish() = 0;
  virtual void Interrupt() = 0;
};

/// What active and passive skills share. Times are in seconds.
class CSkillBase : public Common::PooledClassObject, public ICSkillInfo {
 public:
  int id = 0;  // a ConfSkill or ConfPassive id
  ESkillSlot slot{};
  int order = 0;  // among passive skills that wait
  int level = 0;
  float distance = 0;
  ESkillCdType cdType{};
  bool isCostRage = false;
  int costRage = 0;  // -1: all of it
  int animationId = 0;
  int assistTargetId = 0;
  bool isCalcCdByAttackSpeed = false;
  bool isCasting = false;
  bool isAttackRollFinished = false;  // the wind-up is over
  CCharacter* character = nullptr;    // whose skill it is

  void Init(int skillId, ESkillSlot ofSlot, CCharacter& owner) override;
  void Interrupt() override {}
  void OnRelease() override;

  float cdTime() const { return BySpeed(ownCdTime); }
  float commonCdTime() const { return BySpeed(sharedCdTime); }

 protected:
  float ownCdTime = 0, sharedCdTime = 0;  // before attack speed counts

 private:
  float BySpeed(float seconds) const;
};

}  // namespace Game::LocalService
