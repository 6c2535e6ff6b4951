#include "world/camera/camera_stage.h"

#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"

namespace Game::Common {

std::shared_ptr<const Config::ConfScene> CameraStage::FindScene() {
  const int id = sceneId();
  return id > 0 ? script::FindRow<Config::ConfScene>(id, false) : nullptr;
}

}  // namespace Game::Common
