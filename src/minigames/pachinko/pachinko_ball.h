#pragma once

#include <string>

#include "engine/physics/physics_2d.h"
#include "engine/scene/component.h"

namespace Game::Logic::Pachinko {

/// A ball on its way down the board.
class PachinkoBall : public engine::Component, public engine::ContactListener2D {
 public:
  bool isGhost = false;  // goes for good when it has come to rest
  engine::Ptr<engine::Body2D> rd;
  std::string DataStr;      // what scripts expect: the number of a slot, a comma and more
  int CollisionIndex = -1;  // the slot that it fell into
  bool IsTouchBottom = false;

  virtual void AddForce(engine::Vector2 force, int mode);  // an engine::ForceMode
  virtual void ResetBall();
  bool IsSleeping() const { return rd && rd->asleep(); }

  void OnCreate() override { rd = object().Get<engine::Body2D>(); }
  void OnContact(const engine::Contact2D& contact) override;
  bool hearsAll() const override { return false; }
};

/// One in the tube beside the board, for show.
class FakePachinkoBall final : public PachinkoBall {
 public:
  bool isArriveTop = false;

  void ResetBall() override;
  void OnContact(const engine::Contact2D& contact) override;
};

}  // namespace Game::Logic::Pachinko
