/*
 * Hands the function that exposes the idle battle to Lua to the core.
 */
#include "core/module.h"

namespace script {
void ExposeIdleBattle(lua_State* lua);
}  // namespace script

// Without extern a const at namespace scope would be visible in this file alone.
extern const core::Module idle_module{.expose = {script::ExposeIdleBattle}};
