#include "core/module.h"

#include "common/state/manager_steps.h"
#include "resources/downloads/auto_load_manager.h"

namespace assets {
void DescribeResources();
}  // namespace assets
namespace script {
void ExposeResources(lua_State* lua);
void ExposeDownloads(lua_State* lua);
void ExposeAssetManager(lua_State* lua);
void ExposePreload(lua_State* lua);
}  // namespace script

extern const core::Module resources_module{
    .expose = {script::ExposeResources, script::ExposeDownloads, script::ExposeAssetManager, script::ExposePreload},
    .describe = {assets::DescribeResources},
    .tick = Game::Common::Tick<Game::Common::AutoLoadManager>};
