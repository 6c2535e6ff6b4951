/*
 * Registers the camera components and their data types with the class registry, and one shake as
 * an operation.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "world/camera/main_scene_camera_move_offset.h"
#include "world/camera/tp_camera.h"
#include "world/camera/win_camera_controller.h"

namespace assets {

void DescribeCameras() {
  using namespace Game::Common;
  Classes::Add<TPCamera, TPCameraState, CameraLevelState, TPCameraListData>();
  Classes::Add<CameraAdjust, CameraShake, MainSceneCameraMoveOffset>();
  Classes::Add<WinCameraController, WinPos, PointData>();
  // PlayShake is overloaded; the cast picks the form without arguments, which uses the component's
  // own fields.
  engine::Operations::Add<static_cast<void (CameraShake::*)()>(&CameraShake::PlayShake)>();
}

}  // namespace assets
