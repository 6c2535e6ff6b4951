/*
 * Turns the phases and strengths of Shower into what rain shows: global shader values, the
 * terrain's material, overcast air, particles and a dimmed light. Shower calls Switch when rain
 * starts or stops, Enter once on the way into a phase, and Fade while it comes or goes.
 */
#include "render/environment/rain.h"

#include "engine/graphics/render_settings.h"

using engine::Shader;

void Rain::Switch(bool on) {
  Shader::globals.Enable("USE_RAIN", on);
  // Play empties the strength before it switches off, so this also takes the grey out of the air.
  WashOut(strengthData().y);
  if (on) {
    // Snow does the same to rain, so the last one switched on wins.
    Shader::globals.Enable("USE_SNOW", false);
    Shader::globals.Set("_rainSkyCubeMap", skyCubeMap.get());
    Shader::globals.Set("_RainSpecular", specular);
    Shader::globals.Set("_RainWaterColor", color);
    return;
  }
  FlowOver(false);
  SetDrops(0);
  PlayParticles(false);
  if (light.thunder) light.thunder->SetEnabled(false);
  light.Dim(0);
}

void Rain::Enter(Status status) {
  PlayParticles(status == Status::Doing);
  if (status == Status::Begin) {
    FlowOver(true);
    SetWater(0);
  } else if (status == Status::Doing) {
    // Show skips Fade in this phase, so the full values have to be set here.
    SetDrops(strength);
    light.Dim(1);
    if (light.thunder) light.thunder->SetEnabled(true);
    SetWater(1);
  }
}

void Rain::Fade(Status, float ratio) {
  const auto [onGround, onAll] = strengthData();
  Shader::globals.Set("_RainStrength", engine::Vector4{onGround, onAll, 0, 0});
  WashOut(onAll);
  SetDrops(onAll);
  light.Dim(ratio);
  SetWater(ratio);
}

void Rain::WashOut(float rain) {
  // Strength 0.5 gives 0.425; from 1 upwards it stays at 0.85.
  engine::RenderSettings::overcast = 0.85f * std::min(rain, 1.0f);
}

void Rain::FlowOver(bool on) const {
  Shader::globals.Enable("_WATER", on);
  if (terrainMesh && terrainMesh->sharedMaterial()) terrainMesh->sharedMaterial()->Enable("_WATER", on);
}
void Rain::SetWater(float scale) const {
  Shader::globals.Set("_WaterScaleControl", scale);
  if (terrainMesh && terrainMesh->sharedMaterial()) terrainMesh->sharedMaterial()->Set("_WaterScaleControl", scale);
}

void Rain::SetDrops(float intensity) {
  Shower::SetDrops(intensity);
  if (material) material->Set("_Color", color);
}
