#pragma once

#include <map>
#include <memory>
#include <string>

#include "common/log/singleton.h"
#include "common/state/game_state.h"

namespace Game::Common {

/// Switches between the game's states: by name, which scripts fill with life, and by id for states made in host code.
class GameStateManager : public Singleton<GameStateManager> {
 public:
  /// Leaves the current state and enters the next one, inside the call. The state that is current already is left
  /// alone.
  void TranslateTo(const std::string& stateName);
  void TranslateTo(std::shared_ptr<GameState> nextState);
  /// Null before the first switch.
  const std::shared_ptr<GameState>& CurrentState() const { return namedState_; }

  /// Enters a named state that has been loaded since, then takes up a waiting one.
  void OnFixedUpdate();
  void OnLateUpdate(float deltaTime);

  template <std::derived_from<GameState> T>
  void RegisterState(int stateId) {
    auto state = std::make_shared<T>();
    state->stateId_ = stateId;
    stateMap_[stateId] = std::move(state);
  }
  void UnRegisterState(int stateId) { stateMap_.erase(stateId); }
  /// False, and nothing changed, for the current or an unknown id, or when either state refuses.
  bool SetActiveState(int stateID);
  void SetActivePreState();
  int GetCurrentStateId() const { return activeState_ ? activeState_->GetStateID() : -1; }

  void SetGameFlag(const std::string& flag) { gameFlag = flag; }
  const std::string& GetGameFlag() const { return gameFlag; }

  /// Called for a new interpreter, in which no state has been entered: the next TranslateTo enters whichever it names.
  void ForgetNamedState() { namedState_ = nextNamedState_ = nullptr; }

  /// Called on quit; does nothing.
  void ExitGame(bool /*needLogin*/ = false) {}

  std::string gameFlag;

 private:
  std::map<int, std::shared_ptr<GameState>> stateMap_;
  std::shared_ptr<GameState> activeState_;  // by id
  std::shared_ptr<GameState> previousState_;
  std::shared_ptr<GameState> namedState_;      // by name
  std::shared_ptr<GameState> nextNamedState_;  // waits for OnFixedUpdate
};

}  // namespace Game::Common
