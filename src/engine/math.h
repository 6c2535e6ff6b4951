#pragma once

#include <algorithm>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <type_traits>

/// Plain values with 32-bit floats. Left-handed: x right, y up, z forward; angles in degrees.
namespace engine {

inline constexpr float kDegreesToRadians = 0.017453292f;
inline constexpr float kRadiansToDegrees = 57.29578f;

inline float Clamp01(float value) {
  return value > 0 ? value < 1 ? value : 1 : 0;  // 0 for what is no number
}
inline float Lerp(float a, float b, float t) {
  return a + (b - a) * Clamp01(t);
}

// Scripts, content and servers may have set a number to anything. Whoever hands one on to a library, a loop or a sum
// over time takes it through these.

/// The nearest number of the range; `least` for what is no number.
template <std::floating_point T>
constexpr T Within(T value, std::type_identity_t<T> least, std::type_identity_t<T> most) {
  return value > least ? std::min(value, most) : least;
}

struct Vector2 {
  static constexpr bool kWhole = true;  // see core/record_value.h
  float x = 0, y = 0;

  friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vector2 operator*(Vector2 a, float k) { return {a.x * k, a.y * k}; }
  friend bool operator==(Vector2, Vector2) = default;
  float Length() const { return std::sqrt(x * x + y * y); }

  static void Fields(auto& self, auto&& field) {
    field("x", self.x);
    field("y", self.y);
  }
};

struct Vector3 {
  static constexpr bool kWhole = true;  // see core/record_value.h
  float x = 0, y = 0, z = 0;

  Vector3& operator+=(Vector3 b) { return *this = *this + b; }
  Vector3& operator-=(Vector3 b) { return *this = *this - b; }
  Vector3& operator*=(float k) { return *this = *this * k; }
  friend Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vector3 operator-(Vector3 a) { return {-a.x, -a.y, -a.z}; }
  friend Vector3 operator*(Vector3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
  friend Vector3 operator/(Vector3 a, float k) { return {a.x / k, a.y / k, a.z / k}; }
  friend bool operator==(Vector3, Vector3) = default;

  float SquaredLength() const { return x * x + y * y + z * z; }
  float Length() const { return std::sqrt(SquaredLength()); }
  /// Length 1; zero for a vector too short to have a direction.
  Vector3 Normalized() const {
    const float length = Length();
    return length > 1e-5f ? *this / length : Vector3();
  }

  static void Fields(auto& self, auto&& field) {
    field("x", self.x);
    field("y", self.y);
    field("z", self.z);
  }
};

inline constexpr Vector3 kUp{0, 1, 0}, kForward{0, 0, 1}, kRight{1, 0, 0}, kOne{1, 1, 1};

inline float Dot(Vector3 a, Vector3 b) {
  return a.x * b.x + a.y * b.y + a.z * b.z;
}
inline Vector3 Cross(Vector3 a, Vector3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
/// Part by part.
inline Vector3 Scale(Vector3 a, Vector3 b) {
  return {a.x * b.x, a.y * b.y, a.z * b.z};
}
inline float Distance(Vector3 a, Vector3 b) {
  return (a - b).Length();
}
inline Vector3 Lerp(Vector3 a, Vector3 b, float t) {
  return a + (b - a) * Clamp01(t);
}
/// Each part between -most and most; 0 for one that is no number.
inline Vector3 Within(Vector3 value, float most) {
  const auto part = [most](float number) { return std::isnan(number) ? 0 : std::clamp(number, -most, most); };
  return {part(value.x), part(value.y), part(value.z)};
}
inline Vector2 Within(Vector2 value, float most) {
  const Vector3 within = Within(Vector3{value.x, value.y, 0}, most);
  return {within.x, within.y};
}
/// Between 0 and 180; 0 when either is zero.
inline float Angle(Vector3 a, Vector3 b) {
  const float lengths = std::sqrt(a.SquaredLength() * b.SquaredLength());
  if (lengths < 1e-15f) return 0;
  return std::acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * kRadiansToDegrees;
}
/// At most `step` closer to the target, never past it.
inline Vector3 MoveTowards(Vector3 from, Vector3 to, float step) {
  const Vector3 way = to - from;
  const float length = way.Length();
  return length <= step || length == 0 ? to : from + way * (step / length);
}

struct Vector4 {
  static constexpr bool kWhole = true;  // see core/record_value.h
  float x = 0, y = 0, z = 0, w = 0;

  friend bool operator==(Vector4, Vector4) = default;

  static void Fields(auto& self, auto&& field) {
    field("x", self.x);
    field("y", self.y);
    field("z", self.z);
    field("w", self.w);
  }
};

/// A rotation.
struct Quaternion {
  static constexpr bool kWhole = true;  // see core/record_value.h
  float x = 0, y = 0, z = 0, w = 1;

  /// Turned about z, then x, then y.
  static Quaternion Euler(Vector3 degrees);
  static Quaternion AngleAxis(float degrees, Vector3 axis);
  /// Turns forward to `direction` and up as near as possible to `up`; none for a zero direction.
  static Quaternion LookRotation(Vector3 direction, Vector3 up = kUp);

  /// Each 0 <= angle < 360.
  Vector3 EulerAngles() const;
  Quaternion Inverse() const { return {-x, -y, -z, w}; }
  Quaternion Normalized() const;  // none for one that is no rotation

  friend Quaternion operator*(Quaternion a, Quaternion b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
  }
  friend Vector3 operator*(Quaternion q, Vector3 v) {
    const Vector3 axis{q.x, q.y, q.z};
    const Vector3 t = Cross(axis, v) * 2;
    return v + t * q.w + Cross(axis, t);
  }
  friend bool operator==(Quaternion, Quaternion) = default;

  static void Fields(auto& self, auto&& field) {
    field("x", self.x);
    field("y", self.y);
    field("z", self.z);
    field("w", self.w);
  }
};

inline float Dot(Quaternion a, Quaternion b) {
  return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}
/// The degrees by which one must be turned to become the other.
float Angle(Quaternion a, Quaternion b);
Quaternion Slerp(Quaternion a, Quaternion b, float t);

/// Channels from 0 to 1.
struct Color {
  static constexpr bool kWhole = true;  // see core/record_value.h
  float r = 0, g = 0, b = 0, a = 1;

  friend bool operator==(Color, Color) = default;

  static void Fields(auto& self, auto&& field) {
    field("r", self.r);
    field("g", self.g);
    field("b", self.b);
    field("a", self.a);
  }
};

inline Color Lerp(Color a, Color b, float t) {
  return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

}  // namespace engine
