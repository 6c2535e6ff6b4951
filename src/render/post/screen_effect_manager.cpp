/*
 * Starts screen effects on request and adds the effect's component to a camera that lacks it. A
 * wave goes to the camera passed in. Blur and turbulence go to the main camera, and a pointer to
 * their component is kept and looked up again once it is null.
 */
#include "render/post/screen_effect_manager.h"

#include "render/post/distortion_shock_wave.h"
#include "render/post/radial_blur.h"
#include "render/post/turbulence.h"

ScreenEffectManager& ScreenEffectManager::Instance() {
  static ScreenEffectManager instance;
  return instance;
}

engine::Camera* ScreenEffectManager::effectCamera() {
  if (!main_) main_ = engine::Camera::main();
  return main_.get();
}

void ScreenEffectManager::playWaveEffect(engine::Camera* cam) {
  if (cam) cam->object().GetOrAdd<DistortionShockWave>().playWave();
}
void ScreenEffectManager::playRadialBlur() {
  if (!radialBlur_ && effectCamera()) radialBlur_ = &effectCamera()->object().GetOrAdd<RadialBlur>();
  if (radialBlur_) radialBlur_->SetEnabled(true);
}
void ScreenEffectManager::playTurbulence(float time) {
  if (!turbulence_ && effectCamera()) turbulence_ = &effectCamera()->object().GetOrAdd<Turbulence>();
  if (turbulence_) turbulence_->play(time);
}
