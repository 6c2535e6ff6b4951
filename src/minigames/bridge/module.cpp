#include "core/module.h"

namespace assets {
void DescribeBridgeGame();
}  // namespace assets
namespace script {
void ExposeBridgeGame(lua_State* lua);
}  // namespace script

extern const core::Module minigames_bridge_module{.expose = {script::ExposeBridgeGame},
                                                  .describe = {assets::DescribeBridgeGame}};
