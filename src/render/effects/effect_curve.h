#pragma once

#include "engine/animation/curve.h"
#include "engine/object.h"

/// How something leaves the straight way to its target; bullets and lines take their shape from it.
class EffectCurve final : public engine::Object {
 public:
  engine::Curve m_HoriztontalCurve, m_VerticalCurve, m_ForwardCurve;
  bool m_RealTimeTracking = false;

  static void Fields(auto& self, auto&& field) {
    field("m_HoriztontalCurve", self.m_HoriztontalCurve);
    field("m_VerticalCurve", self.m_VerticalCurve);
    field("m_ForwardCurve", self.m_ForwardCurve);
    field("m_RealTimeTracking", self.m_RealTimeTracking);
  }
};
