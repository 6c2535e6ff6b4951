/*
 * Sends colour, intensity and direction of an engine light to shader properties, global ones or
 * those of a single material. Controls enter a static list on start and leave it on destruction,
 * so that updateLights can refresh them together.
 */
#include "render/lighting/light_control.h"

void LightControl::AddLightContrl(LightControl& control) {
  if (std::ranges::find(all_, engine::Ptr(&control)) == all_.end()) all_.emplace_back(&control);
}
void LightControl::RemoveLightContrl(LightControl& control) {
  std::erase(all_, engine::Ptr(&control));
}
void LightControl::updateLights() {
  for (const engine::Ptr<LightControl>& control : all_) {
    if (control) control->updateLightData();
  }
}

void LightControl::OnStart() {
  AddLightContrl(*this);
  updateLightData();
}

void LightControl::updateLightData() {
  if (!_light) {
    _light = object().Get<engine::Light>();
    // The light is switched off as an engine light, but its values are still read below.
    if (_light) _light->SetEnabled(false);
  }
  Give(engine::Shader::globals);
}

void LightControl::Give(engine::Properties& to) const {
  if (!_light) return;
  // Turned round, so that the shaders get the direction against the light's forward axis.
  const engine::Vector3 direction = (-_light->transform().forward()).Normalized();
  to.Set("_SunLightColor", _light->color);
  to.Set("_SunLightIntensity", _light->intensity);
  to.Set("_SunLightDir", engine::Vector4{direction.x, direction.y, direction.z, 0});
}
