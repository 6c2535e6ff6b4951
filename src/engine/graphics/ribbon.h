#pragma once

#include <cstring>
#include <vector>

#include "engine/graphics/renderer.h"

namespace engine {

/// A band through points, always with its broad side to the camera.
class Ribbon : public Renderer {
 public:
  float startWidth = 0.1f, endWidth = 0.1f;
  Color startColor{1, 1, 1, 1}, endColor{1, 1, 1, 1};

  void OnCreate() override { mesh = &band_; }
  void OnWillDraw(const Camera& camera, const Matrix& place) override;

  static void Fields(auto& self, auto&& field) {
    Renderer::Fields(self, field);
    field("startWidth", self.startWidth);
    field("endWidth", self.endWidth);
    field("startColor", self.startColor);
    field("endColor", self.endColor);
  }

 protected:
  /// Leads the band through these points from now on. Returns what is around it.
  Bounds Lead(const std::vector<Vector3>& points) const;

 private:
  /// What its shape depends on besides its points.
  struct Form {
    Vector3 eye;  // in the world
    Matrix place;
    float startWidth, endWidth;
    Color startColor, endColor;
    /// Bit for bit, which is quick to see.
    friend bool operator==(const Form& a, const Form& b) { return std::memcmp(&a, &b, sizeof a) == 0; }
  };

  Mesh band_;
  Form form_{};                       // of what is in the mesh
  mutable std::vector<Vector3> way_;  // its points
  mutable Bounds around_;             // these
  mutable bool isFilled_ = false;     // with them
};

/// Through points that are set.
class LineRenderer final : public Ribbon {
 public:
  static constexpr int kMostPoints = 10'000;  // that effects lay, whatever their content says

  std::vector<Vector3> points;
  bool loop = false;          // back to the first point
  bool useWorldSpace = true;  // otherwise the points move with the object

  bool inWorld() const override { return useWorldSpace; }
  Bounds localBounds() const override;

  static void Fields(auto& self, auto&& field) {
    Ribbon::Fields(self, field);
    field("points", self.points);
    field("loop", self.loop);
    field("useWorldSpace", self.useWorldSpace);
  }
};

/// Behind an object that moves.
class TrailRenderer final : public Ribbon {
 public:
  float time = 0.5f;  // seconds that each point stays
  float minVertexDistance = 0.05f;
  bool emitting = true;

  void Clear() { points_.clear(); }
  /// As if the object had come along there.
  void AddPoints(const std::vector<Vector3>& points);

  bool inWorld() const override { return true; }
  Bounds localBounds() const override { return Lead(points()); }
  void OnLateUpdate() override;
  /// The newest first.
  std::vector<Vector3> points() const;

  static void Fields(auto& self, auto&& field) {
    Ribbon::Fields(self, field);
    field("time", self.time);
    field("minVertexDistance", self.minVertexDistance);
    field("emitting", self.emitting);
  }

 private:
  struct Point {
    Vector3 place;
    float age;
  };
  std::vector<Point> points_;  // the newest last
};

}  // namespace engine
