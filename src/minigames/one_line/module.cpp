/*
 * Ties the one-line game's Lua exposure and asset description into one module constant that other
 * files can link to.
 */
#include "core/module.h"

namespace assets {
void DescribeOneLineGame();
}  // namespace assets
namespace script {
void ExposeOneLineGame(lua_State* lua);
}  // namespace script

extern const core::Module minigames_one_line_module{.expose = {script::ExposeOneLineGame},
                                                    .describe = {assets::DescribeOneLineGame}};
