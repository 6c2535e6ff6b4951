/*
 * Bundles this folder's script bindings and asset descriptions into one module record.
 */
#include "core/module.h"

namespace assets {
void DescribePost();
}  // namespace assets
namespace script {
void ExposePost(lua_State* lua);
}  // namespace script

extern const core::Module render_post_module{.expose = {script::ExposePost}, .describe = {assets::DescribePost}};
