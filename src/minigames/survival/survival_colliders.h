#pragma once

#include <string>
#include <vector>

#include "engine/delegate.h"
#include "engine/physics/physics.h"

namespace Game::Logic::Survival {

/// Tells scripts who comes into its object: things of certain tags only. Each kind brings the collider that it needs.
class SurvivalBaseCollider : public engine::Component, public engine::ContactListener {
 public:
  using Action = engine::Delegate<engine::Collider*>;

  engine::Ptr<engine::Collider> boxCollider;  // its own
  Action _OnTriggerEnter, _OnTriggerStay, _OnTriggerExit;
  std::vector<std::string> avaliableTags;  // none: nobody is heard

  virtual void InitComponent();
  virtual void OnTriggerEnter(engine::Collider& other) { _OnTriggerEnter(&other); }
  virtual void OnTriggerExit(engine::Collider& other) { _OnTriggerExit(&other); }
  bool GetCanTrigger(const engine::Collider* other) const;

  void OnCreate() final { InitComponent(); }
  void OnContact(const engine::Contact& contact) final;

  static void Fields(auto& self, auto&& field) { field("avaliableTags", self.avaliableTags); }
};

/// Around whoever plays: a box for touches and a ball for what comes near.
class SurvivalPlayerCollider final : public SurvivalBaseCollider {
 public:
  void InitComponent() override;
  void InitRigibody();
  void InitSphereCollider();
};

class SurvivalMonsterCollider final : public SurvivalBaseCollider {
 public:
  bool isCollision = false;  // for scripts

  void InitComponent() override;
};

/// Its object has a collider already.
class SurvivalSkillCollider final : public SurvivalBaseCollider {
 public:
  void InitComponent() override { avaliableTags = {"SurvivalMonster"}; }
};

}  // namespace Game::Logic::Survival
