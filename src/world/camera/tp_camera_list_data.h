#pragma once

#include <string>
#include <vector>

#include "world/camera/tp_camera_state.h"

namespace Game::Common {

/// Puts a state into a chain that scripts walk along.
class CameraLevelState final : public engine::Object {
 public:
  std::string cameraStateName;  // whose entry this is
  std::string previousStateName, nextStateName;
  bool isSmooth = false;
  float smoothTime = 0;  // seconds
  /// The state's angles are added to those of the target.
  bool relativeAngle = false;

  static void Fields(auto& self, auto&& field) {
    field("cameraStateName", self.cameraStateName);
    field("previousStateName", self.previousStateName);
    field("nextStateName", self.nextStateName);
    field("isSmooth", self.isSmooth);
    field("smoothTime", self.smoothTime);
    field("relativeAngle", self.relativeAngle);
  }
};

/// The asset with all states of the player's camera. A new one has the usual state and one entry.
class TPCameraListData final : public engine::Object {
 public:
  TPCameraListData() {
    sceneDefault_.cameraStateName = "SceneDefault";
    tpCameraStates = {&default_};
    cameraLevelStateList = {&sceneDefault_};
  }

  std::vector<engine::Ptr<TPCameraState>> tpCameraStates;
  std::vector<engine::Ptr<CameraLevelState>> cameraLevelStateList;

  static void Fields(auto& self, auto&& field) {
    field("tpCameraStates", self.tpCameraStates);
    field("cameraLevelStateList", self.cameraLevelStateList);
  }

 private:
  TPCameraState default_{"Default"};
  CameraLevelState sceneDefault_;
};

}  // namespace Game::Common
