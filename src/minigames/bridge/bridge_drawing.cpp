/*
 * Turns the first touch into beams. A touch on a point starts a provisional beam and end point,
 * moving reshapes them, and lifting the finger either hands them to the level or destroys them.
 * Two quick taps remove a point or a beam instead. The steps share currentBridge_, currentPoint_,
 * startPoint_ and isDrawing_, which StartDrawing sets and DropDrawn clears. A specified beam, to
 * be built or removed, narrows what both ways accept.
 */
#include <array>

#include "common/events/client_event_manager.h"
#include "core/parse.h"
#include "engine/clock.h"
#include "engine/device/input.h"
#include "engine/graphics/camera.h"
#include "engine/log.h"
#include "engine/physics/physics.h"
#include "minigames/bridge/bridge.h"
#include "minigames/bridge/build_bridge_controller.h"
#include "minigames/bridge/snap_point.h"

namespace Game::Logic::BuildBridge {

using Common::ClientEventManager;
using engine::Input;
using engine::Layer;
using engine::Log;
using Phase = Input::Touch::Phase;

namespace {

// CheckAttractPoint's answer when no point is near; Drag compares with it.
constexpr Cell kNowhere{10000, 10000};

}  // namespace

void BuildBridgeController::OnUpdate() {
  // The interface only keeps a drawing from starting. One under way goes on when the finger passes
  // over a button.
  if (!isCanDraw || (!isDrawing_ && IsOverUI()) || currentMoney_ < 1 || Input::touches.empty()) return;
  switch (Input::touches.front().phase) {
    case Phase::Began:
      return Begin();
    case Phase::Moved:
      return Drag();
    case Phase::Ended:
    case Phase::Canceled:
      return Release();
    case Phase::Stationary:
      return;
  }
}

bool BuildBridgeController::IsOverUI() {
  return Input::pointerOverUi();
}

// --- A touch begins --------------------------------------------------------------------------------------------------

engine::SceneObject* BuildBridgeController::GetPointClicked(Layer layer) const {
  if (!camera || Input::touches.empty()) return nullptr;
  const engine::Ray ray = camera->ScreenToRay(Input::touches.front().position);
  // The mask has just the bit of the wanted layer, so things on other layers do not hide what is
  // looked for.
  const auto hit = engine::Physics::Cast(ray.origin, ray.direction, 1e5f, 1u << static_cast<unsigned>(layer));
  return hit ? &hit->collider->object() : nullptr;
}

void BuildBridgeController::Begin() {
  // Points are asked before beams, so a touch where both lie counts for the point.
  SceneObject* const hit = GetPointClicked(Layer::Object);
  if (!hit) {
    if (SceneObject* const beam = GetPointClicked(Layer::Building)) TapBeam(*beam);
    return;
  }
  auto* const point = hit->Get<SnapPoint>();
  if (!point) return;
  if (!point->isAnchor) {
    const float now = engine::Clock::time();
    // While a specified beam is awaited, points cannot be tapped away; a second tap just starts
    // another drawing.
    const bool isFree = !isSpecifiedAdd_ && !isSpecifiedRemove_;
    if (isFree && lastTouched_.get() == hit && now - lastClickTime_ < doubleClickTime) {
      point->Remove();
      return AddAction({ActionType::RemovePoint, point});
    }
    lastTouched_ = hit;
    lastClickTime_ = now;
  }
  StartDrawing(*point);
}

void BuildBridgeController::TapBeam(SceneObject& hit) {
  const float now = engine::Clock::time();
  // The first tap is only remembered. A second one counts if it hits the same object in less than
  // doubleClickTime; while a specified beam is to be built, none does.
  if (isSpecifiedAdd_ || lastTouched_.get() != &hit || now - lastClickTime_ >= doubleClickTime) {
    lastTouched_ = &hit;
    lastClickTime_ = now;
    return;
  }
  auto* const beam = hit.GetInParents<Bridge>();
  if (!beam) return;
  if (isSpecifiedRemove_ && (beam->GetStartPos() != specifiedStartPos_ || beam->GetEndPos() != specifiedEndPos_))
    return;
  beam->PlayDestroySound();
  beam->PlayRemoveEffect();
  beam->Remove();
  if (std::exchange(isSpecifiedRemove_, false)) {
    ForgetAddition(beam);  // or an undo would pay for it once more
  } else {
    AddAction({ActionType::Remove, beam});
  }
  ClientEventManager::GetInstance().PushEvent(Common::GERemoveBuildBridge, {beam});
}

// Gives the place in the controller's space, on the plane at depth 0: a camera at -10 looks 10
// deep. It needs a camera, which holds for a touch that hit a point, since GetPointClicked finds
// nothing without one.
engine::Vector3 BuildBridgeController::PlaceBelow(Vector3 finger) const {
  const float depth = std::abs(camera->transform().localPosition.z);
  return transform().ToLocal(camera->ScreenToWorld({finger.x, finger.y, depth}));
}

void BuildBridgeController::StartDrawing(SnapPoint& from) {
  // Must come first: it destroys what an unfinished drawing left and also clears startPoint_,
  // which is set below.
  DropDrawn();
  inputPos_ = Cell::Of(PlaceBelow(Input::firstTouchPosition()));
  const Cell end{inputPos_.x, inputPos_.y + (isNeedOffestY ? curOffest() : 0)};
  currentPoint_ = CreatePoint(end);
  currentBridge_ = CreateBridge(from.object(), end);
  startPoint_ = &from;
  isDrawing_ = true;
  isStartCreate_ = false;
}

Bridge* BuildBridgeController::CreateBridge(SceneObject& start, Cell end) const {
  const Cell from = Cell::Of(start.transform().localPosition);
  Log::Info("CreateBridge CreateBridge" + end.ToString());
  Log::Info("CreateBridge CreateBridge len" + core::NumberText(Distance(from, end)));
  Bridge* const beam = MakeBeam(curType_);
  // Drag and Release do nothing with a drawing that has no beam.
  if (!beam) return nullptr;
  beam->Place(from, end, Slope(from, end));
  beam->SetStartPos(from);
  beam->SetStartJoint(&start);
  return beam;
}

// --- It moves --------------------------------------------------------------------------------------------------------

void BuildBridgeController::Drag() {
  if (!isDrawing_ || !currentPoint_ || !currentBridge_ || !startPoint_) return;
  const Vector3 center = startPoint_->transform().localPosition;
  const float most = currentBridge_->maxLength;
  const Cell start = currentBridge_->GetStartPos();
  // From here on end passes through several steps: turned away from the finger, lifted, cut to the
  // beam's reach, and last drawn to a point nearby.
  Cell end = Cell::Of(GetInputOffest(center, PlaceBelow(Input::mousePosition), most));
  if (isNeedInitPos) {
    if (!isNeedOffestY && end == start && !isStartCreate_) return;  // until the finger leaves it
    isStartCreate_ = true;
    end.y += curOffest();
  }
  if (Distance(start, end) > most) {
    // With a reach of 2, a finger at {6, 8} from {0, 0} gives {1.2, 1.6}, and so the nearest cell
    // {1, 2}.
    end = Cell::Of(start.place() + (end.place() - start.place()).Normalized() * most);
  }
  inputPos_ = end;
  const Cell near = CheckAttractPoint(start, end);
  // A point out of reach does not attract; the end then stays where the finger put it.
  if (near != kNowhere && Distance(start, near) <= most) inputPos_ = near;
  // Has to move before UpdateBridge, which looks for obstacles as far as this point.
  currentPoint_->transform().localPosition = inputPos_.place();
  UpdateBridge(startPoint_->object(), inputPos_);
}

// Turns the finger's place about the start, upward on either side, by an angle that goes from
// offsetAngle to offsetAngleMin with the distance. With angles 30 and 10 and half of the way
// covered, it is 20 degrees.
engine::Vector3 BuildBridgeController::GetInputOffest(Vector3 center, Vector3 point, float limit) const {
  constexpr float kDeadZone = 0.5f;  // cells to each side
  if (!isNeedOffest) return point;
  const float far = std::min(offsetDistance, limit);
  // A way of 0 counts as fully covered, which avoids dividing by it.
  const float share = far > 0 ? Distance(point, center) / far : 1;
  const float angle = engine::Lerp(offsetAngle, offsetAngleMin, share);
  Log::Info("GetInputOffest" + core::NumberText(angle));
  // Close above or below the start the side would flip with small movements, so nothing is turned
  // there.
  if (std::abs(point.x - center.x) <= kDeadZone) return point;
  const float up = point.x >= center.x ? angle : -angle;
  return center + engine::Quaternion::AngleAxis(up, engine::kForward) * (point - center);
}

/// An end that lies on a point stays there. The others are asked from the left on, clockwise.
Cell BuildBridgeController::CheckAttractPoint(Cell start, Cell end) const {
  if (!isAttract || IsHavePoint(end)) return kNowhere;
  const int far = attaractDistance;
  for (const auto& [x, y] :
       std::array<std::pair<int, int>, 8>{{{-1, 0}, {-1, 1}, {0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}}}) {
    // Only cells exactly this many steps away are tried: for end {5, 5} and distance 2, first {3,
    // 5}, then {3, 7}. The start is left out, or the beam would shrink to nothing.
    const Cell cell{end.x + x * far, end.y + y * far};
    if (cell != start && IsHavePoint(cell)) return cell;
  }
  return kNowhere;
}

/// Leftward it keeps between -90 and 90 degrees, by which trains judge how steep it is.
void BuildBridgeController::UpdateBridge(const SceneObject& start, Cell end) const {
  const Cell from = Cell::Of(start.transform().localPosition);
  // Without a length there is no direction, so the beam keeps its last shape.
  if (!isDrawing_ || !currentBridge_ || from == end) return;
  currentBridge_->SetCanPlace(
      !HasObstacleBetweenPoints(start.transform().position(), currentPoint_->transform().position()));
  // From {4, 0} to {2, 2} the slope is taken from the end back to the start, which gives -45
  // degrees and not 135.
  currentBridge_->Place(from, end, end.x >= from.x ? Slope(from, end) : Slope(end, from));
}

bool BuildBridgeController::HasObstacleBetweenPoints(Vector3 a, Vector3 b) {
  const auto hits = engine::Physics::CastAll(a, (b - a).Normalized(), engine::Distance(a, b));
  // All hits are looked at, since something else may lie in front of the stage.
  return std::ranges::any_of(hits, [](const auto& hit) { return hit.collider->object().tag == "Stage"; });
}

// --- It ends ---------------------------------------------------------------------------------------------------------

void BuildBridgeController::Release() {
  if (isDrawing_ && currentBridge_ && currentPoint_ && startPoint_) {
    currentPoint_->Init();
    currentBridge_->SetEndPos(currentPoint_->pos);
    const float length = Distance(currentBridge_->GetStartPos(), currentPoint_->pos);
    // Fractions of a coin are dropped: length 3 at a cost of 1.5 takes 4. The bounds keep the
    // number within an int.
    const int coins = static_cast<int>(engine::Within(length * currentBridge_->cost, 0, 1e9f));
    if (IsAccepted(coins)) {
      Accept(coins);
    } else if (coins > currentMoney_) {
      ClientEventManager::GetInstance().PushEvent(Common::GEBuildNotEnoughCoins, {currentBridge_.get()});
    }
  }
  // After Accept nothing is left to destroy, as it has taken the beam and the point out of the
  // members. A refused drawing vanishes here.
  DropDrawn();
}

bool BuildBridgeController::IsAccepted(int coins) const {
  const Cell start = currentBridge_->GetStartPos(), end = currentPoint_->pos;
  const float length = Distance(start, end), most = currentBridge_->maxLength;
  // The nearest cell may lie a little farther away than the beam reaches.
  const Cell farthest = Cell::Of(start.place() + (end.place() - start.place()).Normalized() * most);
  // With a reach of 2 from {0, 0}, the end {1, 2} is 2.24 away but is the nearest cell to the
  // farthest place in that direction, so it passes. {2, 2} does not, as that cell would be {1, 1}.
  if (length < 0.001f || (length > most && end != farthest)) return false;
  if (isSpecifiedAdd_ && (start != specifiedStartPos_ || end != specifiedEndPos_)) return false;
  return coins <= currentMoney_ && currentBridge_->IsCanPlace() && !isSpecifiedRemove_ &&
         !IsHaveSameBridge(currentBridge_.get());
}

void BuildBridgeController::Accept(int coins) {
  const auto beam = std::exchange(currentBridge_, nullptr);
  const auto drawn = std::exchange(currentPoint_, nullptr);
  const auto start = startPoint_;
  isSpecifiedAdd_ = false;
  // A point already in this cell is used again and the drawn one destroyed; otherwise the drawn
  // one joins the level's points.
  SnapPoint* end = GetPoint(drawn->pos);
  if (end) {
    drawn->object().Destroy();
  } else {
    end = drawn.get();
    AddPoint(end->pos, end);
  }
  beam->SetCost(coins);
  beam->SetEndJoint(&end->object());
  start->AddBridge(beam.get());
  end->AddBridge(beam.get());
  AddBridgeData(beam.get());
  AddAction({ActionType::Add, beam.get()});
  isDrawing_ = false;
  beam->PlayBuildSound();
  SetCurrentMoney(-coins);
  if (beam) ClientEventManager::GetInstance().PushEvent(Common::GEAddBuildBridge, {beam.get()});
}

/// What is not placed by now is no beam.
void BuildBridgeController::DropDrawn() {
  if (currentBridge_) std::exchange(currentBridge_, nullptr)->object().Destroy();
  if (currentPoint_) std::exchange(currentPoint_, nullptr)->object().Destroy();
  // The start point is only forgotten, not destroyed, as it belongs to the level.
  startPoint_ = nullptr;
  isDrawing_ = false;
}

void BuildBridgeController::CreateSpecifiedBridge(Cell start, Cell end) {
  // Until this beam is built, IsAccepted refuses others. Start and end must match in this order.
  isSpecifiedAdd_ = true;
  specifiedStartPos_ = start;
  specifiedEndPos_ = end;
}
void BuildBridgeController::RemoveSpecifiedBridge(Cell start, Cell end) {
  // Until this beam is gone, TapBeam removes no other and IsAccepted takes no new one. The two
  // cells are shared with CreateSpecifiedBridge, so the later call sets them.
  isSpecifiedRemove_ = true;
  specifiedStartPos_ = start;
  specifiedEndPos_ = end;
}

}  // namespace Game::Logic::BuildBridge
