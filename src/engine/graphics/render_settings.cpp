#include "engine/graphics/render_settings.h"

#include "engine/graphics/light.h"
#include "engine/graphics/texture.h"

namespace engine {

RenderSettings& RenderSettings::current() {
  static RenderSettings settings;
  return settings;
}

void RenderSettings::SetGlobals() const {
  Properties& globals = Shader::globals;
  const auto scaled = [](Color color, float by) { return Color{color.r * by, color.g * by, color.b * by, color.a}; };
  globals.Set("_Ambient", scaled(ambientLight, ambientIntensity));
  globals.Set("_SkyColor", skyColor);
  const bool linear = fogMode == FogMode::Linear;
  const float bright = 0.3f * fogColor.r + 0.59f * fogColor.g + 0.11f * fogColor.b;
  const Color air = Lerp(fogColor, {0.78f * bright, 0.82f * bright, 0.92f * bright, 1}, overcast);
  globals.Set("_Fog", Vector4{air.r, air.g, air.b, fog && !linear ? fogDensity : 0});
  globals.Set("_FogRange", Vector4{fogStart, fog && linear ? 1 / std::max(fogEnd - fogStart, 1e-3f) : 0, 0, 0});
}

}  // namespace engine
