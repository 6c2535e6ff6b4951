/*
 * Defines the module record that hands the core the crowd runner's Lua binder and its asset
 * description.
 */
#include "core/module.h"

namespace assets {
void DescribeCrowdRunner();
}  // namespace assets
namespace script {
void ExposeCrowdRunner(lua_State* lua);
}  // namespace script

extern const core::Module minigames_crowd_module{.expose = {script::ExposeCrowdRunner},
                                                 .describe = {assets::DescribeCrowdRunner}};
