/*
 * Ties the rope game's script bindings and asset descriptions together in one module record.
 */
#include "core/module.h"

namespace assets {
void DescribeRopeGame();
}  // namespace assets
namespace script {
void ExposeRopeGame(lua_State* lua);
}  // namespace script

// Without extern, a const at namespace scope would be invisible to other translation units.
extern const core::Module minigames_rope_module{.expose = {script::ExposeRopeGame},
                                                .describe = {assets::DescribeRopeGame}};
