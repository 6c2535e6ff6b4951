#pragma once

#include <cmath>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"
#include "engine/random.h"

namespace Game::Common {

/// Geometry on the ground, seen from above where nothing else is said, and numbers from texts. Angles are in degrees,
/// counted from +x towards +z.
class MathUtils {
 public:
  using Vector3 = engine::Vector3;

  static Vector3 CalculateDegreeDirection(float degree) { return AngleToVector3(degree); }
  static Vector3 AngleToVector3(float angle);
  static float Vector3ToAngle(Vector3 dir);
  static Vector3 RotateAround(Vector3 position, Vector3 pivot, float angle, Vector3 axis);

  static float CalculateDistance(Vector3 v1, Vector3 v2) { return std::hypot(v1.x - v2.x, v1.z - v2.z); }
  static float Distance(Vector3 a, Vector3 b) { return CalculateDistance(a, b); }
  /// Returns the larger of the distances along x and z.
  static float GetDistanceProx(Vector3 pos1, Vector3 pos2);

  static bool IsEquals(float v1, float v2) { return IsEqualsRange(v1, v2, 0.0001f); }
  static bool IsEquals(Vector3 v1, Vector3 v2) { return IsEqualsRange(v1, v2, 0.0001f); }
  static bool IsEquals(engine::Color v1, engine::Color v2);
  static bool IsEqualsRange(float v1, float v2, float range) { return std::abs(v1 - v2) < range; }
  static bool IsEqualsRange(Vector3 v1, Vector3 v2, float range);
  static bool IfValueApproximate(float a, float b, float threshold = 0.001f) { return std::abs(a - b) <= threshold; }
  static bool IfValueApproximate(Vector3 a, Vector3 b, float threshold = 0.01f);
  static bool IfValueApproximateConsiderY(Vector3 a, Vector3 b);

  template <class T>
  static T Clamp(T value, T minValue, T maxValue) {
    return value < minValue ? minValue : value > maxValue ? maxValue : value;
  }
  /// Returns a number between both. Of whole numbers the upper end is left out.
  static float Random(float min, float max) { return engine::Random::Range(min, max); }
  static int Random(int min, int max) { return engine::Random::Range(min, max); }

  /// Whether the target lies within `radius` and at most half of `angle` off the forward direction.
  static bool IsInSector(Vector3 startPos, Vector3 forward, float radius, float angle, Vector3 targetPos);
  /// Whether the target lies on a strip that reaches `height` ahead, and behind the start without end.
  static bool IsInRect(Vector3 startPos, Vector3 forward, float width, float height, Vector3 targetPos);

  // Thousandths.
  static int FLOAT2INT(float val) { return static_cast<int>(val * 1000); }
  static float INT2FLOAT(int val) { return static_cast<float>(val) * 0.001f; }

  // From texts. A part that is no number counts as 0 where nothing else is said.
  /// Reads "1,2,3"; zero for any other count. Throws std::invalid_argument for a part that is no number.
  static Vector3 StringToVector3(std::string_view value);
  /// Reads "1:2:3"; parts that are missing are those of the default.
  static Vector3 GetVector3ByString(std::string_view str, Vector3 defaultValue);
  static int GetIntByString(std::string_view str, int defaultValue);
  static float GetFloatByString(std::string_view str, float defaultValue);
  /// Whether the number in it is not 0.
  static bool GetBooleanByString(std::string_view str, bool defaultValue);
  // Parts between colons; nothing for an empty text.
  static std::optional<std::vector<int>> GetIntArr(std::string_view str);
  static std::optional<std::vector<float>> GetFloatArr(std::string_view str);
  static std::optional<std::vector<std::string>> GetStringArr(std::string_view str);
  /// Writes "x:1.00,y:2.00,z:3.00" for the format "F2"; without one as short as possible.
  static std::string VectorToString(Vector3 vector, std::string_view format = {});
};

}  // namespace Game::Common
