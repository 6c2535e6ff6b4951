/*
 * Calls a script function by its path with run-time arguments: they are pushed first, and CallTop
 * then counts them as already there, beside the table from a colon.
 */
#include "script/host/call_list.h"

#include "script/host/call.h"

namespace script {

bool CallIfPresent(std::string_view path, const core::List& arguments) {
  if (!HasFunction(path)) return false;
  LuaState& state = *RunningState();
  const StackGuard guard(state);
  const int selves = PushPath(state.L(), path);
  for (const core::Value& argument : arguments) state.PushObj(argument);
  CallTop<void>(state, selves + static_cast<int>(arguments.size()));
  return true;
}

}  // namespace script
