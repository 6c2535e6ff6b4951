/*
 * Does the box arithmetic that decides whether pieces of land fit. TransformBounds carries a box
 * into the world by one of two methods, picked by a static switch, and rounds the result to steps
 * of 0.0001. The comparisons then shift one box's faces by that same step, so that leftover
 * rounding noise does not decide whether two boxes overlap.
 */
#include "idle/generation/collision_util.h"

#include <cmath>

#include "engine/random.h"

namespace Game::Logic::OfflineBattle {
namespace {

using engine::Bounds;
using engine::Transform;
using engine::Vector3;

Vector3 Absolute(Vector3 v) {
  return {std::abs(v.x), std::abs(v.y), std::abs(v.z)};
}
/// Scaled and turned, not moved.
Vector3 VectorToWorld(const Transform& transform, Vector3 v) {
  // Climbs from the transform to its root. Scale comes before the turn at each level because it
  // acts along that level's own axes; swapped, an uneven scale would stretch the wrong ones.
  for (const Transform* at = &transform; at; at = at->parent()) v = at->localRotation * Scale(at->localScale, v);
  return v;
}
bool Below(Vector3 a, Vector3 b) {
  return a.x < b.x && a.y < b.y && a.z < b.z;
}

constexpr Vector3 kTolerance = {CollisionUtil::TRUNCATE_EPSILON, CollisionUtil::TRUNCATE_EPSILON,
                                CollisionUtil::TRUNCATE_EPSILON};

}  // namespace

float CollisionUtil::RoundToTruncate(float f) {
  return static_cast<float>(std::nearbyint(static_cast<double>(f) * 10000) / 10000);
}
void CollisionUtil::TruncateDigit(Vector3& v) {
  v = {RoundToTruncate(v.x), RoundToTruncate(v.y), RoundToTruncate(v.z)};
}
void CollisionUtil::TruncateTransformDigit(Transform& t) {
  TruncateDigit(t.localPosition);
  TruncateDigit(t.localScale);
  Vector3 angles = t.localEulerAngles();
  TruncateDigit(angles);
  t.SetLocalEulerAngles(angles);
}

bool CollisionUtil::IsV3Same_Weak(Vector3 a, Vector3 b) {
  return Below(Absolute(a - b), {SAME_CP_EPSILON, SAME_CP_EPSILON, SAME_CP_EPSILON});
}
bool CollisionUtil::Contains(const Bounds& box, Vector3 v) {
  const Vector3 away = Absolute(v - box.center);
  return away.x <= box.extents.x && away.y <= box.extents.y && away.z <= box.extents.z;
}
bool CollisionUtil::WeakContains(const Bounds& box, Vector3 v) {
  return Below(box.min() - kTolerance, v) && Below(v, box.max() + kTolerance);
}
bool CollisionUtil::StrongContains(const Bounds& box, Vector3 v) {
  return Below(box.min() + kTolerance, v) && Below(v, box.max() - kTolerance);
}
bool CollisionUtil::StrongIntersect(const Bounds& a, const Bounds& b) {
  // Boxes from 0 to 1 and from 1 to 2 do not meet, as 1 < 0.9999 fails. An overlap must be deeper
  // than the tolerance on all three axes.
  return Below(a.min() + kTolerance, b.max()) && Below(b.min(), a.max() - kTolerance);
}
Bounds CollisionUtil::IntersectBounds(const Bounds& a, const Bounds& b) {
  const Vector3 minA = a.min(), minB = b.min(), maxA = a.max(), maxB = b.max();
  return Bounds::Between({std::max(minA.x, minB.x), std::max(minA.y, minB.y), std::max(minA.z, minB.z)},
                         {std::min(maxA.x, maxB.x), std::min(maxA.y, maxB.y), std::min(maxA.z, maxB.z)});
}
Vector3 CollisionUtil::RandomPointInBounds(const Bounds& box) {
  const Vector3 min = box.min(), max = box.max();
  const float x = engine::Random::Range(min.x, max.x), y = engine::Random::Range(min.y, max.y);
  return {x, y, engine::Random::Range(min.z, max.z)};
}
bool CollisionUtil::BoundsContain(const Bounds& a, const Bounds& b) {
  return Below(a.min() - kTolerance, b.min()) && Below(b.max(), a.max() + kTolerance);
}

Bounds CollisionUtil::TransformBounds(const Bounds& box, const Transform& t) {
  return sTransformBoundsAxisAlign ? TransformBoundsAxisAlign(box, t) : TransformBoundsOuter(box, t);
}
Bounds CollisionUtil::TransformBoundsOuter(const Bounds& box, const Transform& t) {
  Vector3 size;
  // Each full edge goes to the world alone and the absolute parts are summed, which gives the
  // upright box around the turned one. A 2 by 2 by 2 box turned 45 degrees about y measures 2.8284
  // in x and z, and still 2 in y.
  for (const Vector3 edge :
       {engine::kRight * box.extents.x, engine::kUp * box.extents.y, engine::kForward * box.extents.z}) {
    size += Absolute(VectorToWorld(t, edge * 2));
  }
  TruncateDigit(size);
  Vector3 center = t.ToWorld(box.center);
  TruncateDigit(center);
  return {center, size * 0.5f};
}
Bounds CollisionUtil::TransformBoundsAxisAlign(const Bounds& box, const Transform& t) {
  // Turns the size as a single vector, which suits quarter turns: 2, 1, 4 turned 90 degrees about
  // y becomes 4, 1, 2 once the signs are dropped.
  Vector3 size = Absolute(VectorToWorld(t, box.size()));
  TruncateDigit(size);
  Vector3 center = t.ToWorld(box.center);
  TruncateDigit(center);
  return {center, size * 0.5f};
}
void CollisionUtil::ScaleBoundsSize(Vector3& size, const Transform& t) {
  // Only the scale counts, not the turn. A mirrored axis has a negative scale and still gets a
  // positive size.
  size = Absolute(Scale(size, t.scale()));
  TruncateDigit(size);
}

void CollisionUtil::Vector3_ABS(Vector3& v) {
  v = Absolute(v);
}
bool CollisionUtil::IsFloat2NotZero(float a, float b) {
  return std::abs(a) > 0.00001f || std::abs(b) > 0.00001f;
}

}  // namespace Game::Logic::OfflineBattle
