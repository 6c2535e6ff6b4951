/*
 * Gathers the three functions that expose messaging to a Lua state into one module record.
 */
#include "core/module.h"

namespace script {
void ExposeMessaging(lua_State* lua);
void ExposeMessagingAudio(lua_State* lua);
void ExposeMessagingOperations(lua_State* lua);
}  // namespace script

// Without extern, a const object at namespace scope could not be linked from other files.
extern const core::Module messaging_module{
    .expose = {script::ExposeMessaging, script::ExposeMessagingAudio, script::ExposeMessagingOperations}};
