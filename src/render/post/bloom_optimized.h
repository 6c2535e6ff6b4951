#pragma once

#include <array>

#include "engine/graphics/light.h"
#include "render/post/image_effect.h"
#include "render/quality/quality_bound.h"

/// What is bright shines over its edges; the player's figure may add to it as much as a light falls on it. Quality
/// levels without bloom switch it off.
class BloomOptimized final : public ImageEffect, public IQualityBound {
 public:
  enum class Resolution { Low, High };

  float threshold = 0.25f;  // 0 to 1.5: how bright it must be
  float intensity = 0.75f;  // 0 to 5.5
  float blurSize = 1;       // 0.25 to 5.5
  Resolution resolution = Resolution::High;
  int blurIterations = 1;  // 1 to 4
  int downIteration = 0;   // 0 to 5: how often the picture is halved before it is blurred
  engine::Ptr<engine::Shader> fastBloomShader;
  bool bloomActorUser = false;        // the objects with the tag and the layer "User" shine
  float bloomActorIntensity = 1;      // 0.1 to 4
  float bloomActorThreshhold = 0.5f;  // 0.01 to 1
  engine::Ptr<engine::Light> actorLight;
  engine::Ptr<engine::Shader> actorShader;

  QualityEffect qualityEffect() const override { return QualityEffect::Bloom; }
  bool CheckResources() override;
  void OnEnable() override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    field("threshold", self.threshold);
    field("intensity", self.intensity);
    field("blurSize", self.blurSize);
    field("resolution", self.resolution);
    field("blurIterations", self.blurIterations);
    field("downIteration", self.downIteration);
    field("fastBloomShader", self.fastBloomShader);
    field("bloomActorUser", self.bloomActorUser);
    field("bloomActorIntensity", self.bloomActorIntensity);
    field("bloomActorThreshhold", self.bloomActorThreshhold);
    field("actorLight", self.actorLight);
    field("actorShader", self.actorShader);
  }

 private:
  void OnRenderImage(Picture& picture) override;
  void FindActors();
  void DrawActors(engine::Texture& shine);

  std::unique_ptr<engine::Material> fastBloomMaterial_, actorMaterial_;
  std::vector<engine::Ptr<engine::Renderer>> meshRenders_;  // the figures that shine
};
