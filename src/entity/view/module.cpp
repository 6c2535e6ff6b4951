/*
 * Hands script::ExposeActors to the module system as this module's expose hook.
 */
#include "core/module.h"

namespace script {
void ExposeActors(lua_State* lua);
}  // namespace script

extern const core::Module entity_view_module{.expose = {script::ExposeActors}};
