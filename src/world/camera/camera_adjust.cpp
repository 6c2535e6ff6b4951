/*
 * Widens a camera's view when the screen is narrower than the design of the interface. OnCreate
 * notes the original view and listens for screen changes; AdjustCamera then computes from that
 * original each time, so repeated calls do not add up.
 */
#include "world/camera/camera_adjust.h"

#include <cmath>

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "engine/device/screen.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/root.h"

namespace Game::Common {
namespace {

float Ratio(int width, int height) {
  // A height of 0 or less, as bars can leave it, counts as 1, so this never divides by zero.
  return static_cast<float>(width) / static_cast<float>(std::max(height, 1));
}

/// Returns the shape of what the interface is designed for; 0 without one.
float DesignAspect() {
  const auto* const root = engine::UI::Root::current();
  return root ? Ratio(root->manualWidth, root->manualHeight) : 0;
}

}  // namespace

void CameraAdjust::OnCreate() {
  GameViewChanged.Hear<&CameraAdjust::AdjustCamera>(this);
  if (!m_Camera) m_Camera = object().Get<engine::Camera>();
  if (m_Camera) {
    // These must be read before the first AdjustCamera, which overwrites both sources.
    initFieldOfView_ = m_Camera->fieldOfView;
    initOrthographicSize_ = m_Camera->orthographicSize;
  }
  AdjustCamera();
}

float CameraAdjust::GetCameraFov(float aspect, float fov) {
  const float design = DesignAspect();
  if (design <= 0 || !(aspect > 0)) return fov;
  // Half the height of the view grows by design / aspect, which keeps its width. With 60 degrees,
  // a 16:9 design and a 4:3 camera, 0.577 becomes 0.770, or about 75 degrees.
  const float half = std::tan(fov * engine::kDegreesToRadians / 2) * design / aspect;
  return std::max(fov, 2 * std::atan(half) * engine::kRadiansToDegrees);
}

void CameraAdjust::AdjustCamera() {
  if (!m_Camera) return GameDebugLog::LogError("CameraAdjust camera is null. " + object().name);
  const int width = engine::Screen::width, height = engine::Screen::height;
  const float screen = Ratio(width, height), design = DesignAspect();
  if (design <= 0) return;
  // A screen of 1080 by 1920 is upright, but with a letterbox.y of 1200 its picture is 1080 by
  // 720, or 1.5, and gets adjusted.
  const float betweenBars = Ratio(width, height - static_cast<int>(engine::UI::Root::letterbox.y));
  const bool isNarrow = betweenBars > 1 && screen < design;
  if (m_Camera->orthographic) {
    // An orthographic size is linear, so the plain ratio does: 16:9 over 4:3 gives 1.33.
    scale_ = isNarrow ? design / screen : 1;
    m_Camera->orthographicSize = initOrthographicSize_ * scale_;
  } else {
    const float aspect = m_Camera->aspect > 0 ? m_Camera->aspect : screen;
    const float view = isNarrow ? GetCameraFov(aspect, initFieldOfView_) : initFieldOfView_;
    scale_ = initFieldOfView_ > 0 ? view / initFieldOfView_ : 1;
    m_Camera->fieldOfView = view;
  }
}

}  // namespace Game::Common
