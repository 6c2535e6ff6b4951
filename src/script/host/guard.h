#pragma once

#include <exception>

#include "script/host/script_calls.h"
#include "script/host/stack.h"

namespace script {

/// Raises the caught exception as a script error: "<where>: <operation>: <message>". `member` names what was read or
/// set when that was no call. Only inside a catch block.
void PushFailure(lua_State* lua, const std::exception& failure, const char* member);

/// Runs host code for a script: what it throws becomes a script error.
template <class Body>
int Guarded(lua_State* lua, Body&& body, const char* member = nullptr) {
  try {
    const ScriptCalls::Asking asking(lua);
    return body();
  } catch (const std::exception& failure) {
    PushFailure(lua, failure, member);
  }
  return lua_error(lua);
}
/// The same for a function: here is what its callers need not all have of their own.
int RunGuarded(lua_State* lua, lua_CFunction function);

}  // namespace script
