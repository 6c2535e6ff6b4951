#pragma once

#include "engine/graphics/light.h"

/// Tells the shaders how fine the shadows of the engine light beside it are.
class HuxSoftShadowParam final : public engine::Component {
 public:
  bool overWrite = false;      // with the size below
  float shadowMapSize = 2048;  // pixels

  void UpdateShadowMap();
  static void SetShadowMapSize(float size);
  static void SetShadowMapPower(float power) { SetShadowMapSize(std::exp2(power)); }
  /// The size of a light's shadows as a power of two, by its setting: 0 low to 3 very high, -1 as the quality settings
  /// say. Others give -1.
  static int GetShadowMapPower(int resolution);

  void OnEnable() override { UpdateShadowMap(); }
  void OnUpdate() override {
    if (overWrite) UpdateShadowMap();
  }
  void OnDisable() override { SetShadowMapSize(4096); }

  static void Fields(auto& self, auto&& field) {
    field("overWrite", self.overWrite);
    field("shadowMapSize", self.shadowMapSize);
  }
};
