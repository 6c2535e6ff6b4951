/*
 * Runs the picture through all passes of a material from content. Intensity and colour are written
 * to it for each picture, so a changed field shows in the next one; without a material, the
 * picture stays as it is.
 */
#pragma once

#include "render/post/image_effect.h"

/// Gives the picture other colours, as far as its intensity says.
class Contrast final : public ImageEffect {
 public:
  engine::Ptr<engine::Material> _material;
  float intensity = 1;  // 0 to 1
  engine::Color color{1, 1, 1, 1};

  bool CheckResources() override { return static_cast<bool>(_material); }

  static void Fields(auto& self, auto&& field) {
    field("_material", self._material);
    field("intensity", self.intensity);
    field("color", self.color);
  }

 private:
  void OnRenderImage(Picture& picture) override {
    if (!_material) return;
    _material->Set("_FxBlend", intensity);
    _material->Set("_Color", color);
    picture = AllPasses(picture, *_material);
  }
};
