#pragma once

#include "entity/fsm/character_state_id.h"

namespace Game::Logic::Entity {

/// A character that is a sheep at present. It runs beside the character's state.
class ISheepState {
 public:
  virtual ~ISheepState() = default;
  virtual void Update(float deltaTime) = 0;
  virtual void PlayAnimation(FSM::CharacterStateID id) = 0;
  /// The character is itself again.
  virtual void OnExit() = 0;
};

}  // namespace Game::Logic::Entity
