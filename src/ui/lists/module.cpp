/*
 * Gathers the lists' script bindings and asset descriptions in one module record.
 */
#include "core/module.h"

namespace assets {
void DescribeItemLists();
}  // namespace assets
namespace script {
void ExposeItemLists(lua_State* lua);
}  // namespace script

// Without `extern` a const object at namespace scope would have internal linkage.
extern const core::Module ui_lists_module{.expose = {script::ExposeItemLists}, .describe = {assets::DescribeItemLists}};
