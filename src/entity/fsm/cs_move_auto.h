#pragma once

#include "entity/fsm/cs_move.h"

namespace engine {
class NavAgent;
}

namespace Game::Logic::Entity::FSM::CharacterStateMove {

/// Finds its way around obstacles.
class CSMoveAuto final : public CSMove {
 public:
  explicit CSMoveAuto(CSMoveManager& manager) : CSMove(manager, CSMoveID::AUTO) {}

  /// Without a `speed` above 0 it runs on as fast as it does, or as the character runs. With `updateRotation` it looks
  /// where it goes.
  bool Move(Vector3 targetPos, bool isFollow, float speed, bool updateRotation);
  bool IsFollow = false;  // does not end by itself

  void Clear() override;
  bool Update(float deltaTime) override;

 private:
  static constexpr float kStopDistance = 3;  // from where on it slows down, on local maps

  engine::NavAgent& Agent() const;
  /// Sets out for the nearest ground at the target. Returns false when there is none.
  bool SetDestination();
  void SlowDown(engine::NavAgent& agent) const;

  Vector3 targetPos_;
  bool turns_ = true;           // looks where it goes
  bool resetPathFlag_ = false;  // the way is still to be found
};

}  // namespace Game::Logic::Entity::FSM::CharacterStateMove
