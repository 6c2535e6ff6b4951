/*
 * Passes the language and the end of the scripts on to script functions, each called only when
 * HasFunction reports it; without a running interpreter SetLanguage only logs.
 */
#include "script/host/game_control.h"

#include "common/log/game_debug_log.h"
#include "script/host/call.h"
#include "script/host/lua_state.h"

namespace script {

void GameControl::SetLanguage(const std::string& lang) {
  Game::Common::GameDebugLog::Log("SetLanguage:" + lang);
  LuaState* const state = RunningState();
  if (!state) return;
  state->Require("GameLogic/Common/GameControl");
  if (HasFunction("GameControl.SetLanguage")) Call("GameControl.SetLanguage", lang);
}

void GameControl::Dispose() {
  if (HasFunction("GameControl.Dispose")) Call("GameControl.Dispose");
}

}  // namespace script
