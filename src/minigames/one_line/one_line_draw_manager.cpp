/*
 * Turns presses and drags into a path over the figure's edges. OnUpdate chooses one activity per
 * frame: letting go, guide, hint, or drawing through BeginDrag and Drag. The path is edgeStack,
 * indices into the level's edgeList in drawing order, with vertexFrom as the dot at its open end;
 * Draw pushes and TakeBack pops, each moving vertexFrom across the edge. EndDrag also brings the
 * display in line with that state, so undoing and resetting finish with it. Results go out as
 * events.
 */
#include "minigames/one_line/one_line_draw_manager.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "assets/text_asset.h"
#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "engine/animation/spline.h"
#include "engine/clock.h"
#include "engine/graphics/camera.h"
#include "engine/physics/physics.h"
#include "minigames/one_line/one_line_draw_graph.h"
#include "minigames/show.h"

namespace Game::Logic {
namespace {

constexpr int kStuck = 0, kAllDrawn = 1;

void PushResult(int result) {
  Common::ClientEventManager::GetInstance().PushEvent(Common::GEOnOneLineDrawResult, {result});
}
void ShowAt(const engine::Ptr<engine::Transform>& part, engine::Vector3 place) {
  if (part) part->SetPosition(place);
  Show(part, true);
}

}  // namespace

OneLineDrawEdge* OneLineDrawManager::EdgeAt(int eIdx) const {
  // An index of -1 becomes huge and fails the bounds test, so it may be passed in and gives null.
  const std::size_t index = static_cast<std::size_t>(eIdx);
  return level && index < level->edgeList.size() ? level->edgeList[index].get() : nullptr;
}
bool OneLineDrawManager::IsEdgeInStack(int eIdx) const {
  return std::ranges::find(edgeStack, eIdx) != edgeStack.end();
}

bool OneLineDrawManager::LeadsOn() const {
  for (int i = 0; EdgeAt(i); ++i) {
    const OneLineDrawEdge& edge = *EdgeAt(i);
    if (!IsEdgeInStack(i) && (edge.begin == vertexFrom || (edge.end == vertexFrom && !edge.directed))) return true;
  }
  return false;
}

void OneLineDrawManager::OnUpdate() {
  const bool isReleased = GetMouseUpOrTouchEnd(0) || IsTouchCanceled(0);
  if (isReleased && bDraging) return EndDrag();  // also behind a hint, or the line would go on after nobody
  if (bPlayingGuide) return StepGuide();
  if (bPlayingHint) return StepHint();
  // A finished figure takes no more presses; a failed one does, so its last line can still be
  // dragged back.
  if (bFinished || !level) return;
  if (GetMouseDownOrTouchBegin(0)) return BeginDrag();
  if (isReleased) return EndDrag();
  if (bDraging) Drag();
}

// --- Drawing -------------------------------------------------------------------------------------------------------

/// The first accepted press says where the path begins; after that it goes on from its end.
void OneLineDrawManager::BeginDrag() {
  const Vector3 point = MouseToWorld(GetMouseOrTouchPosition(0));
  dragStartPoint = {point.x, point.y, 0};
  // With an empty path vertexFrom may still be set, by an earlier press or after the lines were
  // taken back. Then only that dot is accepted, until ResetLevel clears it.
  if (edgeStack.empty()) {
    const int pressed = CheckAllVertexCollider(dragStartPoint);
    if (pressed < 0 || (vertexFrom >= 0 && pressed != vertexFrom)) return;
    vertexFrom = pressed;
  } else if (!CheckVertexCollider(vertexFrom, dragStartPoint)) {
    return;
  }
  bDraging = true;
}

int OneLineDrawManager::CheckAllVertexCollider(Vector3 point) const {
  const int count = level ? static_cast<int>(level->vertexList.size()) : 0;
  for (int i = 0; i < count; ++i) {
    if (CheckVertexCollider(i, point)) return i;
  }
  return -1;
}

/// Boards lie at any depth: only x and y count.
bool OneLineDrawManager::CheckVertexCollider(int vIdx, Vector3 point) const {
  const std::size_t index = static_cast<std::size_t>(vIdx);
  if (!level || index >= level->vertexList.size()) return false;
  const auto& vertex = level->vertexList[index];
  if (!vertex || !vertex->box) return false;
  // Extents are half sizes: a centre of 2 and an extent of 0.5 accept 1.5 to 2.5, borders
  // included.
  const engine::Bounds bounds = vertex->box->bounds();
  return std::abs(point.x - bounds.center.x) <= bounds.extents.x &&
         std::abs(point.y - bounds.center.y) <= bounds.extents.y;
}

engine::Vector3 OneLineDrawManager::GetFootPoint(float& ratio, Vector3 start, Vector3 end, Vector3 point) {
  const Vector3 way = end - start;
  // This is the squared length, by which the projection divides. From (0, 0) to (4, 0), the point
  // (1, 3) gives 4 / 16 = 0.25 and the foot (1, 0). The ratio is not limited to 0 to 1; two ends
  // in one place give 0.
  const float length = way.SquaredLength();
  ratio = length > 0 ? Dot(point - start, way) / length : 0;
  return start + way * ratio;
}

int OneLineDrawManager::GetShortestDistanceToEdge(const OneLineDrawGraph& graph, Vector3 point, int vIdx,
                                                  float& ratioClamp, Vector3& posOnEdge) const {
  float shortest = std::numeric_limits<float>::max();
  int best = -1;
  ratioClamp = 0;
  posOnEdge = {};
  for (int i = 0; i < static_cast<int>(graph.edgeList.size()); ++i) {
    const auto& edge = graph.edgeList[static_cast<std::size_t>(i)];
    // Candidates touch `vIdx`, or are all edges when it is negative. Drawn ones are left out but
    // for the last, which can be dragged back.
    if (!edge || (vIdx >= 0 && !edge->Touches(vIdx)) || (IsEdgeInStack(i) && !IsLastEdgeInStack(i))) continue;
    const Vector3 begin = graph.PlaceOf(edge->begin), end = graph.PlaceOf(edge->end);
    float ratio = 0;
    GetFootPoint(ratio, begin, end, point);
    ratio = engine::Clamp01(ratio);
    // Curves too are compared by the straight way between their dots; only the winner's place is
    // moved onto the curve, at the same ratio.
    const Vector3 place = begin + (end - begin) * ratio;
    const float distance = Distance(point, place);
    if (!(distance < shortest)) continue;
    shortest = distance;
    best = i;
    ratioClamp = ratio;
    posOnEdge = place;
  }
  const OneLineDrawEdge* const found = best >= 0 ? graph.edgeList[static_cast<std::size_t>(best)].get() : nullptr;
  if (found && found->IsCurve()) posOnEdge = found->CalcByDistanceRatio(ratioClamp, false);
  return best;
}

void OneLineDrawManager::Drag() {
  const Vector3 point = MouseToWorld(GetMouseOrTouchPosition(0));
  float ratio = 0;
  Vector3 place;
  const int eIdx = GetShortestDistanceToEdge(*level, point, vertexFrom, ratio, place);
  distToEdge = Distance(point, place);
  if (distToEdge > distanceRelease) return EndDrag();
  // When the nearest edge changes, the one just left goes back to its settled look: whole if
  // drawn, otherwise empty.
  const int before = std::exchange(eIdxLastFrame, eIdx);
  OneLineDrawEdge* const left = before != eIdx ? EdgeAt(before) : nullptr;
  if (left) left->SetClip(0, IsEdgeInStack(before) ? 1 : 0);
  OneLineDrawEdge* const edge = EdgeAt(eIdx);
  if (!edge) {
    Show(dragingPoint, false);
    return Common::GameDebugLog::LogError("No Edge");
  }
  ShowAt(dragingPoint, place);
  const bool isLast = IsLastEdgeInStack(eIdx), isFromEnd = vertexFrom == edge->end;
  ShowProgress(*edge, ratio, isLast);
  // The ratio counts from the edge's `begin`. Coming from `end`, a ratio of 0.1 means 0.9 of the
  // way covered, and that is compared with ratioReach.
  if (!((isFromEnd ? 1 - ratio : ratio) > ratioReach)) return;
  if (isLast) {
    TakeBack(*edge);
  } else if (!edge->directed || !isFromEnd) {
    Draw(eIdx, *edge);
  }
}

/// Shows a line from the dot that the finger comes from; of the last line, what is left of it.
void OneLineDrawManager::ShowProgress(OneLineDrawEdge& edge, float ratio, bool isLast) {
  const bool isFromEnd = vertexFrom == edge.end;
  if (!isLast && isFromEnd && edge.directed) return edge.SetClip(0, 0);
  // At ratio 0.3 a new edge shows 0 to 0.3 when drawn from `begin`, and 0.3 to 1 from `end`. For
  // the last edge it is the reverse: from `end` it keeps 0 to 0.3, from `begin` 0.3 to 1.
  isFromEnd == isLast ? edge.SetClip(0, ratio) : edge.SetClip(ratio, 1);
}

void OneLineDrawManager::Draw(int eIdx, OneLineDrawEdge& edge) {
  edge.SetClip(0, 1);
  edgeStack.push_back(eIdx);
  OneLineDrawGraph::ApplyEdgeColor(edge, level->lineColor, level->lineLinkedColor, level->lineLinkedColor);
  vertexFrom = edge.OtherEnd(vertexFrom);
  if (edgeStack.size() != level->edgeList.size()) return;
  Common::GameDebugLog::Log("All Edge OK!");
  // Set before EndDrag, which would otherwise find no undrawn edge and report the figure as stuck.
  bFinished = true;
  EndDrag();
  PushResult(kAllDrawn);
}

void OneLineDrawManager::ShowAsUndrawn(OneLineDrawEdge& edge) {
  OneLineDrawGraph::ApplyEdgeColor(edge, level->lineColor, level->lineLinkedColor, level->lineColor);
}
void OneLineDrawManager::TakeBack(OneLineDrawEdge& edge) {
  edge.SetClip(0, 0);
  edgeStack.pop_back();
  ShowAsUndrawn(edge);
  vertexFrom = edge.OtherEnd(vertexFrom);
}

void OneLineDrawManager::EndDrag() {
  bDraging = false;
  if (!level) return;
  vertexFrom < 0 ? Show(dragingPoint, false) : ShowAt(dragingPoint, level->PlaceOf(vertexFrom));
  bool leadsOn = false;
  for (int i = 0; i < static_cast<int>(level->edgeList.size()); ++i) {
    OneLineDrawEdge* const edge = EdgeAt(i);
    if (!edge) continue;
    const bool isDrawn = IsEdgeInStack(i);
    edge->SetClip(0, isDrawn ? 1 : 0);
    leadsOn |= !isDrawn && edge->Touches(vertexFrom);
  }
  // bFailed holds back a second report until GoBackStep or ResetLevel clears it. Without a start
  // dot nothing can be stuck yet.
  if (bFailed || bFinished || vertexFrom < 0 || leadsOn) return;
  bFailed = true;
  PushResult(kStuck);
}

void OneLineDrawManager::GoBackStep() {
  OneLineDrawEdge* const edge = edgeStack.empty() ? nullptr : EdgeAt(edgeStack.back());
  if (!edge) return;
  TakeBack(*edge);
  bFailed = false;
  // The edge just taken back touches the new end, so EndDrag finds a way on and reports nothing.
  EndDrag();
}

// --- Levels --------------------------------------------------------------------------------------------------------

bool OneLineDrawManager::LoadFigure(int number) {
  const std::size_t index = static_cast<std::size_t>(number);
  if (!level || index >= figures.size() || !figures[index]) return false;
  // Hint and guide work on the old figure's dots and lengths, so they stop before it is replaced.
  // The guide's callback is not run.
  EndHint();
  bPlayingGuide = false;
  Show(guideObj, false);
  const bool isWhole = level->LoadFromTxt(figures[index]->text);
  // Has to follow the load, because the path holds indices into the lists that were just rebuilt.
  ResetLevel();
  return isWhole;
}

void OneLineDrawManager::ResetLevel() {
  bFinished = bFailed = false;
  edgeStack.clear();
  vertexFrom = eIdxLastFrame = -1;
  if (!level) return;
  for (const auto& edge : level->edgeList) {
    if (edge) ShowAsUndrawn(*edge);
  }
  EndDrag();
}

void OneLineDrawManager::ClearLevel() {
  if (!level) return;
  for (const auto& vertex : level->vertexList) {
    if (vertex) DestroySafe(vertex->object());
  }
  for (const auto& edge : level->edgeList) {
    if (edge) edge->ShowCurve(false);
  }
}

// --- Guide and hint --------------------------------------------------------------------------------------------------

void OneLineDrawManager::PlayGuide(engine::Delegate<> callBack) {
  if (!level) return;
  bPlayingGuide = true;
  guideStartTime = engine::Clock::time();
  // Running sums: edges of length 2, 3 and 1 give 0, 2, 5, 6. A missing edge adds 0, which keeps
  // the list in step with edgeList.
  guideDistList.assign(1, 0);
  for (const auto& edge : level->edgeList) {
    const float length = edge ? edge->GetDistance(level->PlaceOf(edge->begin), level->PlaceOf(edge->end)) : 0;
    guideDistList.push_back(guideDistList.back() + length);
  }
  guideDistTotal = guideDistList.back();
  Show(guideObj, true);
  guideFinishCallBack_ = std::move(callBack);
}

void OneLineDrawManager::StepGuide() {
  if (GetMouseDownOrTouchBegin(0)) {
    bPlayingGuide = false;
    Show(guideObj, false);
    // The callback is emptied before it runs, so one that calls PlayGuide again keeps the new
    // callback.
    return std::exchange(guideFinishCallBack_, {})();
  }
  if (!(guideDistTotal > 0) || guideDistList.size() < 2) return;  // nothing to run along
  guideDistCur = std::fmod(guideSpeed * (engine::Clock::time() - guideStartTime), guideDistTotal);
  // In the sums 0, 2, 5, 6 a distance of 3 finds 5: edge 1, one unit in, a third of its length.
  // Leaving the first and last sums out of the search guarantees that both `next[-1]` and `*next`
  // exist.
  const auto next = std::upper_bound(guideDistList.begin() + 1, guideDistList.end() - 1, guideDistCur);
  guideDistInEdge = guideDistCur - next[-1];
  const float length = *next - next[-1];
  const OneLineDrawEdge* const edge = EdgeAt(static_cast<int>(next - guideDistList.begin()) - 1);
  if (edge && guideObj && length > 0) guideObj->SetPosition(edge->CalcByDistanceRatio(guideDistInEdge / length, false));
}

void OneLineDrawManager::PlayHint() {
  if (!level || level->hintVertexList.empty()) return;
  bPlayingHint = true;
  hintStartTime = engine::Clock::time();
}
void OneLineDrawManager::EndHint() {
  hintIdx = -1;
  bPlayingHint = false;
  HideAllHint();
}
void OneLineDrawManager::HideAllHint() {
  for (const auto& marker : hintObjList) Show(marker, false);
}

void OneLineDrawManager::StepHint() {
  const int count = level ? static_cast<int>(level->hintVertexList.size()) : 0;
  const float passed = (engine::Clock::time() - hintStartTime) / hintTimePerVertex;
  // Written as a negation so that a quotient that is not a number, as from 0 / 0, ends the hint
  // too.
  if (GetMouseDownOrTouchBegin(0) || !(passed < static_cast<float>(count))) return EndHint();
  const int shown = static_cast<int>(passed);
  if (shown == hintIdx) return;
  HideAllHint();
  hintIdx = shown;
  const std::size_t index = static_cast<std::size_t>(shown);
  // At 0.5 seconds per dot, 1.2 seconds give 2.4 and so marker 2, the third. Hint dots beyond the
  // number of markers pass their time with nothing shown.
  if (index >= hintObjList.size() || !level || index >= level->hintVertexList.size()) return;
  ShowAt(hintObjList[index], level->PlaceOf(level->hintVertexList[index]));
}

}  // namespace Game::Logic
