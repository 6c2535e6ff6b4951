#pragma once

#include "engine/graphics/light.h"

/// A light for the shaders of figures and scenes, which know four lamps and four suns. See HuxLightManager.
class HuxLight final : public engine::Component {
 public:
  engine::Light::Kind lightType = engine::Light::Kind::Point;  // or Directional; others shine nowhere
  engine::Color color{1, 1, 1, 1};
  float pointLightRange = 5;

  /// Gives the light to the shaders as number 1 to 4 of its kind.
  void SetLightParams(int slot, float rangeScale) const;
  static void SetDirLightParams(int slot, engine::Color color, engine::Vector3 direction);
  static void SetPointLightParams(int slot, engine::Color color, engine::Vector3 position, float range);

  void OnEnable() override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    field("lightType", self.lightType);
    field("color", self.color);
    field("pointLightRange", self.pointLightRange);
  }
};
