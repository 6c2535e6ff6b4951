#pragma once

#include <vector>

#include "engine/graphics/texture.h"
#include "engine/scene/component.h"

/// Changes the scene's lightmaps between two sets.
class LightmapControl final : public engine::Component {
 public:
  using Textures = std::vector<engine::Ptr<engine::Texture>>;

  Textures lightmapColorSet1, lightmapColorSet2;

  static inline engine::Ptr<LightmapControl> instance;

  /// Nothing happens unless there are as many as the scene has.
  static void UseLightMap(const Textures& textures);
  void UseSet1() { Use(1, lightmapColorSet1); }
  void UseSet2() { Use(2, lightmapColorSet2); }
  int usingSet() const { return usingSet_; }

  void OnStart() override { instance = this; }

  static void Fields(auto& self, auto&& field) {
    field("lightmapColorSet1", self.lightmapColorSet1);
    field("lightmapColorSet2", self.lightmapColorSet2);
  }

 private:
  void Use(int set, const Textures& textures) {
    UseLightMap(textures);
    usingSet_ = set;
  }

  int usingSet_ = 1;
};
