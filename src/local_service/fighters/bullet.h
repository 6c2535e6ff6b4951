#pragma once

#include <unordered_map>
#include <vector>

#include "local_service/fighters/entity.h"
#include "local_service/fighters/skill_action.h"

namespace Game::LocalService {

class CSceneInstance;

/// A projectile. It flies on the client's screen, which tells when it hits or gives up; here it hits, bounces and ends.
class CBullet : public CEntity {
 public:
  virtual void Init(int entityId, CCharacter& caster, int target, const CSkillAction& action);
  void Hit();
  void AttackTarget(CCharacter& target);
  void BounceBullet(CCharacter& target);
  void Finish();
  bool IsFinished() const { return isFinished_; }
  int targetId() const { return targetId_; }
  void OnRelease() override;

 protected:
  CSceneInstance* fight_ = nullptr;
  engine::Ptr<CCharacter> character_;  // the caster
  engine::Ptr<const CSkillAction> skillTrigger_;
  float speed_ = 0;  // metres a second

 private:
  int casterId_ = 0;
  int targetId_ = 0;
  bool isFinished_ = false;
  CAttrData attrData_;  // counts for the caster while the bullet hits

  bool isBounce_ = false;
  bool isReact_ = false;  // may come back to those whom it has hit
  float bounceRadius_ = 0, bounceAddDamage_ = 0;
  int bounceMaxNum_ = 0, bounceNum_ = 0;
  std::vector<int> hitEntities_;
};

/// A bullet that flies by itself and hits what it touches.
class CCollisionBullet final : public CBullet {
 public:
  void Init(int entityId, CCharacter& caster, int target, const CSkillAction& action) override;
  void OnUpdate(float deltaTime) override;
  void OnRelease() override;

 private:
  double endTime_ = 0;
  float hitInterval_ = 0;  // seconds between two hits on the same fighter
  int maxHitNum_ = 0, hitNum_ = 0;
  std::unordered_map<int, double> lastHitTimes_;  // by entity id
};

}  // namespace Game::LocalService
