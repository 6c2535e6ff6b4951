/*
 * Multiplies flashes into the picture by a brightness that Advance computes anew for each rendered
 * frame. A flash is a rising half and a falling half, and add_ tells which one runs.
 */
#include "render/post/flashscale.h"

bool Flashscale::CheckResources() {
  if (!shaderRamp) shaderRamp = engine::Shader::Find("Hidden/Flashscale Effect");
  return CheckSupport() && CheckShaderAndCreateMaterial(shaderRamp.get(), material_);
}

void Flashscale::OnEnable() {
  ImageEffect::OnEnable();
  reset();
}
void Flashscale::play() {
  reset();
  SetEnabled(true);
}
void Flashscale::reset() {
  curTime_ = 0;
  curBrightness_ = 1;
  passTime_ = 0;
  add_ = true;
}
void Flashscale::OnFinish() {
  reset();
  if (isCloseFinish) SetEnabled(false);
}

void Flashscale::Advance(float seconds) {
  if (!isPingDong) {
    curBrightness_ = brightness;
    return;
  }
  const float half = oneLifeTime / 2;
  curBrightness_ = 1;
  // With a brightness of 1 and a flash of 0.2 s, half is 0.1, so 0.05 s into either half gives
  // 1.5.
  if (half > 0 && passTime_ <= half) curBrightness_ += brightness * (add_ ? passTime_ : half - passTime_) / half;
  passTime_ += seconds;
  if (passTime_ <= half) return;
  passTime_ = 0;
  add_ = !add_;
  // A flash counts when its falling half ends. With `times` at 0 this is not met, and it goes on
  // flashing.
  if (add_ && ++curTime_ == times) OnFinish();
}

void Flashscale::OnRenderImage(Picture& picture) {
  if (!CheckResources()) return;
  Advance(engine::Clock::delta());
  material_->Set("_Brightness", curBrightness_);
  picture = AllPasses(picture, *material_);
}
