/*
 * Enters the bridge game's bindings, descriptions and level sheet into one module record.
 */
#include "core/module.h"
#include "minigames/bridge/bridge_level.h"
#include "script/config/types_of.h"

namespace assets {
void DescribeBridgeGame();
}  // namespace assets
namespace script {
void ExposeBridgeGame(lua_State* lua);
}  // namespace script

// A const has internal linkage by default; extern lets other files link to it.
extern const core::Module minigames_bridge_module{.expose = {script::ExposeBridgeGame},
                                                  .describe = {assets::DescribeBridgeGame},
                                                  .sheets = {Game::Config::TypesOf<Game::Config::ConfBridgeLevel>}};
