/*
 * Ties the repair game into the program through one module record, which holds the functions that
 * expose it to scripts and describe its classes.
 */
#include "core/module.h"

namespace assets {
void DescribeRepairGame();
}  // namespace assets
namespace script {
void ExposeRepairGame(lua_State* lua);
}  // namespace script

// Needs extern, as a const at namespace scope would otherwise be visible in this file only.
extern const core::Module minigames_repair_module{.expose = {script::ExposeRepairGame},
                                                  .describe = {assets::DescribeRepairGame}};
