/*
 * Joins the car game's two hooks, script binding and class description, into one module record.
 */
#include "core/module.h"

namespace assets {
void DescribeCarGame();
}  // namespace assets
namespace script {
void ExposeCarGame(lua_State* lua);
}  // namespace script

extern const core::Module minigames_car_module{.expose = {script::ExposeCarGame},
                                               .describe = {assets::DescribeCarGame}};
