#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "minigames/one_line/one_line_draw_edge.h"
#include "minigames/one_line/one_line_draw_vertex.h"
#include "minigames/one_line/one_line_level.h"

namespace Game::Logic {

/// A figure of dots and lines. Its parts lie below it and are named by their places in the lists. The lines stand in
/// the order and direction of a solution.
class OneLineDrawGraph final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  using Level = OneLineLevel;
  using Edge = OneLineLevel::Edge;
  using CurvePoint = OneLineLevel::CurvePoint;

  engine::Ptr<OneLineDrawVertex> vertexTmpl;
  engine::Ptr<OneLineDrawEdge> edgeTmpl;
  engine::Color dotColor, lineColor, lineLinkedColor;  // the last is that of what is drawn
  std::vector<engine::Ptr<OneLineDrawVertex>> vertexList;
  std::vector<engine::Ptr<OneLineDrawEdge>> edgeList;
  std::vector<int> hintVertexList;  // in the order in which the hint shows them

  void AddVertex(Vector3 localPos);
  void AddEdge(int begin, int end, bool directed);
  /// Adds a line that is a curve through the points.
  void AddEdge(int begin, int end, bool directed, const std::vector<CurvePoint>& curvePts);
  /// Adds a line as the template has it.
  void AddEdgeForEdit(int begin, int end);
  /// Returns the first line from one to the other, in this order; -1 when there is none.
  int GetEdgeIdx(int begin, int end) const;
  /// Removes a dot with all its lines.
  void RemoveVertex(int idx);
  void RemoveEdge(int eIdx);
  void RemoveAllVertex();
  void RemoveAllEdge();
  void Clear();

  void ApplyName();
  void ApplyVertexColor(int vertex, engine::Color color);
  static void ApplyEdgeColor(OneLineDrawEdge& edge, engine::Color color, engine::Color linked, engine::Color arrow);
  /// Makes the line's curve the straight way between the points.
  static void AddDftCurvePoint(OneLineDrawEdge& edge, Vector3 begin, Vector3 end);
  std::pair<Vector3, engine::Quaternion> GetArrowPosRot(const OneLineDrawEdge& edge) const;
  Vector3 PlaceOf(int vertex) const;  // in the world

  void SaveToTxt(const std::string& path) const;
  /// Shows the figure of a text in place of what there was. What is wrong with the text is logged, and left out; false
  /// when anything was. A text that is no level at all changes nothing.
  bool LoadFromTxt(std::string_view txt);

  static void Fields(auto& self, auto&& field) {
    field("vertexTmpl", self.vertexTmpl);
    field("edgeTmpl", self.edgeTmpl);
    field("dotColor", self.dotColor);
    field("lineColor", self.lineColor);
    field("lineLinkedColor", self.lineLinkedColor);
    field("vertexList", self.vertexList);
    field("edgeList", self.edgeList);
    field("hintVertexList", self.hintVertexList);
  }

 private:
  OneLineDrawEdge* CloneEdge(int begin, int end);
  void Finish(OneLineDrawEdge& edge);
  Level ToLevel() const;
};

}  // namespace Game::Logic
