/*
 * Defines entering and leaving a state as doing nothing.
 */
#include "core/game_state.h"

namespace Game::Common {

void GameState::OnEnter() {}
void GameState::OnExit() {}

}  // namespace Game::Common
