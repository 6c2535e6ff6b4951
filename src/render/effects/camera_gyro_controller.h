#pragma once

#include "engine/animation/animator.h"

/// Tilts an animated camera with the device: the state "main" of its animator blends by "x" and "y", from -1 to 1.
class CameraGyroController final : public engine::Component {
 public:
  float horiRotateRateScale = 1;
  engine::Ptr<engine::Animator> animToControl;

  void CameraRotateControl();
  /// Shows the tilt at once.
  void ForceUpdateAnimator();

  void OnStart() override;
  void OnLateUpdate() override {
    CameraRotateControl();
    ForceUpdateAnimator();
  }

  static void Fields(auto& self, auto&& field) {
    field("horiRotateRateScale", self.horiRotateRateScale);
    field("animToControl", self.animToControl);
  }

 private:
  bool supportsGyroscope_ = false;
  float hRad_ = 0;  // how far it was turned sideways
};
