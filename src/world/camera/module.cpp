/*
 * Gathers the cameras' script bindings and class descriptions into the module record that the core
 * type defines.
 */
#include "core/module.h"

namespace assets {
void DescribeCameras();
}  // namespace assets
namespace script {
void ExposePlayerCamera(lua_State* lua);
}  // namespace script

extern const core::Module world_camera_module{.expose = {script::ExposePlayerCamera},
                                              .describe = {assets::DescribeCameras}};
