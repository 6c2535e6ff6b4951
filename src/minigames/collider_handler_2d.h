#pragma once

#include "engine/delegate.h"
#include "engine/physics/physics_2d.h"

namespace Game::Logic::ColliderHandler {

/// Hands what its object touches on a flat board to callbacks of scripts and other components.
class ColliderHandler2D final : public engine::Component, public engine::ContactListener2D {
 public:
  using Collision = engine::Delegate<engine::Contact2D>;
  using Trigger = engine::Delegate<engine::Collider2D*>;

  Collision _OnCollisionEnter, _OnCollisionStay, _OnCollisionExit;
  Trigger _OnTriggrEnter, _OnTriggrStay;
  Trigger _OnTriggrExit;  // not once the interpreter has ended

  void OnContact(const engine::Contact2D& contact) override;
};

}  // namespace Game::Logic::ColliderHandler
