#include "common/state/game_state.h"

#include "script/host/call.h"

namespace Game::Common {
namespace {

/// Tells the scripts, if they run: the switch happens all the same, and what fails there is logged.
void TellScripts(const std::string& state, const char* function) {
  script::LuaState* const scripts = script::RunningState();
  if (!scripts) return;
  try {
    scripts->Require("State/" + state);
  } catch (const std::exception&) {
    return engine::Log::Failure("loading the module of " + state);
  }
  script::Call(state + "." + function);
}

}  // namespace

void GameState::OnEnter() {
  TellScripts(StateName, "OnEnter");
}
void GameState::OnExit() {
  TellScripts(StateName, "OnExit");
}

}  // namespace Game::Common
