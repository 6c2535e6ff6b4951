/*
 * Runs a timed ring over the camera's picture, or passes the request on to the main camera. An
 * instance without a camera beside it notes this in OnEnable, and its next OnLateUpdate copies its
 * settings to the main camera's instance and starts that one. OnRenderImage advances the time and
 * disables the effect when the time is over.
 */
#include "render/post/distortion_shock_wave.h"

#include "render/quality/graphic_quality.h"

void DistortionShockWave::playWave() {
  passTime_ = 0;
  SetEnabled(true);
}
bool DistortionShockWave::CheckResources() {
  return CheckSupport() && CheckShaderAndCreateMaterial("Hidden/DistortionShockWave", material_);
}
void DistortionShockWave::OnEnable() {
  ImageEffect::OnEnable();
  passTime_ = 0;
  isElsewhere_ = !camera();
}
void DistortionShockWave::OnLateUpdate() {  // whoever shows the effect has placed it by now
  // The flag is cleared even if there is no active main camera, so a wave is tried once per
  // enabling.
  engine::Camera* const eye = std::exchange(isElsewhere_, false) ? GraphicQuality::mainCamera() : nullptr;
  if (eye && eye->activeAndEnabled()) BeginOn(*eye);
}
void DistortionShockWave::BeginOn(engine::Camera& eye) const {
  auto& wave = eye.object().GetOrAdd<DistortionShockWave>();
  const engine::Vector3 center = eye.WorldToViewport(transform().position());
  wave._posX = center.x;
  wave._posY = center.y;
  wave._speed = _speed;
  wave._time = _time;
  wave._WaveParams = _WaveParams;
  wave.playWave();
  wave.isOfEffect_ = true;
}
void DistortionShockWave::OnDisable() {
  ImageEffect::OnDisable();
  material_ = nullptr;
  // Clearing the flag first keeps a nested OnDisable from doing this again.
  if (std::exchange(isOfEffect_, false)) SetEnabled(false);
}

void DistortionShockWave::OnRenderImage(Picture& picture) {
  // Tested before the time advances: with `_time` 3, a frame at 2.99 is still drawn, and the next
  // one ends it.
  if (passTime_ > _time || !CheckResources()) return SetEnabled(false);
  passTime_ += engine::Clock::delta();
  material_->Set("_TimeX", passTime_);
  material_->Set("_CenterPos", engine::Vector4{_posX, _posY, 0, 0});
  material_->Set("_Speed", _speed);
  // Overwrites the fourth value with width over height, about 1.78 for 1920 by 1080.
  _WaveParams.w = static_cast<float>(picture->width()) / static_cast<float>(picture->height());
  material_->Set("_WaveParams", _WaveParams);
  picture = Pass(picture, *material_, 0);
}
