/*
 * Gathers the script bindings of the publisher and the platform in one module.
 */
#include "core/module.h"

namespace script {
void ExposePublisher(lua_State* lua);
void ExposePlatform(lua_State* lua);
}  // namespace script

// Without extern a const object would be visible in this file only.
extern const core::Module platform_module{.expose = {script::ExposePublisher, script::ExposePlatform}};
