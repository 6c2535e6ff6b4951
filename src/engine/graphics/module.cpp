#include "core/module.h"

namespace assets {
void DescribeGraphics();
}  // namespace assets
namespace script {
void ExposeGraphics(lua_State* lua);
}  // namespace script

extern const core::Module engine_graphics_module{.expose = {script::ExposeGraphics},
                                                 .describe = {assets::DescribeGraphics}};
