/*
 * Works out the side length of a shadow map, from a fixed size or from a power of two, and hands
 * it to the shaders.
 */
#include "render/lighting/hux_soft_shadow_param.h"

#include <bit>

#include "engine/device/quality.h"

void HuxSoftShadowParam::UpdateShadowMap() {
  const auto* const light = object().Get<engine::Light>();
  if (overWrite) return SetShadowMapSize(shadowMapSize);
  SetShadowMapPower(static_cast<float>(GetShadowMapPower(light ? light->shadowResolution : -1)));
}

void HuxSoftShadowParam::SetShadowMapSize(float size) {
  // A size of 2048 gives 1/2048 in x and y, and 2048 in z and w.
  engine::Shader::globals.Set("_ShadowMapTexture_TexelSize_Hux", engine::Vector4{1 / size, 1 / size, size, size});
}

int HuxSoftShadowParam::GetShadowMapPower(int resolution) {
  constexpr int kPowers[] = {9, 10, 11, 11};
  if (resolution >= 0 && resolution < 4) return kPowers[resolution];
  if (resolution != -1) return -1;
  // One step less than the quality settings' own.
  const auto side = static_cast<unsigned>(std::max(engine::Quality::level().shadowResolution, 512));
  // A side of 2048 has a bit width of 12, which makes 11 and then 10, so 1024 pixels.
  return std::min(static_cast<int>(std::bit_width(side)) - 1, 11) - 1;
}
