#include "engine/math.h"

namespace engine {
namespace {

float Positive(float degrees) {
  const float angle = std::fmod(degrees, 360.0f);
  const float positive = angle < 0 ? angle + 360 : angle;
  return positive >= 360 ? 0 : positive;
}

}  // namespace

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis) {
  const Vector3 unit = axis.Normalized();
  if (unit == Vector3()) return {};
  const float half = degrees * kDegreesToRadians / 2;
  const Vector3 part = unit * std::sin(half);
  return {part.x, part.y, part.z, std::cos(half)};
}

Quaternion Quaternion::Euler(Vector3 degrees) {
  const Vector3 half = degrees * (kDegreesToRadians / 2);
  const Vector3 sine{std::sin(half.x), std::sin(half.y), std::sin(half.z)};
  const Vector3 cosine{std::cos(half.x), std::cos(half.y), std::cos(half.z)};
  // The product of the three turns, without what is 0 in them: first those about y and x.
  const Quaternion both{cosine.y * sine.x, sine.y * cosine.x, -sine.y * sine.x, cosine.y * cosine.x};
  return {both.x * cosine.z + both.y * sine.z, both.y * cosine.z - both.x * sine.z, both.w * sine.z + both.z * cosine.z,
          both.w * cosine.z - both.z * sine.z};
}

Quaternion Quaternion::LookRotation(Vector3 direction, Vector3 up) {
  const Vector3 forward = direction.Normalized();
  if (forward == Vector3()) return {};
  Vector3 right = Cross(up, forward).Normalized();
  if (right == Vector3()) right = Cross(std::abs(forward.y) > 0.9f ? kForward : kUp, forward).Normalized();
  const Vector3 above = Cross(forward, right);
  // The rotation whose matrix has these three as columns; the largest component is taken first, for precision.
  const float trace = right.x + above.y + forward.z;
  if (trace > 0) {
    const float s = std::sqrt(trace + 1) * 2;
    return {(above.z - forward.y) / s, (forward.x - right.z) / s, (right.y - above.x) / s, s / 4};
  }
  if (right.x > above.y && right.x > forward.z) {
    const float s = std::sqrt(1 + right.x - above.y - forward.z) * 2;
    return {s / 4, (above.x + right.y) / s, (forward.x + right.z) / s, (above.z - forward.y) / s};
  }
  if (above.y > forward.z) {
    const float s = std::sqrt(1 + above.y - right.x - forward.z) * 2;
    return {(above.x + right.y) / s, s / 4, (forward.y + above.z) / s, (forward.x - right.z) / s};
  }
  const float s = std::sqrt(1 + forward.z - right.x - above.y) * 2;
  return {(forward.x + right.z) / s, (forward.y + above.z) / s, s / 4, (right.y - above.x) / s};
}

Vector3 Quaternion::EulerAngles() const {
  const float sine = std::clamp(2 * (w * x - y * z), -1.0f, 1.0f);  // of the turn about x
  Vector3 angles;
  angles.x = std::asin(sine);
  if (std::abs(sine) > 0.999999f) {  // looking straight up or down: all the rest counts as a turn about y
    angles.y = 2 * std::atan2(y, w);
  } else {
    angles.y = std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y));
    angles.z = std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z));
  }
  angles *= kRadiansToDegrees;
  return {Positive(angles.x), Positive(angles.y), Positive(angles.z)};
}

Quaternion Quaternion::Normalized() const {
  const float length = std::sqrt(Dot(*this, *this));
  const bool turns = length > 1e-5f && std::isfinite(length);
  return turns ? Quaternion{x / length, y / length, z / length, w / length} : Quaternion();
}

float Angle(Quaternion a, Quaternion b) {
  const float dot = std::min(std::abs(Dot(a, b)), 1.0f);
  return dot > 0.999999f ? 0 : std::acos(dot) * 2 * kRadiansToDegrees;
}

Quaternion Slerp(Quaternion a, Quaternion b, float t) {
  t = Clamp01(t);
  float dot = Dot(a, b);
  const float sign = dot < 0 ? -1.0f : 1.0f;  // the shorter way round
  dot *= sign;
  float from = 1 - t, to = t;
  if (dot < 0.9995f) {
    const float angle = std::acos(dot);
    from = std::sin(from * angle) / std::sin(angle);
    to = std::sin(to * angle) / std::sin(angle);
  }
  to *= sign;
  return Quaternion{a.x * from + b.x * to, a.y * from + b.y * to, a.z * from + b.z * to, a.w * from + b.w * to}
      .Normalized();
}

}  // namespace engine
