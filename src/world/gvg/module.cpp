/*
 * Joins the guild war's Lua exposure and asset description in one module record.
 */
#include "core/module.h"

namespace assets {
void DescribeGuildWar();
}  // namespace assets
namespace script {
void ExposeGuildWar(lua_State* lua);
}  // namespace script

extern const core::Module world_gvg_module{.expose = {script::ExposeGuildWar}, .describe = {assets::DescribeGuildWar}};
