#include "render/post/distortion_shock_wave.h"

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
}
void DistortionShockWave::OnDisable() {
  ImageEffect::OnDisable();
  material_ = nullptr;
}

void DistortionShockWave::OnRenderImage(Picture& picture) {
  if (passTime_ > _time || !CheckResources()) return SetEnabled(false);
  passTime_ += engine::Clock::delta();
  material_->Set("_TimeX", passTime_);
  material_->Set("_CenterPos", engine::Vector4{_posX, _posY, 0, 0});
  material_->Set("_Speed", _speed);
  _WaveParams.w = static_cast<float>(picture->width()) / static_cast<float>(picture->height());
  material_->Set("_WaveParams", _WaveParams);
  picture = Pass(picture, *material_, 0);
}
