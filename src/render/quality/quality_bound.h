#pragma once

/// Costly parts of the picture that a quality level may forbid.
enum class QualityEffect { Bloom, DepthOfField, Distortion, DynamicShadow, Weather, GodRays };

/// A component that shows one of them: a camera's, or the scene's. GraphicQuality switches it.
class IQualityBound {
 public:
  virtual ~IQualityBound() = default;
  virtual QualityEffect qualityEffect() const = 0;
};
