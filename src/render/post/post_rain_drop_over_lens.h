#pragma once

#include "render/post/image_effect.h"

/// Large drops hit the glass before the eye, and dry.
class PostRainDropOverLens final : public ImageEffect {
 public:
  engine::Ptr<engine::Texture> NoiseTex;  // the drops, in cells
  int RandomWCount = 4, RandomHCount = 4;
  float MinDropSize = 0.2f, MaxDropSize = 0.5f;  // shares of the picture
  int DropNum = 4;                               // 1 to 6
  float Warping = 0.08f;                         // heights of the picture, 0 to 1
  float LifeTime = 0.5f;                         // seconds, 0 to 4

  bool CheckResources() override;

  static void Fields(auto& self, auto&& field) {
    field("NoiseTex", self.NoiseTex);
    field("RandomWCount", self.RandomWCount);
    field("RandomHCount", self.RandomHCount);
    field("MinDropSize", self.MinDropSize);
    field("MaxDropSize", self.MaxDropSize);
    field("DropNum", self.DropNum);
    field("Warping", self.Warping);
    field("LifeTime", self.LifeTime);
  }

 private:
  struct DropInfo {
    float lifeTime = 0, pastTime = 0;  // seconds
    float size = 0, x = 0, y = 0;      // shares of the picture
    int index = 0;                     // its cell
  };

  void OnRenderImage(Picture& picture) override;
  DropInfo MakeDrop() const;
  void Draw(const DropInfo& drop, const Picture& picture, engine::Texture& rain);

  std::vector<DropInfo> drops_;
  std::unique_ptr<engine::Material> material_;
  float startTime_ = 0;  // for how long it has rained
};
