/*
 * Moves and zooms a perspective camera and keeps its position within m_MapRect. Swipes end in
 * MoveCameraTo, which applies the limits; pinches and zooms end in SetCameraSize, which also
 * refreshes the finger offset. A gradual zoom only stores its target in SetCameraFOV, and Zoom
 * then has to be called each frame to approach it.
 */
#include "minigames/bridge/bridge_view.h"

#include "engine/clock.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/scene/scene_object.h"
#include "world/camera/camera_adjust.h"

namespace Game::Logic::BuildBridge {

void BridgeView::OnSwipe(engine::Vector2 delta) {
  if (IsCameraFree()) MoveCameraDelta(-delta.x * m_SwipeSpeed, -delta.y * m_SwipeSpeed);
}
void BridgeView::OnPinch(float delta) {
  if (IsCameraFree()) SetCameraSize(camera->fieldOfView - m_PinchSpeed * delta);
}

void BridgeView::MoveCameraDelta(float x, float y) {
  if (camera) MoveCameraTo(camera->transform().localPosition + engine::Vector3{x, y, 0});
}
void BridgeView::MoveCameraTo(engine::Vector3 place) {
  // The full height of the near plane serves as the margin, and its width follows from the aspect.
  // The camera must not be null here; callers check it.
  const float high = 2 * camera->nearPlane * std::tan(camera->fieldOfView / 2 * engine::kDegreesToRadians);
  const float wide = high * static_cast<float>(engine::Screen::width) / static_cast<float>(engine::Screen::height);
  const auto keep = [](float value, float from, float size, float seen) {
    // With a map from -10, 20 wide, and a margin of 1, values stay within -9 to 9. When the map is
    // narrower than two margins, the lower limit wins.
    return value < from + seen ? from + seen : std::min(value, from + size - seen);
  };
  camera->transform().localPosition = {keep(place.x, m_MapRect.x, m_MapRect.width, wide),
                                       keep(place.y, m_MapRect.y, m_MapRect.height, high), place.z};
}
void BridgeView::KeepCamera() {
  if (!camera) return;
  camPos_ = camera->transform().localPosition;
  camAngle_ = camera->transform().localEulerAngles();
}
void BridgeView::ResetCamera() {
  if (!camera) return;
  camera->transform().localPosition = camPos_;
  camera->transform().SetLocalEulerAngles(camAngle_);
}

float BridgeView::CameraSize() const {
  return camera ? camera->fieldOfView : 0;
}
float BridgeView::WidestView() const {
  const auto* const adjust = camera->object().Get<Common::CameraAdjust>();
  if (!adjust || adjust->scale() <= 1) return m_CameraMaxSize;
  const float aspect = static_cast<float>(engine::Screen::width) / static_cast<float>(engine::Screen::height);
  return Common::CameraAdjust::GetCameraFov(aspect, m_CameraMaxSize);
}
void BridgeView::SetCameraSize(float view) {
  if (!camera) return;
  camera->fieldOfView = engine::Within(view, m_CameraMinSize, WidestView());
  curOffest_ = GetOffestBySize();
  // An empty swipe moves nothing but runs the limits again, though only while IsCameraFree allows
  // it.
  OnSwipe({});  // it may have to keep to the map
}
int BridgeView::GetOffestBySize() const {
  const float view = CameraSize(), range = m_CameraMaxSize - m_CameraOffestSize;
  if (view <= m_CameraOffestSize || !(range > 0)) return minOffest;
  const double share = engine::Clamp01((view - m_CameraOffestSize) / range), least = minOffest, most = maxOffeset;
  // With the defaults, a view of 50 is halfway from 40 to 60: 1 + 3 * 0.5 = 2.5, which rounds to
  // the even 2 in the usual rounding mode.
  return static_cast<int>(std::nearbyint(least + (most - least) * share));
}

void BridgeView::SetCameraFOV(float fov, bool isImmediate) {
  if (!isImmediate) {
    targetFOV_ = fov;
  } else if (camera) {
    targetFOV_ = kNoView;
    SetCameraSize(fov);
  }
}
void BridgeView::Zoom() {
  // Set before the step, so it stays true for the frame that reaches the goal and falls in the
  // next call.
  isZooming_ = targetFOV_ != kNoView;
  if (!isZooming_ || !camera) return;
  const float goal = engine::Within(targetFOV_, m_CameraMinSize, WidestView());  // it could never be reached
  const float before = camera->fieldOfView;
  SetCameraSize(engine::Lerp(before, goal, engine::Clock::delta() * 1.5f));
  const float difference = std::abs(camera->fieldOfView - goal);
  // Goes on only while the view still changes or time stands still; a step lost to rounding would
  // otherwise repeat forever.
  if (difference > 1e-6f * goal && (camera->fieldOfView != before || engine::Clock::delta() == 0)) return;
  SetCameraSize(goal);  // the rest is too little for a step
  targetFOV_ = kNoView;
}

}  // namespace Game::Logic::BuildBridge
