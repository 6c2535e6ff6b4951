#include "world/camera/join_maps.h"

#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "world/camera/camera_stage.h"
#include "world/camera/tp_camera.h"
#include "world/camera/win_camera_controller.h"
#include "world/scene/map_life.h"
#include "world/scene/map_manager.h"

void Game::Common::JoinMaps() {
  CameraStage::sceneId = [] { return MapManager::HasInstance() ? MapManager::GetInstance().sceneId() : 0; };
  CameraStage::isFightScene = [] { return MapManager::HasInstance() && MapManager::GetInstance().IsFightScene(); };
  MapLife::detachCamera = [](int newSceneId) {
    if (!TPCamera::HasInstance()) return;
    TPCamera::GetInstance().LeaveMap(newSceneId != GlobalDefine::KAI_CHANGE_CINEMA_SCENE_ID);
  };
  MapLife::placeCamera = [](const std::string& state) {
    if (!TPCamera::HasInstance()) return GameDebugLog::Log("change camera state name failed");
    TPCamera::GetInstance().EnterMap(state);
  };
  MapLife::forgetVictory = [](bool all) { all ? WinCameraController::Clear() : WinCameraController::ClearLight(); };
}
