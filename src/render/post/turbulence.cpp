/*
 * Distorts the picture for a limited time and then disables itself: play sets the clock, each
 * rendered picture takes the frame time off it, and stop follows when it has run out or
 * CheckResources fails.
 */
#include "render/post/turbulence.h"

#include <algorithm>

bool Turbulence::CheckResources() {
  return CheckShaderAndCreateMaterial("Hidden/Kestrim/PostProcess/Turbulence", material_);
}
void Turbulence::OnEnable() {
  ImageEffect::OnEnable();
  _totalTime = std::max(_totalTime, 0.01f);
  leftTime_ = _totalTime;
}
void Turbulence::play(float time) {
  // The lower limit keeps OnRenderImage from dividing by zero.
  _totalTime = leftTime_ = std::max(time, 0.01f);
  SetEnabled(true);
}
void Turbulence::stop() {
  leftTime_ = 0;
  SetEnabled(false);
}

void Turbulence::OnRenderImage(Picture& picture) {
  leftTime_ -= engine::Clock::delta();
  if (leftTime_ <= 0 || !CheckResources()) return stop();
  // With 1.5 of 2 seconds left this is 0.25; at speed 2 the scale is then halfway from 0.2 to 5,
  // which is 2.6.
  const float passed = (_totalTime - leftTime_) / _totalTime;
  if (_effectType == EffectType::Scale) {
    material_->Set("_BumpAmt", _bumpAmt);
    material_->Set("_ScaleAmt", 1 / (engine::Lerp(_scaleFrom, _scaleTo, _speed * passed) + 0.0001f));
  } else {
    material_->Set("_BumpAmt", _bumpAmt * (1 - passed));
  }
  material_->Set("_BumpMap", _bumpMap.get());
  picture = Pass(picture, *material_, 0);
}
