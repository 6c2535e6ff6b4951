/*
 * Bundles the Lua and asset hooks of the openings; extern gives the const module external linkage.
 */
#include "core/module.h"

namespace assets {
void DescribeOpenings();
}  // namespace assets
namespace script {
void ExposeOpenings(lua_State* lua);
}  // namespace script

extern const core::Module fight_start_module{.expose = {script::ExposeOpenings},
                                             .describe = {assets::DescribeOpenings}};
