/*
 * Builds, edits, reads and writes the figure shown on the board. Adding clones a template below
 * the graph and appends the copy; removing destroys the object and erases its entry. Edges refer
 * to dots by index in vertexList, so dots are placed before edges, and a removal renumbers what is
 * left. New edges go through CloneEdge, get their course, and end in Finish. LoadFromTxt turns a
 * parsed Level into these calls, and ToLevel gathers the same data again for SaveToTxt.
 */
#include "minigames/one_line/one_line_draw_graph.h"

#include "common/log/game_debug_log.h"
#include "engine/animation/spline.h"
#include "engine/files/file.h"
#include "engine/graphics/ribbon.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene.h"

namespace Game::Logic {
namespace {

void SetColor(engine::Renderer* renderer, std::size_t index, engine::Color color) {
  if (engine::Material* const material = renderer ? renderer->material(index) : nullptr) material->Set("_Color", color);
}

/// What is drawn follows the curve in even steps, so that shares of its length are shares of the line.
void FollowCurve(engine::LineRenderer& line, const engine::Spline& curve) {
  // A curve of three points has two spans, so 32 steps and 33 points, both ends included. The
  // lower bound of one span keeps the step count, by which the loop divides, above zero.
  const int steps = 16 * std::max(curve.count() - 1, 1);
  line.points.clear();
  for (int i = 0; i <= steps; ++i) {
    const engine::Vector3 point = curve.PointAt(static_cast<float>(i) / static_cast<float>(steps));
    line.points.push_back(line.useWorldSpace ? point : line.transform().ToLocal(point));
  }
}

}  // namespace

engine::Vector3 OneLineDrawGraph::PlaceOf(int vertex) const {
  // A negative index turns into a huge one here, so the single bounds test covers it and the
  // origin is returned.
  const std::size_t index = static_cast<std::size_t>(vertex);
  return index < vertexList.size() && vertexList[index] ? vertexList[index]->transform().position() : Vector3();
}

// --- Building ------------------------------------------------------------------------------------------------------

void OneLineDrawGraph::AddVertex(Vector3 localPos) {
  if (!vertexTmpl) return;
  engine::SceneObject& copy = engine::Scene::Clone(vertexTmpl->object(), &object());
  copy.transform().localPosition = localPos;
  vertexList.emplace_back(copy.Get<OneLineDrawVertex>());
  ApplyVertexColor(static_cast<int>(vertexList.size()) - 1, dotColor);
  ApplyName();
}

OneLineDrawEdge* OneLineDrawGraph::CloneEdge(int begin, int end) {
  if (!edgeTmpl) return nullptr;
  engine::SceneObject& copy = engine::Scene::Clone(edgeTmpl->object(), &object());
  copy.transform().localPosition = {};
  auto* const edge = copy.Get<OneLineDrawEdge>();
  if (!edge) return nullptr;  // the template is being destroyed
  edge->begin = begin;
  edge->end = end;
  // The copy brings the template's points along; they must go, because the callers append theirs.
  if (edge->curve) edge->curve->points.clear();
  return edge;
}

// Last step for a new edge. Its ends, direction, points and curved state must be set before, since
// the arrow is placed from them, hidden or not.
void OneLineDrawGraph::Finish(OneLineDrawEdge& edge) {
  ApplyEdgeColor(edge, lineColor, lineLinkedColor, lineColor);
  const auto [place, turn] = GetArrowPosRot(edge);
  edge.ShowArrow(edge.directed, place, turn);
  edgeList.emplace_back(&edge);
  ApplyName();
}

void OneLineDrawGraph::AddEdge(int begin, int end, bool directed) {
  OneLineDrawEdge* const edge = CloneEdge(begin, end);
  if (!edge) return;
  edge->directed = directed;
  AddDftCurvePoint(*edge, PlaceOf(begin), PlaceOf(end));
  // ShowCurve(false) marks the edge as straight but switches its line off too, so ShowLine(true)
  // has to follow.
  edge->ShowCurve(false);
  edge->ShowLine(true);
  Finish(*edge);
}

void OneLineDrawGraph::AddEdge(int begin, int end, bool directed, const std::vector<CurvePoint>& curvePts) {
  OneLineDrawEdge* const edge = CloneEdge(begin, end);
  if (!edge) return;
  edge->directed = directed;
  if (edge->curve) {
    // Only the forward handle is handed on; ctrl0 is not used when an edge is built.
    for (const CurvePoint& point : curvePts) edge->curve->AddPoint({point.pos, point.ctrl1});
    if (edge->line) FollowCurve(*edge->line, *edge->curve);
  }
  edge->ShowCurve(true);
  Finish(*edge);
}

void OneLineDrawGraph::AddEdgeForEdit(int begin, int end) {
  OneLineDrawEdge* const edge = CloneEdge(begin, end);
  if (!edge) return;
  AddDftCurvePoint(*edge, PlaceOf(begin), PlaceOf(end));
  Finish(*edge);
}

void OneLineDrawGraph::AddDftCurvePoint(OneLineDrawEdge& edge, Vector3 begin, Vector3 end) {
  if (!edge.curve) return;
  const engine::Transform& space = edge.curve->transform();
  // Both points get the same handle, a tenth of the way: from 0 to 10 along an axis it is 1.
  const Vector3 from = space.ToLocal(begin), to = space.ToLocal(end), handle = (to - from) * 0.1f;
  edge.curve->AddPoint({from, handle});
  edge.curve->AddPoint({to, handle});
  if (edge.line) {
    edge.line->points = {begin, end};
    for (Vector3& point : edge.line->points) {
      if (!edge.line->useWorldSpace) point = edge.line->transform().ToLocal(point);
    }
  }
}

std::pair<engine::Vector3, engine::Quaternion> OneLineDrawGraph::GetArrowPosRot(const OneLineDrawEdge& edge) const {
  const Vector3 begin = PlaceOf(edge.begin), end = PlaceOf(edge.end);
  // A curved edge takes place and direction halfway along `math`; a straight one, or one without
  // `math`, takes the middle between its dots, so 0 and 4 give 2.
  const bool isCurve = edge.IsCurve() && edge.math;
  const Vector3 place = isCurve ? edge.math->PointAt(0.5f) : (begin + end) * 0.5f;
  const Vector3 way = isCurve ? edge.math->TangentAt(0.5f) : end - begin;
  return {place, engine::Quaternion::LookRotation(engine::kForward, way)};
}

// --- Removing ------------------------------------------------------------------------------------------------------

int OneLineDrawGraph::GetEdgeIdx(int begin, int end) const {
  for (std::size_t i = 0; i < edgeList.size(); ++i) {
    if (edgeList[i] && edgeList[i]->begin == begin && edgeList[i]->end == end) return static_cast<int>(i);
  }
  return -1;
}

void OneLineDrawGraph::RemoveVertex(int idx) {
  if (idx < 0 || idx >= static_cast<int>(vertexList.size())) return;
  if (const auto& vertex = vertexList[static_cast<std::size_t>(idx)]) vertex->object().Destroy();
  vertexList.erase(vertexList.begin() + idx);
  // Backwards, because RemoveEdge erases from the list being walked. This must come before the
  // renumbering: afterwards an edge of the next dot would carry `idx` and be removed as well.
  for (int i = static_cast<int>(edgeList.size()); i-- > 0;) {
    const auto& edge = edgeList[static_cast<std::size_t>(i)];
    if (edge && edge->Touches(idx)) RemoveEdge(i);
  }
  for (const auto& edge : edgeList) {
    if (!edge) continue;
    // The comparison counts as 0 or 1: with dot 2 removed, an edge 1 - 4 becomes 1 - 3.
    edge->begin -= edge->begin > idx;
    edge->end -= edge->end > idx;
  }
  ApplyName();
}

void OneLineDrawGraph::RemoveEdge(int eIdx) {
  if (eIdx < 0 || eIdx >= static_cast<int>(edgeList.size())) return;
  if (const auto& edge = edgeList[static_cast<std::size_t>(eIdx)]) edge->object().Destroy();
  // Edges behind it move up by one index. Names need no change, as they come from the ends.
  edgeList.erase(edgeList.begin() + eIdx);
}

void OneLineDrawGraph::RemoveAllVertex() {
  while (!vertexList.empty()) RemoveVertex(static_cast<int>(vertexList.size()) - 1);
}
void OneLineDrawGraph::RemoveAllEdge() {
  while (!edgeList.empty()) RemoveEdge(static_cast<int>(edgeList.size()) - 1);
}
void OneLineDrawGraph::Clear() {
  // Edges go first, so that RemoveVertex finds none to search or renumber.
  RemoveAllEdge();
  RemoveAllVertex();
}

// --- Names and colours ---------------------------------------------------------------------------------------------

void OneLineDrawGraph::ApplyName() {
  for (std::size_t i = 0; i < vertexList.size(); ++i) {
    if (vertexList[i]) vertexList[i]->object().name = "v" + std::to_string(i);
  }
  for (const auto& edge : edgeList) {
    if (edge) edge->object().name = "e" + std::to_string(edge->begin) + " - " + std::to_string(edge->end);
  }
}

void OneLineDrawGraph::ApplyVertexColor(int vertex, engine::Color color) {
  const std::size_t index = static_cast<std::size_t>(vertex);
  if (index < vertexList.size() && vertexList[index]) SetColor(vertexList[index]->dot.get(), 0, color);
}
void OneLineDrawGraph::ApplyEdgeColor(OneLineDrawEdge& edge, engine::Color color, engine::Color linked,
                                      engine::Color arrow) {
  // Material 0 carries the undrawn colour and material 1 the drawn one, the layer that SetClip
  // cuts.
  SetColor(edge.line.get(), 0, color);
  SetColor(edge.line.get(), 1, linked);
  SetColor(edge.arrow.get(), 0, arrow);
}

// --- Texts ---------------------------------------------------------------------------------------------------------

bool OneLineDrawGraph::LoadFromTxt(std::string_view txt) {
  std::vector<std::string> faults;
  const bool isLevel = engine::Guard("reading a figure", [&] {
    // Reading comes before any change, so an exception here leaves the present figure whole.
    // Colours are set before the parts are built, because AddVertex and Finish paint with them.
    const Level level = Level::Read(txt, faults);
    dotColor = level.dotColor;
    lineColor = level.lineColor;
    lineLinkedColor = level.lineLinkedColor;
    hintVertexList = level.hintVertexList;
    Clear();
    for (const Vector3 place : level.vertexList) AddVertex(place);
    for (const Edge& edge : level.edgeList) {
      edge.curvePts.empty() ? AddEdge(edge.begin, edge.end, edge.directed)
                            : AddEdge(edge.begin, edge.end, edge.directed, edge.curvePts);
    }
  });
  for (const std::string& fault : faults) Common::GameDebugLog::LogError("a figure is damaged, line " + fault);
  return isLevel && faults.empty();
}

OneLineDrawGraph::Level OneLineDrawGraph::ToLevel() const {
  Level level;
  for (const auto& vertex : vertexList) {
    // A missing dot still writes an entry, at the origin, so that the indices held by the edges
    // keep their meaning; missing edges are simply left out.
    level.vertexList.emplace_back(vertex ? vertex->transform().localPosition : Vector3());
  }
  for (const auto& edge : edgeList) {
    if (!edge) continue;
    Edge& written = level.edgeList.emplace_back();
    written.begin = edge->begin;
    written.end = edge->end;
    written.directed = edge->directed;
    // No points are written for a straight edge, which is how LoadFromTxt tells the two kinds
    // apart.
    if (!edge->IsCurve()) continue;
    for (const engine::SplinePoint& point : edge->curve->points) {
      CurvePoint& each = written.curvePts.emplace_back();
      each.pos = point.position;
      each.ctrl0 = point.handleBefore();
      each.ctrl1 = point.handle;
    }
  }
  level.dotColor = dotColor;
  level.lineColor = lineColor;
  level.lineLinkedColor = lineLinkedColor;
  level.hintVertexList = hintVertexList;
  return level;
}

void OneLineDrawGraph::SaveToTxt(const std::string& path) const {
  engine::ReplaceFile(path, ToLevel().Write());
}

}  // namespace Game::Logic
