#pragma once

#include "engine/animation/curve.h"
#include "engine/scene/component.h"

/// Moves the scene's light from everywhere towards a colour, as a curve says, and back to what it was.
class ColorCurve final : public engine::Component {
 public:
  enum class ColorControlObject { AmbientColor };

  ColorControlObject controlObject = ColorControlObject::AmbientColor;
  engine::Color colorBase, colorTarget;
  float duration = 0;   // seconds; 0: until somebody stops it
  engine::Curve curve;  // share of the target over the seconds
  bool autoStart = false;

  void StartCurve();
  void StopCurve();

  void OnStart() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("controlObject", self.controlObject);
    field("colorBase", self.colorBase);
    field("colorTarget", self.colorTarget);
    field("duration", self.duration);
    field("curve", self.curve);
    field("autoStart", self.autoStart);
  }

 private:
  bool controlling_ = false;
  float timeStart_ = 0;
};
