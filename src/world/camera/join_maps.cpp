#include "world/camera/join_maps.h"

#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "world/camera/tp_camera.h"
#include "world/camera/win_camera_controller.h"
#include "world/scene/map_life.h"

void Game::Common::JoinMaps() {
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
