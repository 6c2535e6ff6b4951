/*
 * Defines the module record that hands the core this minigame's Lua binder.
 */
#include "core/module.h"

namespace script {
void ExposeFirstCrowdRunner(lua_State* lua);
}  // namespace script

// A const at namespace scope is private to its source file by default; extern makes it visible to
// others.
extern const core::Module minigames_crowd_first_module{.expose = {script::ExposeFirstCrowdRunner}};
