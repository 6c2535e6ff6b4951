#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

namespace engine {

/// A point that a curve passes. Its handles, relative to it, say how the curve comes and goes; they mirror each other.
struct SplinePoint {
  Vector3 position, handle;  // the handle is the one that leads on

  Vector3 handleBefore() const { return -handle; }

  friend bool operator==(const SplinePoint&, const SplinePoint&) = default;
  static void Fields(auto& self, auto&& field) {
    field("position", self.position);
    field("handle", self.handle);
  }
};

/// A curve in its object's space. A place on it is said as a fraction of its length, from 0 to 1. Answers while
/// disabled, too.
class Spline final : public Component {
 public:
  std::vector<SplinePoint> points;

  void AddPoint(SplinePoint point) { points.push_back(point); }
  int count() const { return static_cast<int>(points.size()); }

  float length() const;  // in its object's space
  Vector3 LocalPointAt(float fraction) const;
  Vector3 PointAt(float fraction) const { return transform().ToWorld(LocalPointAt(fraction)); }
  /// Returns where it leads there, in the world; its length is 1.
  Vector3 TangentAt(float fraction) const;

  static void Fields(auto& self, auto&& field) { field("points", self.points); }

 private:
  struct Mark {
    float way;  // from the beginning
    Vector3 place;
  };
  /// The curve as short straight pieces, made anew when a point has changed.
  const std::vector<Mark>& Marks() const;
  std::size_t MarkAfter(float way) const;

  mutable std::vector<SplinePoint> known_;
  mutable std::vector<Mark> marks_;
};

}  // namespace engine
