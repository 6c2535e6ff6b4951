#include "engine/graphics/light.h"

#include "engine/device/quality.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/render_settings.h"
#include "engine/graphics/texture.h"
#include "engine/scene/layer.h"

namespace engine {

void Light::SetGlobals(Vector3 eye, std::uint32_t layers) {
  const Light* sun = RenderSettings::current().sun.get();
  if (sun && (!sun->activeAndEnabled() || !(sun->cullingMask & layers))) sun = nullptr;
  const bool chosen = sun != nullptr;
  std::vector<std::pair<float, const Light*>> lamps;
  for (const Light* light : all_) {
    if (!(light->cullingMask & layers)) continue;
    if (light->kind != Kind::Directional) {
      if (light->intensity <= 0) continue;  // out
      lamps.emplace_back((light->transform().position() - eye).SquaredLength(), light);
    } else if (!chosen && (!sun || light->intensity > sun->intensity)) {
      sun = light;
    }
  }
  const auto shine = [](const Light& light) {
    return Vector4{light.color.r * light.intensity, light.color.g * light.intensity, light.color.b * light.intensity,
                   1};
  };
  const Vector3 way = sun ? sun->transform().forward() : -kUp;
  Shader::globals.Set("_SunDirection", Vector4{way.x, way.y, way.z, 0});
  Shader::globals.Set("_SunColor", sun ? shine(*sun) : Vector4());

  Matrix places{{}}, colors{{}};
  const std::size_t count = std::min<std::size_t>(lamps.size(), 4);
  std::partial_sort(lamps.begin(), lamps.begin() + static_cast<std::ptrdiff_t>(count), lamps.end());
  for (std::size_t i = 0; i < count; ++i) {
    const Vector3 at = lamps[i].second->transform().position();
    const Vector4 place{at.x, at.y, at.z, lamps[i].second->range}, color = shine(*lamps[i].second);
    std::copy_n(&place.x, 4, places.m + 4 * i);
    std::copy_n(&color.x, 4, colors.m + 4 * i);
  }
  Shader::globals.Set("_LampCount", static_cast<float>(count));
  Shader::globals.Enable("USE_LAMPS", count > 0);
  Shader::globals.Set("_Lamps", places);
  Shader::globals.Set("_LampColors", colors);
}

void ShadowMap::MakeMap(int side) {
  OnDisable();
  if (side == 0) return;
  map_ = std::make_unique<Texture>(side, side, Texture::Format::RedHalf, true);
  map_->smooth = false;
  Camera& camera = object().GetOrAdd<Camera>();
  camera.target = map_.get();
  camera.replacement = Shader::Find("Scene/Distance");
  camera.replacedType = "Opaque";
  camera.onlyShadowCasters = camera.onlyChanges = true;
  camera.clear = Camera::Clear::Color;
  camera.background = {1, 1, 1, 1};  // beyond all distances: what is too far away for the map is in the light
  camera.cullingMask = ~(1u << static_cast<int>(Layer::UI));
  camera.orthographic = true;
  camera.nearPlane = -3 * size;
  camera.farPlane = 3 * size;
  camera.order = -1000;
}

void ShadowMap::OnDisable() {
  Shader::globals.Enable("USE_SHADOW_EFFECT", false);
  Shader::globals.Set("_ShadowMapTex", nullptr);
  if (Camera* const camera = object().Get<Camera>()) camera->SetEnabled(false);
  map_ = nullptr;
}

void ShadowMap::Follow(const Transform& eye) {
  const Quaternion turn = transform().rotation();
  Vector3 middle = turn.Inverse() * (eye.position() + eye.forward() * ahead);
  const float step = 64 * texel();  // whole ones, or the edges would crawl; many, or all would be drawn anew each time
  const auto nearest = [&](float place) { return std::round(place / step) * step; };
  transform().SetPosition(turn * Vector3{nearest(middle.x), nearest(middle.y), nearest(middle.z)});
}

void ShadowMap::OnLateUpdate() {
  const int side = Quality::level().shadowResolution;
  if (side != (map_ ? map_->width() : 0)) MakeMap(side);
  Camera* const camera = object().Get<Camera>();
  if (!camera || !map_) return;
  if (const Camera* const eye = ahead < 0 ? nullptr : Camera::main()) Follow(eye->transform());
  camera->SetEnabled(true);
  camera->orthographicSize = size;
  // From -1..1 to 0..1, and distances as Scene/Distance has them.
  constexpr Matrix kToTexture{{0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 0.5f, 0, 0.5f, 0.5f, 0, 1}};
  static const ShaderName view = "_LightViewProj", alpha = "_shadowAlpha", map = "_ShadowMapTex",
                          texelSide = "_ShadowTexel", on = "USE_SHADOW_EFFECT";
  Shader::globals.Set(view, kToTexture * (camera->projection() * camera->worldToCamera()));
  if (const Light* const sun = object().Get<Light>()) Shader::globals.Set(alpha, 1 - sun->shadowStrength);
  Shader::globals.Set(map, map_.get());
  Shader::globals.Set(texelSide, texel());
  Shader::globals.Enable(on);
}

}  // namespace engine
