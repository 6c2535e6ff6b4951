/*
 * Ties the flight game's Lua exposure and asset description into one module constant, `extern` so
 * that other files can link to it.
 */
#include "core/module.h"

namespace assets {
void DescribeFlightGame();
}  // namespace assets
namespace script {
void ExposeFlightGame(lua_State* lua);
}  // namespace script

extern const core::Module minigames_flight_module{.expose = {script::ExposeFlightGame},
                                                  .describe = {assets::DescribeFlightGame}};
