#pragma once

#include "entity/fsm/character_state_once.h"

namespace Game::Logic::Entity::FSM {

/// Shows a blow.
class CharacterStateHit final : public CharacterStateOnce {
 public:
  explicit CharacterStateHit(CharacterStateManager& manager) : CharacterStateOnce(manager, ID::HIT, 0.15f) {}
  bool CanChangeDirection() const override { return false; }

  /// Lights up the edges of its model for a moment, whatever it does.
  static void RimHightLight(const CharacterEntity& entity);
  static void RestoreHightList(const CharacterEntity& entity);
};

/// Thrown back by a blow until it has come down. Passes as HIT. Meanwhile it can only die.
class CharacterStateHitBack final : public CharacterState {
 public:
  explicit CharacterStateHitBack(CharacterStateManager& manager) : CharacterState(manager, ID::HIT) {}

  /// Plays the animation of the state `id`. Ignored while it flies.
  void HitBack(Vector3 targetPosition, ID state);

  Next Update(float deltaTime) override;
  bool CanChangeTo(ID id) const override { return id == ID::DEATH; }
  bool CanChangeDirection() const override { return false; }
};

}  // namespace Game::Logic::Entity::FSM
