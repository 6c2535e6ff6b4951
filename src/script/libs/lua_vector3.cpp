/*
 * Gives scripts vector arithmetic as the global table LuaVector3. Each entry is a small function
 * without state; Library reads its arguments from the Lua stack and pushes its result.
 */
#include "engine/math.h"
#include "script/libs/libraries.h"

namespace script {
namespace {

using engine::Vector2, engine::Vector3;

// Compares the squared distance, which needs no root: the limit is a distance of about 0.00001.
// Vectors 0.000005 apart are equal, as 2.5e-11 is below it.
constexpr auto kEqual = [](Vector3 a, Vector3 b) { return (a - b).SquaredLength() <= 9.9999994e-11f; };
/// Vectors of either kind.
template <class V>
constexpr auto kRotate = [](V vector, float degrees) {
  // The z of a Vector3 is dropped before turning, so both forms give the same result for the same
  // x and y.
  const Vector3 turned = engine::Quaternion::AngleAxis(degrees, engine::kForward) * Vector3{vector.x, vector.y, 0};
  return Vector2{turned.x, turned.y};
};
// Takes six plain numbers, three for each vector.
constexpr auto kAngle = [](float ax, float ay, float az, float bx, float by, float bz) {
  return engine::Angle(Vector3{ax, ay, az}, Vector3{bx, by, bz});
};
constexpr auto kAsTable = [](Vector3 vector) { return core::ToMap(vector); };

}  // namespace

void AddLuaVector3(lua_State* lua) {
  Library(lua, "LuaVector3")
      .Function<[](float x, float y, float z) {
        return Vector3{x, y, z};
      }>("Create")
      .Function<kAsTable>("Vector3")
      .Function<[](Vector3 vector) { return vector.Length(); }>("GetMagnitude")
      .Function<[](Vector3 vector) { return vector.Normalized(); }>("Normalize")
      .Function<[](Vector3 vector) { return vector.x; }>("x")
      .Function<[](Vector3 vector) { return vector.y; }>("y")
      .Function<[](Vector3 vector) { return vector.z; }>("z")
      .Function<kEqual>("Equal")
      .Function<[](float x, float y) {
        return Vector2{x, y};
      }>("GetVector2")
      .Function<kRotate<Vector3>, kRotate<Vector2>>("Rotate")
      .Function<kAngle>("Angle")
      .Function<[](Vector3 a, Vector3 b) { return a + b; }>("Add")
      .Function<[](Vector3 a, Vector3 b) { return a - b; }>("Sub")
      .Function<[](Vector3 a, float factor) { return a * factor; }>("multNum");
}

}  // namespace script
