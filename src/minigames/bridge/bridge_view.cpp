#include "engine/clock.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/ribbon.h"
#include "engine/scene/scene.h"
#include "entity/control/custom_manager.h"
#include "entity/control/joystick_input.h"
#include "minigames/bridge/build_bridge_controller.h"
#include "world/camera/camera_adjust.h"

/// How one looks at a bridge: the camera, and the grid.
namespace Game::Logic::BuildBridge {

void BuildBridgeController::ListenToFingers(bool listen) {
  const auto* const controls = Common::CustomManager::Find();
  if (!controls || !controls->joystickInput) return;
  Common::JoystickInput& fingers = *controls->joystickInput;
  const auto change = [listen](auto& event, auto handler) { listen ? event.Add(handler) : event.Remove(handler); };
  change(fingers.OnSwipeHandler, engine::Bind<&BuildBridgeController::OnSwipe>(this));
  change(fingers.OnPinchHandler, engine::Bind<&BuildBridgeController::OnPinch>(this));
}

bool BuildBridgeController::IsCameraFree() const {
  return camera && camera->enabled() && !isDrawing_ && !isRuning;
}

void BuildBridgeController::OnSwipe(engine::Vector2 delta) {
  if (IsCameraFree()) MoveCameraDelta(-delta.x * m_SwipeSpeed, -delta.y * m_SwipeSpeed);
}
void BuildBridgeController::OnPinch(float delta) {
  if (IsCameraFree()) SetCameraSize(camera->fieldOfView - m_PinchSpeed * delta);
}

void BuildBridgeController::MoveCameraDelta(float x, float y) {
  if (camera) MoveCameraTo(camera->transform().localPosition + Vector3{x, y, 0});
}
void BuildBridgeController::MoveCameraTo(Vector3 place) {
  const float high = 2 * camera->nearPlane * std::tan(camera->fieldOfView / 2 * engine::kDegreesToRadians);
  const float wide = high * static_cast<float>(engine::Screen::width) / static_cast<float>(engine::Screen::height);
  const auto keep = [](float value, float from, float size, float seen) {
    return value < from + seen ? from + seen : std::min(value, from + size - seen);
  };
  camera->transform().localPosition = {keep(place.x, m_MapRect.x, m_MapRect.width, wide),
                                       keep(place.y, m_MapRect.y, m_MapRect.height, high), place.z};
}
void BuildBridgeController::ResetCamera() {
  if (!camera) return;
  camera->transform().localPosition = camPos_;
  camera->transform().SetLocalEulerAngles(camAngle_);
}

float BuildBridgeController::CameraSize() const {
  return camera ? camera->fieldOfView : 0;
}
float BuildBridgeController::WidestView() const {
  const auto* const adjust = camera->object().Get<Common::CameraAdjust>();
  if (!adjust || adjust->scale() <= 1) return m_CameraMaxSize;
  const float aspect = static_cast<float>(engine::Screen::width) / static_cast<float>(engine::Screen::height);
  return Common::CameraAdjust::GetCameraFov(aspect, m_CameraMaxSize);
}
void BuildBridgeController::SetCameraSize(float view) {
  if (!camera) return;
  camera->fieldOfView = engine::Within(view, m_CameraMinSize, WidestView());
  curOffest_ = GetOffestBySize();
  OnSwipe({});  // it may have to keep to the map
}
int BuildBridgeController::GetOffestBySize() const {
  const float view = CameraSize(), range = m_CameraMaxSize - m_CameraOffestSize;
  if (view <= m_CameraOffestSize || !(range > 0)) return minOffest;
  const double share = engine::Clamp01((view - m_CameraOffestSize) / range), least = minOffest, most = maxOffeset;
  return static_cast<int>(std::nearbyint(least + (most - least) * share));
}

void BuildBridgeController::SetCameraFOV(float fov, bool isImmediate) {
  if (!isImmediate) {
    targetFOV_ = fov;
  } else if (camera) {
    targetFOV_ = kNoView;
    SetCameraSize(fov);
  }
}
void BuildBridgeController::OnLateUpdate() {
  isZooming_ = targetFOV_ != kNoView;
  if (!isZooming_ || !camera) return;
  const float goal = engine::Within(targetFOV_, m_CameraMinSize, WidestView());  // it could never be reached
  const float before = camera->fieldOfView;
  SetCameraSize(engine::Lerp(before, goal, engine::Clock::delta() * 1.5f));
  const float difference = std::abs(camera->fieldOfView - goal);
  if (difference > 1e-6f * goal && (camera->fieldOfView != before || engine::Clock::delta() == 0)) return;
  SetCameraSize(goal);  // the rest is too little for a step
  targetFOV_ = kNoView;
}

// --- The grid --------------------------------------------------------------------------------------------------------

void BuildBridgeController::GetGridWidth() {
  if (!camera) return;
  const float depth = std::abs(camera->transform().position().z);
  const auto* const adjust = camera->object().Get<Common::CameraAdjust>();
  const float scale = adjust ? std::max(adjust->scale(), 1.0f) : 1;
  const Cell low = Cell::Of(camera->ScreenToWorld({0, 0, depth}) * scale);
  const auto width = static_cast<float>(engine::Screen::width), height = static_cast<float>(engine::Screen::height);
  const Cell high = Cell::Of(camera->ScreenToWorld({width, height, depth}) * scale);
  minX = low.x - lineOffset;
  minY = low.y - lineOffset;
  maxX = high.x + lineOffset;
  maxY = high.y + lineOffset;
}

void BuildBridgeController::ShowGrid(bool state) {
  if (!gridLineParent) return;
  gridLineParent->SetActive(state);
  if (state && gridLineParent->transform().childCount() == 0) GenGridLine();
}

void BuildBridgeController::GenGridLine() {
  constexpr int kFarthest = 500;  // cells; scripts may have set anything
  const int step = std::max(lineSize, 1);
  const int left = std::max(minX, -kFarthest), right = std::min(maxX, kFarthest);
  const int low = std::max(minY, -kFarthest), high = std::min(maxY, kFarthest);
  const float up = transform().localPosition.y;
  const auto isBold = [this](int at) { return boldLineSize == 0 ? at == 0 : at % boldLineSize == 0; };
  for (int y = low; y <= high; y += step) GenOneLine(left, y, right, y, up, isBold(y));
  for (int x = left; x <= right; x += step) GenOneLine(x, low, x, high, up, isBold(x));
}

void BuildBridgeController::GenOneLine(int x1, int y1, int x2, int y2, float offset, bool isBold) {
  const Part& look = isBold ? gridBoldLinePerfab : gridLinePerfab;
  if (!look) return;
  SceneObject& object = engine::Scene::Clone(*look, gridLineParent.get());
  object.transform().localPosition = {};
  object.transform().localRotation = {};
  object.transform().localScale = engine::kOne;
  auto* const line = object.Get<engine::LineRenderer>();
  if (!line) return;
  const Vector3 up{0, offset, 0};
  line->points = {Cell{x1, y1}.place() + up, Cell{x2, y2}.place() + up};
  line->startWidth = line->endWidth = isBold ? boldWidth : lineWidth;
}

void BuildBridgeController::DeleteGridLineInEditor() {
  if (!gridLineParent) return;
  const engine::Transform& lines = gridLineParent->transform();
  while (lines.childCount() > 0) lines.child(lines.childCount() - 1).object().DestroyNow();
}

}  // namespace Game::Logic::BuildBridge
