#pragma once

#include "engine/math.h"
#include "engine/object.h"
#include "engine/rect.h"

namespace engine {
class Camera;
}

namespace Game::Logic::BuildBridge {

/// The camera over a level: it moves and zooms within the map. The more it shows, the farther above the finger is the
/// end that one draws.
class BridgeView {
 public:
  engine::Ptr<engine::Camera> camera;
  float m_SwipeSpeed = 0.03f, m_PinchSpeed = 0.06f;                           // units and degrees for each pixel
  float m_CameraMinSize = 20, m_CameraOffestSize = 40, m_CameraMaxSize = 60;  // fields of view, degrees
  engine::Rect m_MapRect;                                                     // what it may show, in its parent's space
  int minOffest = 1, maxOffeset = 4;  // cells above the finger, up to the second of these views and at the third

  float CameraSize() const;
  void SetCameraSize(float view);
  /// Zooms at once, or frame by frame.
  void SetCameraFOV(float fov, bool isImmediate);
  bool isCanAutomaticMoveCamera() const { return isZooming_; }
  void MoveCameraDelta(float x, float y);
  void ResetCamera();
  int GetOffestBySize() const;
  int curOffest() const { return curOffest_; }
  void OnSwipe(engine::Vector2 delta);
  void OnPinch(float delta);

  static void Fields(auto& self, auto&& field) {
    field("camera", self.camera);
    field("m_SwipeSpeed", self.m_SwipeSpeed);
    field("m_PinchSpeed", self.m_PinchSpeed);
    field("m_CameraMinSize", self.m_CameraMinSize);
    field("m_CameraOffestSize", self.m_CameraOffestSize);
    field("m_CameraMaxSize", self.m_CameraMaxSize);
    field("m_MapRect", self.m_MapRect);
    field("minOffest", self.minOffest);
    field("maxOffeset", self.maxOffeset);
  }

 protected:
  ~BridgeView() = default;

  /// Whether fingers may move it.
  virtual bool IsCameraFree() const = 0;
  /// Remembers where it stands, for ResetCamera.
  void KeepCamera();
  /// Goes on with a zoom, once a frame.
  void Zoom();

 private:
  static constexpr float kNoView = -1;

  void MoveCameraTo(engine::Vector3 place);
  float WidestView() const;  // narrow windows need more degrees for the same width

  engine::Vector3 camPos_, camAngle_;
  float targetFOV_ = kNoView;
  bool isZooming_ = false;
  int curOffest_ = 1;
};

}  // namespace Game::Logic::BuildBridge
