#pragma once

#include <exception>

#include "script/host/script_calls.h"
#include "script/host/stack.h"

namespace script {

/// Runs host code for a script: what it throws becomes a script error.
template <class Body>
int Guarded(lua_State* lua, Body&& body) {
  try {
    const ScriptCalls::Asking asking(lua);
    return body();
  } catch (const std::exception& failure) {
    lua_pushstring(lua, "host error: ");
    lua_pushstring(lua, failure.what());
  }
  lua_concat(lua, 2);
  return lua_error(lua);
}

}  // namespace script
