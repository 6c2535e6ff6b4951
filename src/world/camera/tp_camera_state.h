#pragma once

#include <string>

#include "engine/math.h"
#include "engine/object.h"

namespace Game::Common {

/// How the player's camera stands, follows and may be moved. Angles are in degrees, pairs are (least, most) unless they
/// say otherwise.
struct CameraTuning {
  std::string Name;
  // Where the camera stands as seen from its target: so much of the target's forward and right axis.
  float forward = -1, right = 0.35f;
  float fieldOfView = 45;  // before it is widened for the screen
  float near = 0.3f, far = 1000;
  engine::Vector2 rectangleSize{11, 9};  // width and depth of a group that `distance` is right for
  float distance = 12;
  float distanceScale = 0.9f;  // how much of a group's other size changes the distance
  engine::Vector2 distanceRange{11, 14};
  float focusSpeed = 0.5f;         // of following, once a fight has begun
  float lerpTime = 2;              // seconds for a smooth change to this state; 0 or less: 2
  float zoomingSpeed = 3;          // most that the distance changes in a second; also how fast a battle is followed
  engine::Vector2 focusOffset{};   // from a group's middle, along x and z
  float battleFollowSpeed = 0.5f;  // this and the next are for who leads the heroes
  float runFollowSpeed = 5;
  float mouseX = 45, mouseY = 60;                           // yaw and pitch
  engine::Vector2 mouseXLimit{0, 360}, mouseYLimit{0, 90};  // for the player's drags
  bool enableCameraAdjust = false;                          // the player may drag and pinch
  bool lerpByQuaternion = false;                            // smooth changes turn the shortest way
  // What only scripts read.
  bool useBloomEffect = false;
  engine::Vector2 startZoomAngle{80, 45}, endZoomAngle{75, 13};
  float zoomAngleAateX = 1.55f, zoomAngleAateY = 0.25f;
  float startZoomDistance = 10, endZoomDistance = 6, zoomDistanceAate = 0.2f;
  float rotatableDistance = 5;

  static void Fields(auto& self, auto&& field) {
    field("Name", self.Name);
    field("forward", self.forward);
    field("right", self.right);
    field("fieldOfView", self.fieldOfView);
    field("near", self.near);
    field("far", self.far);
    field("rectangleSize", self.rectangleSize);
    field("distance", self.distance);
    field("distanceScale", self.distanceScale);
    field("distanceRange", self.distanceRange);
    field("focusSpeed", self.focusSpeed);
    field("lerpTime", self.lerpTime);
    field("zoomingSpeed", self.zoomingSpeed);
    field("focusOffset", self.focusOffset);
    field("battleFollowSpeed", self.battleFollowSpeed);
    field("runFollowSpeed", self.runFollowSpeed);
    field("mouseX", self.mouseX);
    field("mouseY", self.mouseY);
    field("mouseXLimit", self.mouseXLimit);
    field("mouseYLimit", self.mouseYLimit);
    field("enableCameraAdjust", self.enableCameraAdjust);
    field("lerpByQuaternion", self.lerpByQuaternion);
    field("useBloomEffect", self.useBloomEffect);
    field("startZoomAngle", self.startZoomAngle);
    field("endZoomAngle", self.endZoomAngle);
    field("zoomAngleAateX", self.zoomAngleAateX);
    field("zoomAngleAateY", self.zoomAngleAateY);
    field("startZoomDistance", self.startZoomDistance);
    field("endZoomDistance", self.endZoomDistance);
    field("zoomDistanceAate", self.zoomDistanceAate);
    field("rotatableDistance", self.rotatableDistance);
  }
};

/// A named state of the player's camera.
class TPCameraState final : public engine::Object, public CameraTuning {
 public:
  TPCameraState() = default;
  explicit TPCameraState(std::string name) { Name = std::move(name); }

  /// Entering the state moves the camera's target to that point of the world.
  bool useFixedFocusPosition = false;
  engine::Vector3 fixedFocusPosition;

  float minDistance() const { return distanceRange.x; }
  float maxDistance() const { return distanceRange.y; }

  static void Fields(auto& self, auto&& field) {
    CameraTuning::Fields(self, field);
    field("useFixedFocusPosition", self.useFixedFocusPosition);
    field("fixedFocusPosition", self.fixedFocusPosition);
  }
};

class TPCameraStateEx {
 public:
  /// Copies all but the fixed point.
  static void CopyState(TPCameraState& to, const TPCameraState& from) { static_cast<CameraTuning&>(to) = from; }
  /// Moves the direction, the range of distances and the follow speeds a part of the way, from 0 to 1.
  static void Slerp(TPCameraState& to, const TPCameraState& from, float time) {
    for (float CameraTuning::*const part : {&CameraTuning::forward, &CameraTuning::right,
                                            &CameraTuning::battleFollowSpeed, &CameraTuning::runFollowSpeed}) {
      to.*part = engine::Lerp(to.*part, from.*part, time);
    }
    to.distanceRange.x = engine::Lerp(to.distanceRange.x, from.distanceRange.x, time);
    to.distanceRange.y = engine::Lerp(to.distanceRange.y, from.distanceRange.y, time);
  }
};

}  // namespace Game::Common
