#pragma once

#include "render/environment/thunder.h"

namespace engine {
class Camera;
}  // namespace engine

class LightmapControl;
class ShadowRender;

/// The light of a Thunder, which rain dims and others move, such as the time of day.
class RainLight {
 public:
  engine::Ptr<Thunder> thunder;
  engine::Color color{0.5f, 0.5f, 0.5f, 1};  // in full rain, like the others
  float intensity = 1, shadowStrength = 1;

  /// Remembers the light as it is without rain. Only the first set of `lightmaps` lets it change.
  void Start(LightmapControl* lightmaps);
  /// Lets the shadows of this camera follow it.
  void ShadeFor(const engine::Camera* camera);
  /// Sets it between the dry one, 0, and that of full rain, 1.
  void Dim(float ratio);
  /// Moves the dry light, when it is this one.
  bool Shine(const engine::Light& light, engine::Color dryColor, float dryIntensity);
  bool CanChange() const;

 private:
  struct Dry {
    engine::Color color;
    float intensity, shadowStrength;
    float startIntensity;  // for which the light of full rain was chosen
  };
  std::optional<Dry> dry_;  // once it has started
  float dimmed_ = 0;        // how far the light is that of full rain
  engine::Ptr<LightmapControl> lightmaps_;
  engine::Ptr<ShadowRender> shadows_;
};
