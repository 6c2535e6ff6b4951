#pragma once

#include "common/state/quality_levels.h"
#include "engine/scene/transform.h"

/// Costly parts of the picture that a quality level may forbid.
enum class QualityEffect { Bloom, DepthOfField, Distortion, DynamicShadow, Weather, GodRays };

/// A component that shows one of them: a camera's, or the scene's. GraphicQuality switches it.
class IQualityBound {
 public:
  virtual ~IQualityBound() = default;
  virtual QualityEffect qualityEffect() const = 0;
};

/// The shadows of all that moves, on a camera.
class IShadowRender : public IQualityBound {
 public:
  virtual void setShadowQuality(QualityLevelType quality, bool force) = 0;
  /// Around that target.
  virtual void OpenShadow(engine::Transform* target, bool force) = 0;
  virtual engine::Transform* centerTarget() const = 0;
  /// Degrees, and how dark shadows are.
  virtual void SetLight(engine::Vector3 angles, float alpha) = 0;
  virtual void SetAlpha(float alpha) = 0;

  QualityEffect qualityEffect() const override { return QualityEffect::DynamicShadow; }
};

/// Rain and snow, which follow somebody.
class IWeatherSystem : public IQualityBound {
 public:
  virtual void setTarget(engine::Transform* user) = 0;
  virtual void ResetRainOrSnowParent(engine::Transform* parent) = 0;
  virtual float rainSpaceTime() const = 0;
  virtual void rainDay(float rainTime, float rainSpaceTime, float fadeIn, float fadeOut) = 0;
  virtual void stopRain() = 0;

  QualityEffect qualityEffect() const override { return QualityEffect::Weather; }
};

/// Day and night.
class ITimeOfDaySystem {
 public:
  virtual ~ITimeOfDaySystem() = default;
};
