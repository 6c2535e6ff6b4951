/*
 * Hooks the formation board into the program as a module, with one function for scripts and one
 * for assets.
 */
#include "core/module.h"

namespace assets {
void DescribeFormationBoard();
}  // namespace assets
namespace script {
void ExposeFormationBoard(lua_State* lua);
}  // namespace script

// A const at namespace scope is private to its file unless it is declared extern.
extern const core::Module showcase_formation_module{.expose = {script::ExposeFormationBoard},
                                                    .describe = {assets::DescribeFormationBoard}};
