#pragma once

#include "render/post/image_effect.h"

/// What is bright shines over its edges: the picture becomes smaller step by step, and larger again.
class BloomDualFilter final : public ImageEffect {
 public:
  enum class Resolution { Low, High };

  Resolution resolution = Resolution::Low;
  float threshold = 0.25f;  // 0 to 1.5: how bright it must be
  float intensity = 0.75f;  // 0 to 2.5
  float blurSize = 1;       // 0.25 to 5.5
  int blurIterations = 1;   // 1 to 5
  engine::Ptr<engine::Shader> fastBloomShader;

  bool CheckResources() override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    field("resolution", self.resolution);
    field("threshold", self.threshold);
    field("intensity", self.intensity);
    field("blurSize", self.blurSize);
    field("blurIterations", self.blurIterations);
    field("fastBloomShader", self.fastBloomShader);
  }

 private:
  void OnRenderImage(Picture& picture) override;

  std::unique_ptr<engine::Material> fastBloomMaterial_;
};
