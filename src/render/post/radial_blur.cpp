/*
 * Plays a short blur whose strength rises and falls with the time passed. Enabling starts it from
 * zero, each rendered picture moves it on, and it disables itself once _playTime is exceeded.
 */
#include "render/post/radial_blur.h"

void RadialBlur::OnEnable() {
  ImageEffect::OnEnable();
  play();
}
void RadialBlur::play() {
  passTime_ = 0;
  isPlay_ = true;
  SetEnabled(true);
}
void RadialBlur::stop() {
  passTime_ = 0;
  isPlay_ = false;
  SetEnabled(false);
}

/// Rises for most of the time, then falls.
void RadialBlur::Advance(float seconds) {
  if (passTime_ > _playTime) return stop();
  // With 0.8 s the peak is at 0.56 s; radio_ is 0.5 at 0.28 s and again at 0.68 s. The small
  // addend avoids dividing by zero when _playTime is 0.
  const float turn = 0.7f * _playTime + 1e-5f;
  radio_ = passTime_ < turn ? passTime_ / turn : 1 - (passTime_ - turn) / (_playTime - turn);
  passTime_ += seconds;
}

void RadialBlur::OnRenderImage(Picture& picture) {
  // Comes before the checks, so the time runs out even when nothing is drawn.
  Advance(engine::Clock::delta());
  if (_strength <= 0 || !CheckResources()) return;
  material_->Set("_Center", engine::Vector4{_center.x, _center.y, 0, 0});
  material_->Set("_Params", engine::Vector4{_strength * 0.1f * radio_, 0, _sharpness * 0.01f, _darkness * 0.02f});
  if (_maskTex) material_->Set("_MaskTex", _maskTex.get());
  const std::size_t pass = _maskTex ? (_enableVignette ? 2 : 3) : _enableVignette ? 1 : 0;
  picture = Pass(picture, *material_, pass);
}
