/*
 * Defines the module that exposes fights to Lua scripts.
 */
#include "core/module.h"

namespace script {
void ExposeFights(lua_State* lua);
}  // namespace script

extern const core::Module fight_module{.expose = {script::ExposeFights}};
