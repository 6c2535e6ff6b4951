/*
 * Puts the startup functions for Lua and for asset descriptions into one constant.
 */
#include "core/module.h"

namespace assets {
void DescribeStartup();
}  // namespace assets
namespace script {
void ExposeInnerTexts(lua_State* lua);
void ExposeStartup(lua_State* lua);
void ExposeUpdates(lua_State* lua);
}  // namespace script

// A const at namespace scope is visible only in its own file unless it is declared extern.
extern const core::Module startup_module{
    .expose = {script::ExposeInnerTexts, script::ExposeStartup, script::ExposeUpdates},
    .describe = {assets::DescribeStartup}};
