/*
 * Switches between game states in two ways that keep separate fields, whose names differ only in
 * case. TranslateTo and OnFixedUpdate work on m_currentState, while SetActiveState,
 * SetActivePreState and OnLateUpdate work on m_CurrentState.
 */
#include "common/game_state_manager.h"

#include <stdexcept>

#include "common/game_debug_log.h"

namespace Game::Common {

void GameStateManager::TranslateTo(const std::string& stateName) {
  GameDebugLog::Log(std::string(28, 'x') + "TranslateTo->" + stateName);
  TranslateTo(std::make_shared<GameState>(stateName));
}

void GameStateManager::TranslateTo(std::shared_ptr<GameState> nextState) {
  if (!nextState) throw std::invalid_argument("nextState");
  if (m_currentState && m_currentState->StateName == nextState->StateName) {
    return GameDebugLog::LogWarning("SameState:" + nextState->StateName);
  }
  // The local copy keeps the old state alive until its OnExit returns.
  if (const auto previous = m_currentState) previous->OnExit();
  m_currentState = nextState;
  nextState->OnEnter();
}

void GameStateManager::OnFixedUpdate() {
  // A loaded state is entered once, and before the switch below, so it has had its OnEnter when
  // OnExit comes.
  if (const auto current = m_currentState; current && current->IsLoaded && !current->IsEntered) {
    current->OnEnter();
    current->IsEntered = true;
  }
  if (!m_nextState) return;
  if (const auto previous = m_currentState) previous->OnExit();
  m_currentState = std::exchange(m_nextState, nullptr);
  m_currentState->StartLoading();
}

void GameStateManager::OnLateUpdate(float deltaTime) {
  if (const auto current = m_CurrentState) current->OnLateUpdate(deltaTime);
}

bool GameStateManager::SetActiveState(int stateID) {
  if (m_CurrentState && m_CurrentState->GetStateID() == stateID) return false;
  const auto found = m_StateMap.find(stateID);
  if (found == m_StateMap.end()) return false;
  const std::shared_ptr<GameState> next = found->second, previous = m_CurrentState;
  // Both states are asked even if the first refuses, and nothing has changed yet when either does.
  // For the first state of all, the previous one is null.
  const bool leaves = !previous || previous->TryLeaveState(next.get());
  const bool enters = next->TryEnterState(previous.get());
  if (!leaves || !enters) return false;
  if (previous) previous->LeaveState(next.get());
  m_PreState = previous;
  m_CurrentState = next;
  // The fields are set before this call, so EnterState already finds the new state current.
  next->EnterState(previous.get());
  return true;
}

void GameStateManager::SetActivePreState() {
  // The state left here becomes m_PreState in turn, so repeated calls swap between the same two.
  if (m_PreState) SetActiveState(m_PreState->GetStateID());
}

}  // namespace Game::Common
