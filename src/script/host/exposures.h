#pragma once

struct lua_State;

namespace script {

/// Shows every class that scripts may use to a new interpreter.
void ExposeAll(lua_State* lua);

}  // namespace script
