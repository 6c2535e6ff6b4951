#pragma once

#include <string>

#include "engine/object.h"

namespace Game::Common {

struct GameStateName {
  static constexpr const char* STATE_LOGIN = "StateLogin";
  static constexpr const char* STATE_MAIN = "StateMain";
  static constexpr const char* STATE_UPDATE = "StateUpdate";
  static constexpr const char* STATE_BATTLE = "StateBattle";
  static constexpr const char* STATE_JOURNEY = "StateJourney";
};

struct GameFlag {
  static constexpr const char* FLAG_BEFORE_GUAJI = "Flag_Before_GuaJi";
  static constexpr const char* FLAG_INTO_GUAJI = "Flag_Into_GuaJi";  // the game has entered its idle battle
};

/// A step of the client's top-level flow. What it does is in the script module of its name.
class GameState : public engine::Object {
 public:
  explicit GameState(std::string name = "") : StateName(std::move(name)) {}

  std::string StateName;
  bool IsLoaded = false;
  bool IsEntered = false;

  int GetStateID() const { return stateId_; }

  /// Tells the script module.
  virtual void OnEnter();
  virtual void OnExit();
  virtual void StartLoading() { IsLoaded = true; }

  // For states that are registered by id.
  virtual void EnterState(GameState* /*preState*/) {}
  virtual void LeaveState(GameState* /*nextState*/) {}
  virtual void OnUpdate(float /*deltaTime*/) {}
  virtual void OnLateUpdate(float /*deltaTime*/) {}
  virtual bool TryEnterState(GameState* /*preState*/) { return true; }
  virtual bool TryLeaveState(GameState* /*nextState*/) { return true; }

 private:
  friend class GameStateManager;

  int stateId_ = -1;
};

}  // namespace Game::Common
