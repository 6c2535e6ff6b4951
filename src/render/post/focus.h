#pragma once

#include "render/post/image_effect.h"
#include "render/quality/quality_bound.h"

/// What is too near or too far is blurred. Quality levels without depth of field switch it off.
class Focus final : public ImageEffect, public IQualityBound {
 public:
  engine::Ptr<engine::Material> _Material;
  float NearBlur = 1.2f, NearFocus = 2.8f;  // metres before the camera; between them it becomes sharp
  float FarFocus = 6.2f, FarBlur = 7.8f;    // and blurred again
  int BlurValue = 1;                        // how often the picture is halved to blur it
  float samplerScale = 1;

  float FocalDistance01(float distance) const { return FocalDistance01(*camera(), distance); }
  /// 0 on the near plane, 1 on the far one.
  static float FocalDistance01(const engine::Camera& eye, float distance) {
    return (distance - eye.nearPlane) / (eye.farPlane - eye.nearPlane);
  }
  /// Blurs what is nearer than `near.y` or farther than `far.x`, as FocalDistance01 counts.
  static void Blur(Picture& picture, engine::Material& material, engine::Vector2 near, engine::Vector2 far,
                   int halvings, float scale);

  QualityEffect qualityEffect() const override { return QualityEffect::DepthOfField; }
  bool CheckResources() override { return CheckSupport(true); }
  bool needsDepth() const override { return true; }
  void OnEnable() override;

  static void Fields(auto& self, auto&& field) {
    field("_Material", self._Material);
    field("NearBlur", self.NearBlur);
    field("NearFocus", self.NearFocus);
    field("FarFocus", self.FarFocus);
    field("FarBlur", self.FarBlur);
    field("BlurValue", self.BlurValue);
    field("samplerScale", self.samplerScale);
  }

 private:
  void OnRenderImage(Picture& picture) override;
};
