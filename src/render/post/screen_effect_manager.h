#pragma once

#include "engine/graphics/camera.h"

class RadialBlur;
class Turbulence;

/// Starts effects on the main camera, which gets what it lacks.
class ScreenEffectManager {
 public:
  static ScreenEffectManager& Instance();

  /// Null without a camera.
  engine::Camera* effectCamera();
  void playWaveEffect(engine::Camera* cam);
  void playRadialBlur();
  void playTurbulence(float time);

 private:
  engine::Ptr<engine::Camera> main_;
  engine::Ptr<RadialBlur> radialBlur_;
  engine::Ptr<Turbulence> turbulence_;
};
