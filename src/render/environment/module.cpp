/*
 * Bundles a function that takes a Lua state and one that describes assets into one module
 * constant; extern gives this const object external linkage.
 */
#include "core/module.h"

namespace assets {
void DescribeEnvironment();
}  // namespace assets
namespace script {
void ExposeEnvironment(lua_State* lua);
}  // namespace script

extern const core::Module render_environment_module{.expose = {script::ExposeEnvironment},
                                                    .describe = {assets::DescribeEnvironment}};
