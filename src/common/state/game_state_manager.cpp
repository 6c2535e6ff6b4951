/*
 * Runs two separate current states: one picked by name through TranslateTo, and one picked by id
 * through SetActiveState. A switch by name takes place inside the call, with the old state's
 * OnExit before the new one's OnEnter. A switch by id asks both states first and then calls
 * LeaveState and EnterState. OnFixedUpdate deals with the named state only, OnLateUpdate with the
 * one by id only.
 */
#include "common/state/game_state_manager.h"

#include <stdexcept>

#include "common/log/game_debug_log.h"

namespace Game::Common {

void GameStateManager::TranslateTo(const std::string& stateName) {
  GameDebugLog::Log(std::string(28, 'x') + "TranslateTo->" + stateName);
  TranslateTo(std::make_shared<GameState>(stateName));
}

void GameStateManager::TranslateTo(std::shared_ptr<GameState> nextState) {
  if (!nextState) throw std::invalid_argument("nextState");
  if (namedState_ && namedState_->StateName == nextState->StateName) {
    return GameDebugLog::LogWarning("SameState:" + nextState->StateName);
  }
  // The local copy keeps the old state alive during OnExit, even if that call replaces the member.
  if (const auto previous = namedState_) previous->OnExit();
  // Set before OnEnter, so that CurrentState already returns the new state inside that hook.
  namedState_ = nextState;
  nextState->OnEnter();
}

void GameStateManager::OnFixedUpdate() {
  if (const auto current = namedState_; current && current->IsLoaded && !current->IsEntered) {
    current->OnEnter();
    current->IsEntered = true;
  }
  if (!nextNamedState_) return;
  if (const auto previous = namedState_) previous->OnExit();
  namedState_ = std::exchange(nextNamedState_, nullptr);
  namedState_->StartLoading();
}

void GameStateManager::OnLateUpdate(float deltaTime) {
  if (const auto current = activeState_) current->OnLateUpdate(deltaTime);
}

bool GameStateManager::SetActiveState(int stateID) {
  if (activeState_ && activeState_->GetStateID() == stateID) return false;
  const auto found = stateMap_.find(stateID);
  if (found == stateMap_.end()) return false;
  const std::shared_ptr<GameState> next = found->second, previous = activeState_;
  // Both states are asked even if the first refuses, so these hooks must not assume that the
  // switch follows.
  const bool leaves = !previous || previous->TryLeaveState(next.get());
  const bool enters = next->TryEnterState(previous.get());
  if (!leaves || !enters) return false;
  if (previous) previous->LeaveState(next.get());
  previousState_ = previous;
  activeState_ = next;
  next->EnterState(previous.get());
  return true;
}

void GameStateManager::SetActivePreState() {
  // The state just left becomes previousState_, so a second call goes back again.
  if (previousState_) SetActiveState(previousState_->GetStateID());
}

}  // namespace Game::Common
