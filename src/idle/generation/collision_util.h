#pragma once

#include "engine/bounds.h"
#include "engine/scene/transform.h"

namespace Game::Logic::OfflineBattle {

/// Decides whether pieces of land fit. Boxes in the world are rounded to four decimals and compared with a tolerance,
/// so that pieces which share a face do not collide.
class CollisionUtil {
 public:
  using Bounds = engine::Bounds;
  using Vector3 = engine::Vector3;

  static constexpr float TRUNCATE_EPSILON = 0.0001f;
  static constexpr float SAME_CP_EPSILON = 0.001f;
  static inline bool sTransformBoundsAxisAlign = false;

  /// Rounds to four decimals; ties go to the even one.
  static float RoundToTruncate(float f);
  static void TruncateDigit(Vector3& v);
  /// The place below its parent.
  static void TruncateTransformDigit(engine::Transform& t);

  static bool IsV3Same_Weak(Vector3 a, Vector3 b);
  static bool Contains(const Bounds& box, Vector3 v);        // faces count as inside
  static bool WeakContains(const Bounds& box, Vector3 v);    // also just outside
  static bool StrongContains(const Bounds& box, Vector3 v);  // not just inside
  static bool StrongIntersect(const Bounds& a, const Bounds& b);
  static bool StrongIntersect_TryOptimize(const Bounds& a, const Bounds& b) { return StrongIntersect(a, b); }
  /// Has extents of 0 or less along an axis where they do not overlap.
  static Bounds IntersectBounds(const Bounds& a, const Bounds& b);
  static Vector3 RandomPointInBounds(const Bounds& box);
  static bool AllPositive(Vector3 v) { return v.x > 0 && v.y > 0 && v.z > 0; }
  /// Whether `b` lies inside `a`.
  static bool BoundsContain(const Bounds& a, const Bounds& b);

  /// Takes bounds from the transform's space to the world.
  static Bounds TransformBounds(const Bounds& box, const engine::Transform& t);
  static Bounds TransformBoundsOuter(const Bounds& box, const engine::Transform& t);
  static Bounds TransformBoundsAxisAlign(const Bounds& box, const engine::Transform& t);
  static void ScaleBoundsSize(Vector3& size, const engine::Transform& t);

  static void Vector3_ABS(Vector3& v);
  static void QuaternionConjugate(engine::Quaternion& q) { q = q.Inverse(); }
  static bool IsFloat2NotZero(float a, float b);
};

}  // namespace Game::Logic::OfflineBattle
