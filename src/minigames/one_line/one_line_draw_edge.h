#pragma once

#include "engine/scene/component.h"

namespace engine {
class LineRenderer;
class Renderer;
class Spline;
}  // namespace engine

namespace Game::Logic {

/// A line of a figure between two dots, straight or curved. Its second material shows how much of it is drawn.
class OneLineDrawEdge final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;

  int begin = -1, end = -1;           // vertices of the graph
  bool directed = false;              // only from `begin` to `end`
  engine::Ptr<engine::Spline> curve;  // enabled while the edge is curved; a straight one has the same course
  engine::Ptr<engine::Spline> math;   // what is asked for places: the curve itself
  engine::Ptr<engine::LineRenderer> line;
  engine::Ptr<engine::Renderer> arrow;

  bool IsCurve() const;
  void ShowCurve(bool shown);
  void ShowLine(bool shown);
  void ShowArrow(bool shown);
  void ShowArrow(bool shown, Vector3 position, Quaternion rotation);
  /// Returns its length between these points, which are those of its dots.
  float GetDistance(Vector3 from, Vector3 to) const;
  /// Returns the place at that share of its length.
  Vector3 CalcByDistanceRatio(float ratio, bool useLocal) const;
  /// Draws only the stretch between these shares of its length.
  void SetClip(float low, float high);

  bool Touches(int vertex) const { return begin == vertex || end == vertex; }
  int OtherEnd(int vertex) const { return end == vertex ? begin : end; }

  static void Fields(auto& self, auto&& field) {
    field("begin", self.begin);
    field("end", self.end);
    field("directed", self.directed);
    field("curve", self.curve);
    field("math", self.math);
    field("line", self.line);
    field("arrow", self.arrow);
  }
};

}  // namespace Game::Logic
