/*
 * Turns the gyroscope's readings into the animator's "x" and "y", then poses the animator from
 * them without letting time pass. Sideways turning is summed up over frames, while the other tilt
 * is taken afresh from gravity.
 */
#include "render/effects/camera_gyro_controller.h"

#include "engine/clock.h"
#include "engine/device/gyroscope.h"

using engine::Gyroscope;

void CameraGyroController::OnStart() {
  supportsGyroscope_ = Gyroscope::supported;
  if (supportsGyroscope_) Gyroscope::enabled = true;
  CameraRotateControl();
  ForceUpdateAnimator();
}

void CameraGyroController::CameraRotateControl() {
  if (!supportsGyroscope_ || !animToControl) return;
  const float turned = engine::Clock::delta() * horiRotateRateScale * Gyroscope::rotationRate.y;
  // The sum itself is clamped, so turning back from the limit shows at once.
  hRad_ = std::clamp(hRad_ + turned, -1.0f, 1.0f);
  animToControl->Set("x", -hRad_);
  const float angle = Angle(Gyroscope::gravity, -engine::kForward);
  // 90 degrees gives 0, 135 gives 0.5 and 180 gives 1.
  animToControl->Set("y", std::clamp((angle - 90) / 90, -1.0f, 1.0f));
}

void CameraGyroController::ForceUpdateAnimator() {
  if (!animToControl) return;
  animToControl->Play("main", 0, 0);
  animToControl->Evaluate(0);
}
