/*
 * Keeps a renderer's lightmap index, scale and offset in fields of a component. Store copies them
 * from a renderer and Apply writes them back; on start they go to the renderer on the same object,
 * if it has one.
 */
#pragma once

#include "engine/graphics/renderer.h"

/// Remembers which part of a scene's light maps a renderer has.
class LightmapInfo final : public engine::Component {
 public:
  int lightmapIndex = -1;  // none
  engine::Vector4 lightmapScaleOffset;

  void Apply(engine::Renderer& renderer) const {
    renderer.lightmapIndex = lightmapIndex;
    renderer.lightmapScaleOffset = lightmapScaleOffset;
  }
  void Store(const engine::Renderer& renderer) {
    lightmapIndex = renderer.lightmapIndex;
    lightmapScaleOffset = renderer.lightmapScaleOffset;
  }
  // Tests for the same -1 with which a new component starts.
  static bool HasLightmap(const engine::Renderer& renderer) { return renderer.lightmapIndex != -1; }

  void OnStart() override {
    if (auto* const renderer = object().Get<engine::Renderer>()) Apply(*renderer);
  }

  static void Fields(auto& self, auto&& field) {
    field("lightmapIndex", self.lightmapIndex);
    field("lightmapScaleOffset", self.lightmapScaleOffset);
  }
};
