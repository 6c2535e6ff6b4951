#pragma once

#include "engine/math.h"

namespace engine {

/// A box along the axes.
struct Bounds {
  Vector3 center, extents;  // half its size

  static Bounds Between(Vector3 min, Vector3 max) { return {(min + max) * 0.5f, (max - min) * 0.5f}; }
  Vector3 min() const { return center - extents; }
  Vector3 max() const { return center + extents; }
  Vector3 size() const { return extents * 2; }

  friend bool operator==(const Bounds&, const Bounds&) = default;

  static void Fields(auto& self, auto&& field) {
    field("center", self.center);
    field("extents", self.extents);
  }
};

/// Bounds that grow with each point.
class GrowingBounds {
 public:
  void Add(Vector3 point) {
    min_ = any_ ? Vector3{std::min(min_.x, point.x), std::min(min_.y, point.y), std::min(min_.z, point.z)} : point;
    max_ = any_ ? Vector3{std::max(max_.x, point.x), std::max(max_.y, point.y), std::max(max_.z, point.z)} : point;
    any_ = true;
  }
  /// Empty, at the origin, without any point.
  Bounds result() const { return Bounds::Between(min_, max_); }

 private:
  Vector3 min_, max_;
  bool any_ = false;
};

}  // namespace engine
