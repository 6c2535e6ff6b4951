/*
 * Keeps the state of a bridge under construction: points by cell, the list of beams, the coins and
 * a stack of actions to undo. InitBridge builds a beam and joins both ends through JoinAt, which
 * reuses a registered point or makes one. TestRoad sets beams, points and train going, and
 * ResetToSetup takes them back. Clear empties scene and records alike, so the anchors must be
 * registered again afterwards, as DestroyBridge does.
 */
#include "minigames/bridge/build_bridge_controller.h"

#include <algorithm>

#include "common/events/client_event_manager.h"
#include "engine/graphics/camera.h"
#include "engine/log.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene.h"
#include "entity/actor_instance.h"
#include "entity/control/custom_manager.h"
#include "entity/control/joystick_input.h"
#include "minigames/bridge/bridge.h"
#include "minigames/bridge/snap_point.h"
#include "minigames/bridge/train_controller.h"

namespace Game::Logic::BuildBridge {

using Common::ClientEventManager;
using engine::Log;

void BuildBridgeController::OnCreate() {
  instance = this;
  // OnDestroy puts this value back, so it has to be read before anything here changes it.
  solverBefore_ = engine::Physics::solverIterations;
  KeepCamera();
}
void BuildBridgeController::OnStart() {
  ListenToFingers(true);
}
void BuildBridgeController::OnDestroy() {
  engine::Physics::solverIterations = solverBefore_;
  ListenToFingers(false);
}

void BuildBridgeController::OnLateUpdate() {
  Zoom();
}

// Also decides whether SetCameraSize can apply the map's limits, so a zoom during drawing or a run
// changes the view without shifting the camera.
bool BuildBridgeController::IsCameraFree() const {
  return camera && camera->enabled() && !isDrawing_ && !isRuning;
}

// Adding and removing share this list, so that each handler added in OnStart is taken off again in
// OnDestroy. Without controls or a joystick it does nothing.
void BuildBridgeController::ListenToFingers(bool listen) {
  const auto* const controls = Common::CustomManager::Find();
  if (!controls || !controls->joystickInput) return;
  Common::JoystickInput& fingers = *controls->joystickInput;
  const auto change = [listen](auto& event, auto handler) { listen ? event.Add(handler) : event.Remove(handler); };
  change(fingers.OnSwipeHandler, engine::Bind<&BuildBridgeController::OnSwipe>(this));
  change(fingers.OnPinchHandler, engine::Bind<&BuildBridgeController::OnPinch>(this));
}

float BuildBridgeController::gridHeight() const {
  return transform().localPosition.y;
}
// Sets the bounds only; lines appear once ShowGrid or GenGridLine runs.
void BuildBridgeController::GetGridWidth() {
  if (camera) Cover(*camera);
}

void BuildBridgeController::SetCurrentMoney(int delta) {
  constexpr long kMost = 1000000000;
  // The sum is held within a billion either way and may fall below zero, so whoever spends must
  // check the coins first.
  currentMoney_ = static_cast<int>(std::clamp(long{currentMoney_} + delta, -kMost, kMost));
  ClientEventManager::GetInstance().PushEvent(Common::GEBuildUpdateMoney, {currentMoney_});
}

// --- Points and beams ------------------------------------------------------------------------------------------------

void BuildBridgeController::GetInitPoint() {
  Log::Info("=============GetInitPoint================");
  if (!levelRoot) return;
  for (SnapPoint* const point : levelRoot->GetAllBelow<SnapPoint>(false)) {
    if (!point->isAnchor) continue;
    if (IsHavePoint(point->pos)) Log::Warning("GetInitPoint");
    // The later of two anchors in one cell replaces the earlier, whereas AddPoint keeps the first.
    points_[point->pos] = point;
  }
}

SnapPoint* BuildBridgeController::GetPoint(Cell cell) const {
  const auto found = points_.find(cell);
  // Null can mean no entry or an entry whose pointer is null. AddPoint treats both as free and may
  // fill either.
  return found == points_.end() ? nullptr : found->second.get();
}
void BuildBridgeController::AddPoint(Cell cell, SnapPoint* point) {
  Log::Info("AddPoint" + cell.ToString());
  if (!IsHavePoint(cell)) points_[cell] = point;
}
void BuildBridgeController::RemovePoint(Cell cell) {
  Log::Info("RemovePoint" + cell.ToString());
  points_.erase(cell);
}

SnapPoint* BuildBridgeController::CreatePoint(Cell cell) {
  const Part& look = abType_ == 0 ? pointPrefab : pointBPrefab;
  if (!look) return nullptr;
  SceneObject& object = engine::Scene::Clone(*look, pointParent.get());
  object.transform().localPosition = cell.place();
  auto* const point = object.Get<SnapPoint>();
  if (!point) return nullptr;
  point->InitAt(cell);
  point->isCanConnectRope = true;
  return point;
}

void BuildBridgeController::AddBridgeData(Bridge* beam) {
  if (std::ranges::find(bridges_, beam, &engine::Ptr<Bridge>::get) == bridges_.end()) bridges_.emplace_back(beam);
}
void BuildBridgeController::RemoveBridgeData(const Bridge* beam) {
  // Sweeps out null entries along with the beam.
  std::erase_if(bridges_, [=](const auto& other) { return !other || other.get() == beam; });
}
// Direction doesn't matter: (0, 0) to (2, 0) equals (2, 0) to (0, 0). A beam that is itself in the
// list matches too, so ask before adding it.
bool BuildBridgeController::IsHaveSameBridge(const Bridge* beam) const {
  if (!beam) return false;
  const Cell start = beam->GetStartPos(), end = beam->GetEndPos();
  return std::ranges::any_of(bridges_, [&](const auto& other) {
    if (!other) return false;
    const Cell from = other->GetStartPos(), to = other->GetEndPos();
    return (from == start && to == end) || (from == end && to == start);
  });
}

// The kind is an index into the templates of the current look. The new beam has no place, ends or
// joints yet; the caller must set them.
Bridge* BuildBridgeController::MakeBeam(int kind) const {
  const Templates& looks = abType_ == 0 ? bridgePrefab : bridgeBPrefab;
  const auto index = static_cast<std::size_t>(kind);
  if (kind < 0 || index >= looks.size() || !looks[index]) {
    Log::Warning("there is no beam of kind " + std::to_string(kind));
    return nullptr;
  }
  auto* const beam = engine::Scene::Clone(*looks[index], bridgeParent.get()).Get<Bridge>();
  if (beam) beam->type = kind;
  return beam;
}

void BuildBridgeController::InitBridge(int kind, Cell start, Cell end) {
  Bridge* const beam = MakeBeam(kind);
  if (!beam) return;
  beam->Place(start, end, Slope(start, end));
  beam->SetStartPos(start);
  beam->SetEndPos(end);
  // Beams that meet in a cell get the same point: (-3, 0) to (-1, 0) and (-1, 0) to (1, 0) both
  // join at (-1, 0).
  beam->SetStartJoint(JoinAt(start, *beam));
  beam->SetEndJoint(JoinAt(end, *beam));
  beam->SetCost(0);
}
engine::SceneObject* BuildBridgeController::JoinAt(Cell cell, Bridge& beam) {
  SnapPoint* point = GetPoint(cell);
  if (!point) {
    point = CreatePoint(cell);
    if (!point) return nullptr;
    AddPoint(cell, point);
  }
  point->AddBridge(&beam);
  // A point that already existed is put back onto its cell as well.
  point->transform().localPosition = cell.place();
  return &point->object();
}

// --- Undo ------------------------------------------------------------------------------------------------------------

void BuildBridgeController::Revoke() {
  if (actions_.empty()) return;
  const ActionBridge last = std::move(actions_.back());
  // Taken off before anything is done with it, so calls that change actions_ cannot disturb this
  // step. An action that finds nothing to do is used up all the same.
  actions_.pop_back();
  // The casts tell beams from points; a null object or one of the other type yields null and is
  // skipped below.
  auto* const beam = dynamic_cast<Bridge*>(last.obj.get());
  auto* const point = dynamic_cast<SnapPoint*>(last.obj.get());
  if (last.type == ActionType::Add && beam) beam->Remove();
  // Scripts may have built the same beam again meanwhile.
  if (last.type == ActionType::Remove && beam && !IsHaveSameBridge(beam)) beam->Recover();
  if (last.type == ActionType::RemovePoint && point) point->Recover();
}

// Drops all actions of this beam, whatever their type, so Revoke no longer reaches it.
void BuildBridgeController::ForgetAddition(const Bridge* beam) {
  std::erase_if(actions_, [=](const ActionBridge& action) { return action.obj.get() == beam; });
}

// --- The test run, and a new start -----------------------------------------------------------------------------------

namespace {

template <class T, class Act>
void EachBelow(const engine::Ptr<engine::SceneObject>& root, Act act) {
  if (!root) return;
  for (T* const part : root->GetAllBelow<T>(false)) act(*part);
}

void DestroyChildren(const engine::Ptr<engine::SceneObject>& root) {
  if (!root) return;
  // Counts down, so the indices still to come stay valid whether or not a destroyed child leaves
  // the list at once.
  for (std::size_t i = root->transform().childCount(); i-- > 0;) root->transform().child(i).object().Destroy();
}

}  // namespace

void BuildBridgeController::TestRoad() {
  // The unfinished beam goes first, so that it doesn't take part in the run.
  DropDrawn();
  isCanDraw = false;
  if (std::exchange(isTesting_, true)) return;  // or all would forget how it was built
  EachBelow<Bridge>(bridgeParent, [](Bridge& beam) { beam.Run(); });
  EachBelow<SnapPoint>(pointParent, [](SnapPoint& point) { point.Run(); });
  if (auto* const train = levelRoot ? levelRoot->GetBelow<TrainController>(false) : nullptr) train->Run();
}

// Coins, registered points and undo actions stay as they are. Clearing isTesting_ lets TestRoad
// start again.
void BuildBridgeController::ResetToSetup() {
  EachBelow<Bridge>(bridgeParent, [](Bridge& beam) { beam.ResetToSetup(); });
  EachBelow<SnapPoint>(pointParent, [](SnapPoint& point) { point.ResetToSetup(); });
  if (auto* const train = levelRoot ? levelRoot->GetBelow<TrainController>(false) : nullptr) train->ResetToSetup();
  isCanDraw = true;
  isRuning = isTesting_ = false;
}

// Destroys the objects only; bridges_ and actions_ keep their entries until Clear empties them.
void BuildBridgeController::ClearBridge() {
  DestroyChildren(bridgeParent);
}
void BuildBridgeController::ClearPoint() {
  DestroyChildren(pointParent);
}

// Drops what is being drawn while its objects still exist, then destroys the rest and empties the
// records. Coins and isCanDraw are not reset here.
void BuildBridgeController::Clear() {
  DropDrawn();
  ClearBridge();
  ClearPoint();
  actions_.clear();
  points_.clear();
  bridges_.clear();
  isRuning = isTesting_ = isStartCreate_ = false;
  Log::Info("========Clear==========");
}

void BuildBridgeController::DestroyBridge() {
  Clear();
  // Has to follow Clear, which empties points_, anchors included.
  GetInitPoint();
  currentMoney_ = totalMoney_;
  // Adding zero sends the event, so listeners learn of the restored sum.
  SetCurrentMoney(0);
}

void BuildBridgeController::ActorPlayAnimation(Entity::ActorInstance* actor, const std::string& clip,
                                               Entity::OnAnimationEnd onEnd) {
  // Without an actor nothing plays, and onEnd is not called either.
  if (actor) actor->PlayAnimation({.name = clip, .onEnd = std::move(onEnd)}, {});
}

}  // namespace Game::Logic::BuildBridge
