/*
 * Drives the HuxLight on the same object along two curves over the seconds since Begin, until the
 * duration has passed or the component is disabled.
 */
#include "render/lighting/hux_light_tween.h"

#include "engine/clock.h"

void HuxLightTween::Begin() {
  start_ = engine::Clock::time();
  started_ = true;
}

void HuxLightTween::OnEnable() {
  light_ = object().Get<HuxLight>();
  Begin();
}

void HuxLightTween::OnUpdate() {
  if (!started_ || !light_) return;
  const float passed = engine::Clock::time() - start_;
  const bool on = engine::Evaluate(activeCurve, passed) >= 0;
  light_->SetEnabled(on);
  if (on) {
    const float share = engine::Clamp01(engine::Evaluate(animCurve, passed));
    light_->color = Lerp(fromColor, toColor, share);
    light_->pointLightRange = engine::Lerp(fromRange, toRange, share);
  }
  // Checked last, so the frame that passes the end still writes its values.
  if (passed >= duration) End();
}
