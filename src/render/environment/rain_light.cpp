/*
 * Mixes the light of a Thunder between its dry state and that of full rain. Until Start has stored
 * the dry state, Dim just notes its ratio and Shine refuses. Later Shine replaces the dry colour
 * and intensity and repeats the last Dim. Both reach the light through Thunder::Rest, so a flash
 * under way is not overwritten.
 */
#include "render/environment/rain_light.h"

#include "engine/graphics/camera.h"
#include "render/environment/lightmap_control.h"
#include "render/shadow/shadow_render.h"

void RainLight::Start(LightmapControl* lightmaps) {
  lightmaps_ = lightmaps;
  if (!thunder || !thunder->lit) return;
  const engine::Light& light = *thunder->lit;
  dry_ = {light.color, light.intensity, light.shadowStrength, light.intensity};
  thunder->SetEnabled(false);  // until it rains
}

bool RainLight::CanChange() const {
  return !lightmaps_ || lightmaps_->usingSet() == 1;
}

void RainLight::ShadeFor(const engine::Camera* camera) {
  shadows_ = camera ? camera->object().Get<ShadowRender>() : nullptr;
  if (!shadows_ || !thunder || !thunder->lit) return;
  shadows_->_lightDirection = thunder->lit->transform().eulerAngles();
  shadows_->_shadowAlpha = thunder->lit->shadowStrength;
}

void RainLight::Dim(float ratio) {
  dimmed_ = engine::Clamp01(ratio);
  if (!thunder || !thunder->lit || !dry_) return;
  // Keeps rain as dark as the hour: if the light started at 2 and is now 0.5, day is 0.25 and a
  // rain intensity of 1 becomes 0.25. A start of 0 would divide by zero, hence the 1.
  const float day = dry_->startIntensity > 0 ? dry_->intensity / dry_->startIntensity : 1;  // less at night
  if (CanChange()) {
    thunder->Rest(Lerp(dry_->color, color, dimmed_), engine::Lerp(dry_->intensity, intensity * day, dimmed_));
  }
  thunder->lit->shadowStrength = engine::Lerp(dry_->shadowStrength, shadowStrength, dimmed_);
  if (shadows_) shadows_->_shadowAlpha = thunder->lit->shadowStrength;
}

bool RainLight::Shine(const engine::Light& light, engine::Color dryColor, float dryIntensity) {
  if (!dry_ || !thunder || thunder->lit.get() != &light) return false;
  dry_->color = dryColor;
  dry_->intensity = dryIntensity;
  Dim(dimmed_);
  return true;
}
