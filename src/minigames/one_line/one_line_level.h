#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"

namespace Game::Logic {

/// A figure as its text, which is JSON, has it. What the text leaves out or has as null is empty, and colours are
/// clear.
struct OneLineLevel {
  struct Point {
    float x = 0, y = 0, z = 0;

    Point() = default;
    Point(engine::Vector3 from) : x(from.x), y(from.y), z(from.z) {}
    operator engine::Vector3() const { return {x, y, z}; }
    static void Fields(auto& self, auto&& field) {
      field("x", self.x);
      field("y", self.y);
      field("z", self.z);
    }
  };
  struct Tint {
    float r = 0, g = 0, b = 0, a = 0;

    Tint() = default;
    Tint(engine::Color from) : r(from.r), g(from.g), b(from.b), a(from.a) {}
    operator engine::Color() const { return {r, g, b, a}; }
    static void Fields(auto& self, auto&& field) {
      field("r", self.r);
      field("g", self.g);
      field("b", self.b);
      field("a", self.a);
    }
  };
  struct CurvePoint {
    Point pos, ctrl0, ctrl1;  // the handles are relative to the place, and mirror each other

    static void Fields(auto& self, auto&& field) {
      field("pos", self.pos);
      field("ctrl0", self.ctrl0);
      field("ctrl1", self.ctrl1);
    }
  };
  struct Edge {
    int begin = 0, end = 0;  // vertices
    bool directed = false;
    std::vector<CurvePoint> curvePts;  // none: straight

    static void Fields(auto& self, auto&& field) {
      field("begin", self.begin);
      field("end", self.end);
      field("directed", self.directed);
      field("curvePts", self.curvePts);
    }
  };

  std::vector<Point> vertexList;
  std::vector<Edge> edgeList;
  Tint dotColor, lineColor, lineLinkedColor;
  std::vector<int> hintVertexList;

  static void Fields(auto& self, auto&& field) {
    field("vertexList", self.vertexList);
    field("edgeList", self.edgeList);
    field("dotColor", self.dotColor);
    field("lineColor", self.lineColor);
    field("lineLinkedColor", self.lineLinkedColor);
    field("hintVertexList", self.hintVertexList);
  }

  /// Reads a level. What makes no sense is left out and said in `faults`, a line each that begins with the number of
  /// the text's line: "12: edge 3 leads to vertex 9, and there are 5". Throws std::exception for what is no level at
  /// all.
  static OneLineLevel Read(std::string_view text, std::vector<std::string>& faults);
  std::string Write() const;
};

}  // namespace Game::Logic
