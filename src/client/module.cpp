#include "core/module.h"

namespace script {
void ExposeClient(lua_State* lua);
}  // namespace script

extern const core::Module client_module{.expose = {script::ExposeClient}};
