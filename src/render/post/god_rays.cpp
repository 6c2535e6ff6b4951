/*
 * Draws light shafts in up to three steps: bright parts go into a smaller texture, are drawn out
 * from the sun, and are laid over the picture. CheckResources runs before each picture, and a
 * debug map shows a step in between instead of the final mix.
 */
#include "render/post/god_rays.h"

#include "resources/assets/asset_manager.h"

using engine::Vector3;
using engine::Vector4;

bool GodRays::CheckResources() {
  if (!godRaysShader) godRaysShader = Game::Common::AssetManager::GetInstance().LoadShader("Shader/PE/GodRays");
  if (CheckSupport(true) && CheckShaderAndCreateMaterial(godRaysShader.get(), godRaysMaterial_)) return true;
  ReportAutoDisable();
  return false;
}

Vector3 GodRays::SunInView() const {
  // An unset sun counts as in the middle; its z of 0 passes as in front, so the rays still shine.
  if (!sunTransform && sunPosition.SquaredLength() < 1e-10f) return {0.5f, 0.5f, 0};
  return camera()->WorldToViewport(GetSunPosition());
}

void GodRays::OnRenderImage(Picture& picture) {
  enum Pass : std::size_t { KeepBright, DrawOut, Screen, Add };
  if (!CheckResources()) return;
  engine::Material& material = *godRaysMaterial_;
  // A picture of 1920 by 1080 gives rays of 240 by 135 at Low and 960 by 540 at High.
  const int divisor = resolution == SunShaftsResolution::High ? 2 : resolution == SunShaftsResolution::Low ? 8 : 4;
  const Vector3 sun = SunInView();
  material.Set("_SunPosition", Vector4{sun.x, sun.y, sun.z, sunRadiusInPixel});
  material.Set("_SunThreshold", sunThreshold);
  Picture rays =
      ImageEffect::Pass(picture, material, KeepBright, picture->width() / divisor, picture->height() / divisor);
  // Depth01Map shows the first step alone, so the rays are not drawn out.
  if (debugMap != DebugMap::Depth01Map) {
    material.Set("_GodRaysParams", Vector4{2 * exposure, decay, density, 20 * weight});
    rays = ImageEffect::Pass(rays, material, DrawOut);
  }
  if (debugMap != DebugMap::NoDebugMap) {
    picture = rays;
    return;
  }
  const float shine = sun.z >= 0 ? sunShaftIntensity : 0;  // none from behind
  material.Set("_SunColor", Vector4{sunColor.r * shine, sunColor.g * shine, sunColor.b * shine, sunColor.a * shine});
  material.Set("_ColorClip", colorClip);
  material.Set("_ColorBuffer", rays.get());
  picture = ImageEffect::Pass(picture, material, screenBlendMode == ShaftsScreenBlendMode::Add ? Add : Screen);
}
