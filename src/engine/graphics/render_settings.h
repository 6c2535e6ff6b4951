#pragma once

#include <array>
#include <vector>

#include "engine/graphics/shader.h"
#include "engine/scene/component.h"

namespace engine {

class Light;

/// The air, the sky and the light from everywhere. Cameras hand them to the shaders: "_Ambient", "_Fog", "_FogRange",
/// "_SkyColor".
struct RenderSettings {
  enum class AmbientMode { Skybox, Trilight, Flat = 3, Custom };
  enum class FogMode { Linear = 1, Exponential, ExponentialSquared };

  Ptr<Material> skybox;  // drawn behind everything; none: the cameras' background
  Color skyColor{0.42f, 0.66f, 0.8f, 1};
  Ptr<Light> sun;  // none: the brightest one

  AmbientMode ambientMode = AmbientMode::Flat;
  Color ambientLight{0.42f, 0.47f, 0.58f, 1};
  Color ambientEquator, ambientGround;
  float ambientIntensity = 1;
  std::array<float, 27> ambientProbe{};

  bool fog = false;
  Color fogColor{0.62f, 0.76f, 0.88f, 1};
  FogMode fogMode = FogMode::ExponentialSquared;
  float fogDensity = 0.01f;
  float fogStart = 0, fogEnd = 300;  // of the linear one

  Ptr<Texture> reflection;
  int reflectionMode = 0, reflectionResolution = 128, reflectionBounces = 1;
  float reflectionIntensity = 1;
  float haloStrength = 0.5f, flareStrength = 1, flareFadeSpeed = 3;
  Color subtractiveShadowColor{0.42f, 0.478f, 0.627f, 1};
  std::vector<Ptr<Texture>> lightmaps;
  int lightmapsMode = 0;
  Ptr<Object> lightProbes;

  static inline float overcast = 0;  // 0 to 1: how grey the weather makes the air, whatever the settings are
  static RenderSettings& current();
  void SetGlobals() const;

  static void Fields(auto& self, auto&& field) {
    field("skybox", self.skybox);
    field("skyColor", self.skyColor);
    field("sun", self.sun);
    field("ambientMode", self.ambientMode);
    field("ambientLight", self.ambientLight);
    field("ambientSkyColor", self.ambientLight);  // of a sky of three colours
    field("ambientEquatorColor", self.ambientEquator);
    field("ambientGroundColor", self.ambientGround);
    field("ambientIntensity", self.ambientIntensity);
    field("customReflection", self.reflection);
    field("defaultReflectionMode", self.reflectionMode);
    field("defaultReflectionResolution", self.reflectionResolution);
    field("reflectionBounces", self.reflectionBounces);
    field("reflectionIntensity", self.reflectionIntensity);
    field("fog", self.fog);
    field("fogColor", self.fogColor);
    field("fogMode", self.fogMode);
    field("fogDensity", self.fogDensity);
    field("fogStartDistance", self.fogStart);
    field("fogEndDistance", self.fogEnd);
    field("haloStrength", self.haloStrength);
    field("flareFadeSpeed", self.flareFadeSpeed);
    field("flareStrength", self.flareStrength);
    field("lightmapColor", self.lightmaps);
    field("lightmapsMode", self.lightmapsMode);
    field("subtractiveShadowColor", self.subtractiveShadowColor);
  }
};

/// Brings a scene's settings with it: they are the current ones once it is enabled.
class Surroundings final : public Component {
 public:
  RenderSettings settings;

  void OnEnable() override { RenderSettings::current() = settings; }

  static void Fields(auto& self, auto&& field) { RenderSettings::Fields(self.settings, field); }
};

}  // namespace engine
