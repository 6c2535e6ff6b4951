/*
 * Bundles the functions that expose rendering to Lua and describe it to the assets.
 */
#include "core/module.h"

namespace assets {
void DescribeRendering();
}  // namespace assets
namespace script {
void ExposeRendering(lua_State* lua);
}  // namespace script

extern const core::Module render_module{.expose = {script::ExposeRendering}, .describe = {assets::DescribeRendering}};
