/*
 * Holds the settings of the light shafts and declares the effect that draws them. The sun comes
 * from a transform or from a fixed position, and the settings are read again for each picture, so
 * a change shows in the next one.
 */
#pragma once

#include "render/post/image_effect.h"
#include "render/quality/quality_bound.h"

/// Light falls past what stands before a sun.
class GodRays final : public ImageEffect, public IQualityBound {
 public:
  enum class SunShaftsResolution { Low, Normal, High };
  enum class ShaftsScreenBlendMode { Screen, Add };
  enum class DebugMap { NoDebugMap, Depth01Map, RaysMap };

  // Low, Normal and High divide the picture's sides by 8, 4 and 2 for the rays.
  SunShaftsResolution resolution = SunShaftsResolution::Normal;
  ShaftsScreenBlendMode screenBlendMode = ShaftsScreenBlendMode::Screen;
  // Goes before sunPosition as long as it is set, and is read anew for each picture, so a moving
  // sun is followed.
  engine::Ptr<engine::Transform> sunTransform;
  engine::Vector3 sunPosition;  // in the world, without a transform; zero: the middle of the view
  float sunRadiusInPixel = 75;
  engine::Color sunThreshold{0.87f, 0.74f, 0.65f, 1};
  // Exposure is doubled and weight taken 20 times for the shader: the defaults arrive as 0.8 and
  // 6.
  float exposure = 0.4f, decay = 1, density = 0.84f, weight = 0.3f, colorClip = 0;  // 0 to 1
  engine::Color sunColor{1, 1, 1, 1};
  // Multiplies all four parts of sunColor; 0 is used instead while the sun is behind the camera.
  float sunShaftIntensity = 1.15f;
  DebugMap debugMap = DebugMap::NoDebugMap;  // shows a step in between
  // Loaded by CheckResources if it is empty.
  engine::Ptr<engine::Shader> godRaysShader;

  void SetSunPosition(engine::Vector3 position) { sunPosition = position; }
  engine::Vector3 GetSunPosition() const { return sunTransform ? sunTransform->position() : sunPosition; }

  QualityEffect qualityEffect() const override { return QualityEffect::GodRays; }
  bool CheckResources() override;
  bool needsDepth() const override { return true; }

  static void Fields(auto& self, auto&& field) {
    field("resolution", self.resolution);
    field("screenBlendMode", self.screenBlendMode);
    field("sunTransform", self.sunTransform);
    field("sunPosition", self.sunPosition);
    field("sunRadiusInPixel", self.sunRadiusInPixel);
    field("sunThreshold", self.sunThreshold);
    field("exposure", self.exposure);
    field("decay", self.decay);
    field("density", self.density);
    field("weight", self.weight);
    field("colorClip", self.colorClip);
    field("sunColor", self.sunColor);
    field("sunShaftIntensity", self.sunShaftIntensity);
    field("debugMap", self.debugMap);
    field("godRaysShader", self.godRaysShader);
  }

 private:
  void OnRenderImage(Picture& picture) override;
  engine::Vector3 SunInView() const;

  // Made by CheckResources and kept as long as the shader stays the same.
  std::unique_ptr<engine::Material> godRaysMaterial_;
};
