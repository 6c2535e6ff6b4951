/*
 * Lists what this folder gives the program: the maps for Lua, the special scenes, and the
 * anniversary camera's creation at the start.
 */
#include "core/module.h"

#include "common/state/manager_steps.h"
#include "world/scene/scene_cameras.h"

namespace assets {
void DescribeSpecialScenes();
}  // namespace assets
namespace script {
void ExposeMaps(lua_State* lua);
}  // namespace script

// Without `extern` a const at namespace scope would be visible in this file only.
extern const core::Module world_scene_module{.expose = {script::ExposeMaps},
                                             .describe = {assets::DescribeSpecialScenes},
                                             .start = Game::Common::Create<Game::Common::AnniversaryAvatarSceneCamera>};
