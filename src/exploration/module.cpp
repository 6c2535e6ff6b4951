/*
 * Gathers the exploration functions for Lua and for assets into one module constant.
 */
#include "core/module.h"

namespace assets {
void DescribeExploration();
}  // namespace assets
namespace script {
void ExposeExploration(lua_State* lua);
void ExposeCollectingGame(lua_State* lua);
}  // namespace script

// Without extern, a const at namespace scope is by itself private to its file.
extern const core::Module exploration_module{.expose = {script::ExposeExploration, script::ExposeCollectingGame},
                                             .describe = {assets::DescribeExploration}};
