/*
 * Ties the fair's Lua exposure, its asset description and the types of its two configuration
 * sheets into one module constant.
 */
#include "core/module.h"
#include "minigames/fair_sheets.h"
#include "script/config/types_of.h"

namespace assets {
void DescribeFair();
}  // namespace assets
namespace script {
void ExposeFair(lua_State* lua);
}  // namespace script

extern const core::Module minigames_module{
    .expose = {script::ExposeFair},
    .describe = {assets::DescribeFair},
    .sheets = {Game::Config::TypesOf<Game::Config::ConfFairGame, Game::Config::FairLevel>}};
