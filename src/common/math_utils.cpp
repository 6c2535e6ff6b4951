#include "common/math_utils.h"

namespace Game::Common {

using engine::Vector3;

namespace {

Vector3 OnGround(Vector3 vector) {
  return {vector.x, 0, vector.z};
}

}  // namespace

Vector3 MathUtils::AngleToVector3(float angle) {
  const float radians = angle * engine::kDegreesToRadians;
  return {std::cos(radians), 0, std::sin(radians)};
}

float MathUtils::Vector3ToAngle(Vector3 dir) {
  return 90 - engine::Quaternion::LookRotation(dir).EulerAngles().y;
}

bool MathUtils::IsInSector(Vector3 startPos, Vector3 forward, float radius, float angle, Vector3 targetPos) {
  const Vector3 way = OnGround(targetPos - startPos);
  const float distance = way.Length();
  if (distance > radius) return false;
  return distance <= 1e-5f || engine::Angle(way.Normalized(), forward.Normalized()) <= angle / 2;
}

bool MathUtils::IsInRect(Vector3 startPos, Vector3 forward, float width, float height, Vector3 targetPos) {
  const Vector3 ahead = forward.Normalized(), way = OnGround(targetPos - startPos);
  if (engine::Dot(way, ahead) > height) return false;
  return std::abs(engine::Dot(way, engine::Cross(ahead, engine::kUp).Normalized())) <= width / 2;
}

}  // namespace Game::Common
