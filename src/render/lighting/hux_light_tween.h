#pragma once

#include "engine/animation/curve.h"
#include "render/lighting/hux_light.h"

/// Changes the colour and range of the light beside it, and may switch it off meanwhile.
class HuxLightTween final : public engine::Component {
 public:
  float duration = 1;  // seconds
  engine::Color fromColor{0, 0, 0, 1}, toColor{1, 1, 1, 1};
  float fromRange = 0, toRange = 5;
  engine::Curve activeCurve{{0, 0}, {1, 0}};            // below 0: the light is off
  engine::Curve animCurve{{0, 0, 0, 1}, {1, 1, 1, 0}};  // how far it has come, 0 to 1

  void Begin();
  void End() { started_ = false; }
  void OnEnable() override;
  void OnDisable() override { End(); }
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("duration", self.duration);
    field("fromColor", self.fromColor);
    field("toColor", self.toColor);
    field("fromRange", self.fromRange);
    field("toRange", self.toRange);
    field("activeCurve", self.activeCurve);
    field("animCurve", self.animCurve);
  }

 private:
  engine::Ptr<HuxLight> light_;
  float start_ = 0;
  bool started_ = false;
};
