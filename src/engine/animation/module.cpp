/*
 * Hands ExposeAnimation to the module table, which makes animation known to scripts.
 */
#include "core/module.h"

namespace script {
void ExposeAnimation(lua_State* lua);
}  // namespace script

extern const core::Module engine_animation_module{.expose = {script::ExposeAnimation}};
