#pragma once

#include "engine/graphics/camera.h"

namespace Game::Common {

/// Lets a camera see more on screens that are narrower than the interface's design, so that the designed width stays
/// visible. Upright screens are left alone, unless bars make a landscape picture of them.
class CameraAdjust final : public engine::Component {
 public:
  engine::Ptr<engine::Camera> m_Camera;  // none: that of the same object

  /// Computes the view anew; each change of the screen does it as well.
  void AdjustCamera();
  /// Notes the view that is widened from now on; the next AdjustCamera shows it.
  void InitFieldOfView(float initFieldOfView) {
    if (m_Camera) initFieldOfView_ = initFieldOfView;
  }
  static float GetCameraFov(float aspect, float fov);
  /// Returns how much wider the view was made last; 1 for not at all.
  float scale() const { return scale_; }

  void OnCreate() override;

  static void Fields(auto& self, auto&& field) { field("m_Camera", self.m_Camera); }

 private:
  float scale_ = 1;
  float initFieldOfView_ = 0, initOrthographicSize_ = 0;  // without the factor
};

}  // namespace Game::Common
