/*
 * Registers the heroes' part of the showcase with the core: one function for Lua, one for the
 * assets.
 */
#include "core/module.h"

namespace assets {
void DescribeHeroesOnShow();
}  // namespace assets
namespace script {
void ExposeHeroesOnShow(lua_State* lua);
}  // namespace script

extern const core::Module showcase_hero_module{.expose = {script::ExposeHeroesOnShow},
                                               .describe = {assets::DescribeHeroesOnShow}};
