/*
 * Ties the fruit game's Lua exposure and asset description into one module constant that other
 * files can link to.
 */
#include "core/module.h"

namespace assets {
void DescribeFruitGame();
}  // namespace assets
namespace script {
void ExposeFruitGame(lua_State* lua);
}  // namespace script

extern const core::Module minigames_fruit_module{.expose = {script::ExposeFruitGame},
                                                 .describe = {assets::DescribeFruitGame}};
