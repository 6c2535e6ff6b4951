#pragma once

#include "engine/math.h"

namespace engine {

/// What the physics libraries can work with; beyond it they lose things for good. Whatever goes to them is brought
/// within these limits.
struct Limits {
  static constexpr float kPlace = 1e6f, kSize = 1e5f;  // units from the origin, and across
  static constexpr float kSpeed = 1e5f;                // units or radians a second
  static constexpr float kRay = 1e5f;                  // the longest

  static float Mass(float mass) { return Within(mass, 1e-6f, 1e9f); }
};

}  // namespace engine
