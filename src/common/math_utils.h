#pragma once

#include "engine/math.h"

namespace Game::Common {

/// Geometry on the ground, seen from above; heights do not count. Angles are in degrees, counted from +x towards +z.
class MathUtils {
 public:
  static engine::Vector3 AngleToVector3(float angle);
  static float Vector3ToAngle(engine::Vector3 dir);

  /// Whether the target lies within `radius` and at most half of `angle` off the forward direction.
  static bool IsInSector(engine::Vector3 startPos, engine::Vector3 forward, float radius, float angle,
                         engine::Vector3 targetPos);
  /// Whether the target lies on a strip that reaches `height` ahead, and behind the start without end.
  static bool IsInRect(engine::Vector3 startPos, engine::Vector3 forward, float width, float height,
                       engine::Vector3 targetPos);
};

}  // namespace Game::Common
