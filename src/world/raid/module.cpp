/*
 * Declares the raid's two registration functions and hands them over as one module.
 */
#include "core/module.h"

namespace assets {
void DescribeRaids();
}  // namespace assets
namespace script {
void ExposeRaids(lua_State* lua);
}  // namespace script

extern const core::Module world_raid_module{.expose = {script::ExposeRaids}, .describe = {assets::DescribeRaids}};
