#include "ui/effects/camera_adjustors.h"

#include "common/events/notices.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/scene/scene_object.h"

namespace {

float ScreenAspect() {
  return static_cast<float>(engine::Screen::width) / static_cast<float>(std::max(engine::Screen::height, 1));
}

}  // namespace

void UISceneCameraAdjustor::OnCreate() {
  using namespace Game::Common;
  GameViewChanged.Hear<&UISceneCameraAdjustor::SetCameraSize>(this);
}
void UISceneCameraAdjustor::SetCameraSize() {
  constexpr float kUsual = 0.51f;
  auto* const camera = object().Get<engine::Camera>();
  if (!camera) return;
  const float aspect = ScreenAspect(), widest = standard_width1 / standard_height1;
  camera->orthographicSize = aspect < standard_width / standard_height ? size : kUsual;
  if (aspect > widest) camera->orthographicSize = widest * kUsual / aspect;
}

void UICameraPersAdjustor::SetCameraSize() {
  if (auto* const camera = object().Get<engine::Camera>()) {
    camera->fieldOfView = ScreenAspect() < standard_width / standard_height ? fitToWidth : fitToHeight;
  }
}
