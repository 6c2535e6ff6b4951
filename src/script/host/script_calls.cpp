#include "script/host/script_calls.h"

#include <lua.hpp>

#include "engine/log.h"

namespace script {

void ScriptCalls::WhenIdle(std::function<void()> action) {
  if (!running() && waiting_.empty()) return action();
  waiting_.push_back(std::move(action));
  RunWaiting();
}

void ScriptCalls::RunWaiting() {
  if (running()) return;
  for (const std::function<void()>& action : std::exchange(waiting_, {})) {
    try {
      action();
    } catch (...) {
      engine::Log::Failure("what waited for the scripts");
    }
  }
}

int ScriptCalls::Call(lua_State* lua, int arguments, int results, int handler) {
  ++depth_;
  const int status = lua_pcall(lua, arguments, results, handler);
  --depth_;
  return status;
}

}  // namespace script
