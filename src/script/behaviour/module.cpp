/*
 * Ties the Lua registration and the script descriptions into one module record.
 */
#include "core/module.h"

namespace assets {
void DescribeScripts();
}  // namespace assets
namespace script {
void ExposeBehaviours(lua_State* lua);
}  // namespace script

// Without extern, a const at namespace scope would be invisible to other translation units.
extern const core::Module script_behaviour_module{.expose = {script::ExposeBehaviours},
                                                  .describe = {assets::DescribeScripts}};
