#pragma once

#include "render/post/image_effect.h"

/// A line of light runs over the land, away from the eye, when somebody presses E.
class DepthRingPass final : public ImageEffect {
 public:
  engine::Color _LightRing{0.8f, 0.2f, 0.3f, 1};
  float _RingWidth = 0.05f;
  float _RingPassTimeLength = 2;  // seconds
  engine::Ptr<engine::Material> mat;

  bool CheckResources() override;
  bool needsDepth() const override { return true; }
  void OnEnable() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("_LightRing", self._LightRing);
    field("_RingWidth", self._RingWidth);
    field("_RingPassTimeLength", self._RingPassTimeLength);
    field("mat", self.mat);
  }

 private:
  void OnRenderImage(Picture& picture) override;

  std::unique_ptr<engine::Material> own_;  // without one from content
};
