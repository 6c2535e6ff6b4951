#pragma once

#include "engine/scene/scene_object.h"

/// A part of an effect that keeps time by itself.
class EffectBase : public engine::Component {
 public:
  float simulateTimeScale = 0;  // 0: runs on game time; above 0: on real time at that speed

  static void Fields(auto& self, auto&& field) { field("simulateTimeScale", self.simulateTimeScale); }
};
