#pragma once

#include "engine/animation/tween.h"
#include "entity/fsm/cs_move.h"

namespace Game::Logic::Entity::FSM::CharacterStateMove {

/// Pushed to a place in a given time. However it ends, the character is there.
class CSMovePassive final : public CSMove {
 public:
  explicit CSMovePassive(CSMoveManager& manager) : CSMove(manager, CSMoveID::PASSIVE) {}

  /// Sets out. Returns false when no time is left for a way.
  bool StartMove(Vector3 targetPos, float duration);
  bool CanChangeTo(CSMoveID id) const override;
  void OnExit() override;

 private:
  engine::TweenHandle tween_ = 0;
  Vector3 targetPosition_;
};

}  // namespace Game::Logic::Entity::FSM::CharacterStateMove
