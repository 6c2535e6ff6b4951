/*
 * Registers the head information with the core: one function exposes it to Lua, another describes
 * its assets.
 */
#include "core/module.h"

namespace assets {
void DescribeHeadInfo();
}  // namespace assets
namespace script {
void ExposeHeadInfo(lua_State* lua);
}  // namespace script

extern const core::Module fight_headinfo_module{.expose = {script::ExposeHeadInfo},
                                                .describe = {assets::DescribeHeadInfo}};
