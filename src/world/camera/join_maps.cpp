/*
 * Fills the hooks of MapLife with functions that reach the cameras.
 */
#include "world/camera/join_maps.h"

#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "world/camera/tp_camera.h"
#include "world/camera/win_camera_controller.h"
#include "world/scene/map_life.h"

void Game::Common::JoinMaps() {
  MapLife::detachCamera = [](int newSceneId) {
    // Looked up at each call, since the camera may not exist; leaving then does nothing, while
    // entering logs it.
    auto* const camera = TPCamera::Find();
    // The flag is false just for the one scene named here.
    if (camera) camera->LeaveMap(newSceneId != GlobalDefine::KAI_CHANGE_CINEMA_SCENE_ID);
  };
  MapLife::placeCamera = [](const std::string& state) {
    auto* const camera = TPCamera::Find();
    camera ? camera->EnterMap(state) : GameDebugLog::Log("change camera state name failed");
  };
  MapLife::forgetVictory = [](bool all) { all ? WinCameraController::Clear() : WinCameraController::ClearLight(); };
}
