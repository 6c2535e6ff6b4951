#pragma once

#include "entity/fsm/character_state.h"

namespace Game::Logic::Entity::FSM {

/// Holds the lasting animation of a buff until the buff ends.
class CharacterStateLastCast final : public CharacterState {
 public:
  explicit CharacterStateLastCast(CharacterStateManager& manager) : CharacterState(manager, ID::LAST_CAST) {}

  int buffId = 0;  // a ConfBuff id, set by the character's buffs

  void OnEnter(ID preState) override;
  Next Update(float deltaTime) override;
  bool CanChangeDirection() const override { return false; }
};

}  // namespace Game::Logic::Entity::FSM
