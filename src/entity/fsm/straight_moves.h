#pragma once

#include "entity/fsm/cs_move.h"

// Straight ways that the client decides on. All but the player's tell the server where the character is.
namespace Game::Logic::Entity::FSM::CharacterStateMove {

/// To a place; there it turns to a direction.
class CSMoveDirectlyToTargetThenStop final : public CSMove {
 public:
  explicit CSMoveDirectlyToTargetThenStop(CSMoveManager& manager)
      : CSMove(manager, CSMoveID::DIRECTLY_TO_TARGET_THEN_STOP) {}

  /// Runs there and stops. Returns false when it is there already.
  bool StopAt(Vector3 targetPos, Vector3 targetDir);
  bool Update(float deltaTime) override;

 private:
  Vector3 stopAtPos_, stopAtDir_ = engine::kForward;
};

/// Along a direction until it has passed a place.
class CSMoveDirectly final : public CSMove {
 public:
  explicit CSMoveDirectly(CSMoveManager& manager) : CSMove(manager, CSMoveID::MOVE_BY_DIR) {}

  /// Returns whether it has arrived; always true for the origin, which stands for no place.
  static bool IsArrival(const CharacterEntity& entity, Vector3 pos, Vector3 dir);
  /// Runs there and stops. Returns false when it has passed it already.
  bool StopAt(Vector3 targetPos, Vector3 targetDir);
  bool Update(float deltaTime) override;

 private:
  Vector3 stopAtPos_, stopAtDir_ = engine::kForward;
};

/// Straight on. Only a push ends it.
class CSMoveUser final : public CSMove {
 public:
  explicit CSMoveUser(CSMoveManager& manager) : CSMove(manager, CSMoveID::USER) {}

  /// Refuses, with a logged error.
  bool Move(Vector3 dir);
  bool Update(float deltaTime) override;
  bool CanChangeTo(CSMoveID id) const override;
  void OnEnter() override {}
  void OnExit() override {}
};

}  // namespace Game::Logic::Entity::FSM::CharacterStateMove
