/*
 * Collects this directory's script and asset registrations in one module record.
 */
#include "core/module.h"

namespace assets {
void DescribeControllers();
}  // namespace assets
namespace script {
void ExposeControllers(lua_State* lua);
}  // namespace script

// A const object at namespace scope is private to its source file unless it is declared extern.
extern const core::Module entity_control_module{.expose = {script::ExposeControllers},
                                                .describe = {assets::DescribeControllers}};
