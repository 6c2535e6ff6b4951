/*
 * Registers the raid map's script bindings and asset descriptions with the program as a single
 * core module.
 */
#include "core/module.h"

namespace assets {
void DescribeGuildRaid();
}  // namespace assets
namespace script {
void ExposeGuildRaid(lua_State* lua);
}  // namespace script

extern const core::Module showcase_raid_module{.expose = {script::ExposeGuildRaid},
                                               .describe = {assets::DescribeGuildRaid}};
