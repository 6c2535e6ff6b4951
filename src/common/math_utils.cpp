/*
 * Computes angles, distances and hit areas on the ground plane, and turns texts into numbers and
 * vectors. The range and sector tests build on the scalar comparisons of the header or on a way
 * flattened by OnGround. Text parsing goes through Split; a part that cannot be read becomes 0,
 * except in StringToVector3, which uses the strict parser. Nothing here keeps state, so calls may
 * come in any order.
 */
#include "common/math_utils.h"

#include <algorithm>

#include "core/format_text.h"
#include "core/parse.h"

namespace Game::Common {

using engine::Vector3;

namespace {

Vector3 OnGround(Vector3 vector) {
  return {vector.x, 0, vector.z};
}

// Empty parts are kept: "1::2" gives three parts, and an empty text gives one empty part. At the
// last part `end` is npos, and substr cuts the excessive length down to the rest of the text.
std::vector<std::string> Split(std::string_view text, char at) {
  std::vector<std::string> parts;
  for (std::size_t from = 0, end = 0; end != text.npos; from = end + 1) {
    end = text.find(at, from);
    parts.emplace_back(text.substr(from, end - from));
  }
  return parts;
}

template <class T>
std::optional<std::vector<T>> Numbers(std::string_view text) {
  if (text.empty()) return std::nullopt;
  std::vector<T> numbers;
  for (const std::string& part : Split(text, ':')) numbers.push_back(core::TryParseNumber<T>(part).value_or(T()));
  return numbers;
}

}  // namespace

Vector3 MathUtils::AngleToVector3(float angle) {
  const float radians = angle * engine::kDegreesToRadians;
  return {std::cos(radians), 0, std::sin(radians)};
}

float MathUtils::Vector3ToAngle(Vector3 dir) {
  // The yaw of a look rotation counts from +z towards +x, so 90 minus it counts from +x towards
  // +z: +z has yaw 0 and gives 90, +x has yaw 90 and gives 0.
  return 90 - engine::Quaternion::LookRotation(dir).EulerAngles().y;
}

Vector3 MathUtils::RotateAround(Vector3 position, Vector3 pivot, float angle, Vector3 axis) {
  return pivot + engine::Quaternion::AngleAxis(angle, axis) * (position - pivot);
}

float MathUtils::GetDistanceProx(Vector3 pos1, Vector3 pos2) {
  // From (0, 0, 0) to (3, 9, 4) this is 4, while CalculateDistance gives 5; the height counts in
  // neither.
  return std::max(std::abs(pos1.x - pos2.x), std::abs(pos1.z - pos2.z));
}

bool MathUtils::IsEquals(engine::Color v1, engine::Color v2) {
  return IsEquals(v1.r, v2.r) && IsEquals(v1.g, v2.g) && IsEquals(v1.b, v2.b) && IsEquals(v1.a, v2.a);
}
bool MathUtils::IsEqualsRange(Vector3 v1, Vector3 v2, float range) {
  return IsEqualsRange(v1.x, v2.x, range) && IsEqualsRange(v1.y, v2.y, range) && IsEqualsRange(v1.z, v2.z, range);
}
bool MathUtils::IfValueApproximate(Vector3 a, Vector3 b, float threshold) {
  return IfValueApproximate(a.x, b.x, threshold) && IfValueApproximate(a.z, b.z, threshold);
}
bool MathUtils::IfValueApproximateConsiderY(Vector3 a, Vector3 b) {
  // The limit for y is passed because the overload for single numbers defaults to 0.001, not to
  // the 0.01 that x and z get here.
  return IfValueApproximate(a, b) && IfValueApproximate(a.y, b.y, 0.01f);
}

bool MathUtils::IsInSector(Vector3 startPos, Vector3 forward, float radius, float angle, Vector3 targetPos) {
  const Vector3 way = OnGround(targetPos - startPos);
  const float distance = way.Length();
  if (distance > radius) return false;
  // A target on the start itself has no direction to normalize, so it counts as inside. Otherwise
  // an angle of 90 admits 45 degrees to either side.
  return distance <= 1e-5f || engine::Angle(way.Normalized(), forward.Normalized()) <= angle / 2;
}

bool MathUtils::IsInRect(Vector3 startPos, Vector3 forward, float width, float height, Vector3 targetPos) {
  const Vector3 ahead = forward.Normalized(), way = OnGround(targetPos - startPos);
  if (engine::Dot(way, ahead) > height) return false;
  // The cross product with up points sideways, so the dot product is the offset from the middle
  // line; a width of 4 admits 2 to either side.
  return std::abs(engine::Dot(way, engine::Cross(ahead, engine::kUp).Normalized())) <= width / 2;
}

Vector3 MathUtils::StringToVector3(std::string_view value) {
  const std::vector<std::string> parts = Split(value, ',');
  // The count is checked before any part is parsed, so "a,b" gives zero and does not throw.
  if (parts.size() != 3) return {};
  return {core::ParseNumber<float>(parts[0]), core::ParseNumber<float>(parts[1]), core::ParseNumber<float>(parts[2])};
}

Vector3 MathUtils::GetVector3ByString(std::string_view str, Vector3 defaultValue) {
  if (str.empty()) return defaultValue;
  const std::vector<std::string> parts = Split(str, ':');
  const auto part = [&](std::size_t i, float missing) {
    // A part that is there but unreadable is 0, not the default: with the default (1, 2, 3), "5"
    // gives (5, 2, 3) and "5::7" gives (5, 0, 7).
    return i < parts.size() ? GetFloatByString(parts[i], 0) : missing;
  };
  return {part(0, defaultValue.x), part(1, defaultValue.y), part(2, defaultValue.z)};
}

int MathUtils::GetIntByString(std::string_view str, int defaultValue) {
  return core::TryParseNumber<int>(str).value_or(defaultValue);
}
float MathUtils::GetFloatByString(std::string_view str, float defaultValue) {
  return core::TryParseNumber<float>(str).value_or(defaultValue);
}
bool MathUtils::GetBooleanByString(std::string_view str, bool defaultValue) {
  return GetIntByString(str, defaultValue) != 0;
}

std::optional<std::vector<int>> MathUtils::GetIntArr(std::string_view str) {
  return Numbers<int>(str);
}
std::optional<std::vector<float>> MathUtils::GetFloatArr(std::string_view str) {
  return Numbers<float>(str);
}
std::optional<std::vector<std::string>> MathUtils::GetStringArr(std::string_view str) {
  if (str.empty()) return std::nullopt;
  return Split(str, ':');
}

std::string MathUtils::VectorToString(Vector3 vector, std::string_view format) {
  // For "F2" the whole pattern becomes "x:{0:F2},y:{1:F2},z:{2:F2}".
  const std::string end = ":" + std::string(format) + "}";
  return core::FormatText("x:{0" + end + ",y:{1" + end + ",z:{2" + end, {vector.x, vector.y, vector.z});
}

}  // namespace Game::Common
