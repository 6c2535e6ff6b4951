/*
 * Offers ExposeScriptHost to the core through a constant module record.
 */
#include "core/module.h"

namespace script {
void ExposeScriptHost(lua_State* lua);
}  // namespace script

extern const core::Module script_host_module{.expose = {script::ExposeScriptHost}};
