/*
 * Defines net_module with script::ExposeNet as its one expose function; extern gives the constant
 * external linkage.
 */
#include "core/module.h"

namespace script {
void ExposeNet(lua_State* lua);
}  // namespace script

extern const core::Module net_module{.expose = {script::ExposeNet}};
