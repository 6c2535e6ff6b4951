#include "core/module.h"

namespace script {
void ExposePhysics(lua_State* lua);
}  // namespace script

extern const core::Module engine_physics_module{.expose = {script::ExposePhysics}};
