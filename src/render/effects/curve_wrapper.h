#pragma once

#include "engine/animation/spline.h"
#include "engine/graphics/ribbon.h"

/// A way that things walk along, and the line that shows it.
class CurveWrapper final : public engine::Component {
 public:
  engine::Ptr<engine::Spline> math;
  engine::Ptr<engine::LineRenderer> line;

  void OnCreate() override {
    math = object().Get<engine::Spline>();
    line = object().Get<engine::LineRenderer>();
  }
  /// Returns the place in the world at a share of its length.
  engine::Vector3 CalcPositionByDistRatio(float r) const { return math->PointAt(r); }
  /// Shows this share of the line.
  void SetClip(float r) {
    engine::Material* const material = line ? line->material() : nullptr;
    if (material) material->Set("_UClip", r);
  }
};
