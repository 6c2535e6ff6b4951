#pragma once

#include "entity/fsm/character_state.h"

namespace Game::Logic::Entity::FSM {

/// Appears. Until scripts end that, it does not listen to the server's states.
class CharacterStateBorn final : public CharacterState {
 public:
  explicit CharacterStateBorn(CharacterStateManager& manager) : CharacterState(manager, ID::BORN) {}

  void OnEnter(ID preState) override;
  void OnExit(ID nextState, bool force) override;
};

}  // namespace Game::Logic::Entity::FSM
