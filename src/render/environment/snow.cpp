/*
 * Shows the phases of Shower as snow on the ground, flakes and particles. Particles start with
 * Switch; curtain and particles stop on entering the end, while the ground goes on fading.
 */
#include "render/environment/snow.h"

#include "engine/graphics/render_settings.h"

using engine::Shader;
using engine::Vector4;

void Snow::Switch(bool on) {
  Shader::globals.Enable("USE_SNOW", on);
  PlayParticles(on);
  if (!on) return;
  Shader::globals.Enable("USE_RAIN", false);
  engine::RenderSettings::overcast = 0;
  Shader::globals.Set("_TexSnow", texture.get());
  Shader::globals.Set("_SnowMapWarp", Vector4{mapWarp.x, mapWarp.y, 0, 0});
}

void Snow::Enter(Status status) {
  if (status != Status::End) return;
  if (cone) cone->SetActive(false);
  PlayParticles(false);
}

void Snow::Fade(Status status, float ratio) {
  Shader::globals.Set("_SnowStrength", Vector4{strengthData().x, strengthData().y, 0, 0});
  // With transitions of 8 and 20 seconds, the ending value stays 1 until 8 seconds are left and is
  // 0.5 at 4.
  SetDrops(status == Status::End ? engine::Clamp01(secondsLeft() / transitBeginTime) : ratio);
}
