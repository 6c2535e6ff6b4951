#pragma once

#include "render/post/image_effect.h"

/// Small drops come and go on the glass before the eye.
class PostRainDropLens final : public ImageEffect {
 public:
  engine::Ptr<engine::Texture> NoiseTex;  // the drops, in cells
  int RandomWCount = 4, RandomHCount = 4;
  float Speed = 6;
  float Warping = 0.08f;     // heights of the picture, 0 to 1
  float DropDensity = 0.1f;  // 0.1 to 0.5

  bool CheckResources() override;

  static void Fields(auto& self, auto&& field) {
    field("NoiseTex", self.NoiseTex);
    field("RandomWCount", self.RandomWCount);
    field("RandomHCount", self.RandomHCount);
    field("Speed", self.Speed);
    field("Warping", self.Warping);
    field("DropDensity", self.DropDensity);
  }

 private:
  void OnRenderImage(Picture& picture) override;
  /// Chooses when it is each cell's turn.
  void MakeWeights();

  std::unique_ptr<engine::Texture> wightTex_;
  std::unique_ptr<engine::Material> material_;
};
