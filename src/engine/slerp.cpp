#include "engine/slerp.h"

namespace engine {

Vector3 Slerp(Vector3 a, Vector3 b, float t) {
  t = Clamp01(t);
  const float from = a.Length(), to = b.Length(), angle = Angle(a, b);
  if (from < 1e-5f || to < 1e-5f || angle < 1e-3f) return Lerp(a, b, t);
  Vector3 axis = Cross(a, b).Normalized();
  if (axis == Vector3()) axis = Cross(a, std::abs(a.y) < 0.9f * from ? kUp : kRight).Normalized();  // opposite ways
  return Quaternion::AngleAxis(angle * t, axis) * (a / from) * (from + (to - from) * t);
}

}  // namespace engine
