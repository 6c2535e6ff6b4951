#include "engine/slerp.h"

namespace engine {

namespace {

/// Returns the axis around which `a` turns into `b`; for opposite directions the most upright one, as figures turn.
Vector3 Axis(Vector3 a, Vector3 b) {
  const Vector3 axis = Cross(a, b).Normalized();
  if (axis != Vector3()) return axis;
  return Cross(Cross(a, std::abs(a.y) < 0.9f * a.Length() ? kUp : kRight), a).Normalized();
}

}  // namespace

Vector3 Slerp(Vector3 a, Vector3 b, float t) {
  t = Clamp01(t);
  const float from = a.Length(), to = b.Length(), angle = Angle(a, b);
  if (from < 1e-5f || to < 1e-5f || angle < 1e-3f) return Lerp(a, b, t);
  return Quaternion::AngleAxis(angle * t, Axis(a, b)) * (a / from) * (from + (to - from) * t);
}

Quaternion TurnOnto(Vector3 from, Vector3 to) {
  const float angle = Angle(from, to);
  return angle < 1e-3f ? Quaternion() : Quaternion::AngleAxis(angle, Axis(from.Normalized(), to.Normalized()));
}

}  // namespace engine
