/*
 * Carries a beam through building, a test run and its removal or return. While one builds, cells
 * set its place and length; Run then welds the bar to its end pieces, hinges these to the snap
 * points and lets physics move them. From then on fixed updates break overloaded hinges and fit
 * the bar's length, and frame updates colour it by load. ResetToSetup undoes a run. Removing only
 * switches the object off, so that the cells and the price it keeps can bring it back.
 */
#include "minigames/bridge/bridge.h"

#include "core/parse.h"
#include "engine/graphics/renderer.h"
#include "engine/log.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene.h"
#include "minigames/bridge/build_bridge_controller.h"
#include "minigames/bridge/reset_physics.h"
#include "minigames/bridge/snap_point.h"
#include "render/effects/effect_controller.h"
#include "render/sound/sound_manager.h"
#include "resources/updates/version_manager.h"

namespace Game::Logic::BuildBridge {

using engine::Log;
using engine::SceneObject;

namespace {

BuildBridgeController* Controller() {
  return BuildBridgeController::instance.get();
}

// Clears the caller's pointer as well, so ending a joint twice does nothing the second time.
template <class T>
void End(engine::Ptr<T>& joint) {
  if (!joint) return;
  joint->SetEnabled(false);  // it holds no longer, also in what is left of this frame
  joint->object().Destroy(*joint);
  joint = nullptr;
}

void Play(const std::string& sound) {
  if (!sound.empty()) Common::Sound::SoundManager::GetInstance().PlaySound(sound);
}

}  // namespace

// --- Its ends --------------------------------------------------------------------------------------------------------

void Bridge::SetStartPos(Cell cell) {
  startPosition_ = cell;
  Log::Info("SetStartPos = " + cell.ToString());
}

void Bridge::SetEndPos(Cell cell) {
  endPosition_ = cell;
  Log::Info("SetEndPos = " + cell.ToString());
  if (!Controller()) return;
  // Cells count in the controller's space, so its depth is taken off before the place is made
  // local to the beam. With the controller at height -3, cell {4, 5} is taken at {4, 2}. The beam
  // itself must have been placed before, since the end pieces are set relative to it.
  const int down = static_cast<int>(std::abs(Controller()->transform().localPosition.y));
  const auto put = [&](const Part& end, Cell at) {
    if (end) end->transform().localPosition = transform().ToLocal(Cell{at.x, at.y - down}.place());
  };
  put(startJointGo, startPosition_);
  put(endJointGo, endPosition_);
}

void Bridge::SetStartJoint(SceneObject* point) {
  Log::Info("SetStartJoint = " + startPosition_.ToString());
  startPoint_ = point;
}
void Bridge::SetEndJoint(SceneObject* point) {
  Log::Info("SetEndJoint = " + endPosition_.ToString());
  endPoint_ = point;
}

// Stretches only the bar, but moves and turns the whole object. The end pieces get their places in
// SetEndPos.
void Bridge::Place(Cell start, Cell end, float angle) {
  if (!beam) return;
  engine::Vector3& size = beam->transform().localScale;
  size.x = Distance(start, end);
  transform().localPosition = Middle(start, end) + engine::Vector3{0, 0, size.z / 2};
  transform().localRotation = engine::Quaternion::AngleAxis(angle, engine::kForward);
}

// The colour of the highest load also marks a beam that may not be placed here; IsAccepted reads
// the flag when the finger lifts.
void Bridge::SetCanPlace(bool can) {
  isCanPlace_ = can;
  Show(can ? normalColor : forceColor);
}

void Bridge::Show(engine::Color color) {
  if (colorRender && colorRender->material()) colorRender->material()->Set("_Color", color);
}

// --- The test run ----------------------------------------------------------------------------------------------------

void Bridge::OnStart() {
  // This setting belongs to the whole physics library, so the beam that starts last decides it.
  engine::Physics::solverIterations = std::clamp(solver, 1, 1000);
}

void Bridge::Run() {
  // Must come before physics moves anything, as ResetToSetup returns to these places. The joints
  // are made while the bodies still stand still, and isRuning_ comes last because the updates wait
  // for it.
  RememberPlaces(object());
  curMaxForce_ = GetCurMaxForce();
  Log::Info("===============curMaxForce=============" + core::NumberText(curMaxForce_));
  AddJoints();
  SetKinnematicState(false);
  isRuning_ = true;
}

float Bridge::GetCurMaxForce() const {
  const auto* const version = Common::VersionManager::Find();
  // Without a version manager the version does not count as old, so the rule for ropes applies. A
  // compatible version 12 is old, 13 is not.
  const bool isOld = version && version->isCompatible() && version->GetSwitchVersion() <= 12;
  if (type != 3 || isOld) return maxForce;
  const auto holdsRopes = [](const Part& end) {
    const auto* const point = end ? end->Get<SnapPoint>() : nullptr;
    return point && point->isCanConnectRope;
  };
  // One end at a point that takes no ropes, or at no point, is enough for the lower limit.
  return holdsRopes(startPoint_) && holdsRopes(endPoint_) ? maxForce : underForce;
}

void Bridge::AddJoints() {
  AddFixedJoint();
  AddStartHingeJoint();
  AddEndHingeJoint();
}

void Bridge::AddFixedJoint() {
  Weld(startWeld_, startJointGo);
  Weld(endWeld_, endJointGo);
}
void Bridge::Weld(engine::Ptr<engine::FixedJoint>& weld, const Part& end) {
  // The old weld goes first, so that adding joints again does not leave two at one end.
  End(weld);
  if (!beam || !end) return;
  weld = &beam->Add<engine::FixedJoint>();
  weld->connected = end->Get<engine::Body>();
  // The anchor is wanted in the bar's own space, hence the way back from the end piece's world
  // position.
  weld->anchor = beam->transform().ToLocal(end->transform().position());
}

void Bridge::AddStartHingeJoint() {
  End(startJoint_);
  startJoint_ = AddHinge(startJointGo, startPoint_);
}
void Bridge::AddEndHingeJoint() {
  End(endJoint_);
  endJoint_ = AddHinge(endJointGo, endPoint_);
}
// The hinge sits on the end piece and holds the body of the snap point. Without either of them
// there is none, and that end hangs free.
Bridge::Hinge Bridge::AddHinge(const Part& end, const Part& point) {
  if (!end || !point) return nullptr;
  auto& hinge = end->Add<engine::HingeJoint>();
  hinge.connected = point->Get<engine::Body>();
  hinge.useSpring = isUseSpring;
  if (isUseSpring) hinge.spring = spring, hinge.damper = damper;
  return &hinge;
}

void Bridge::OnFixedUpdate() {
  if (!isRuning_) return;
  UpdateForce();
  // After a break the bar keeps its last length, while the hinge that is left can still break.
  if (!isBreak_) UpdatePos();
}

void Bridge::UpdateForce() {
  for (Hinge* const hinge : {&startJoint_, &endJoint_}) {
    // A force equal to the limit still holds, and with the default limit of infinity no force is
    // too much. Both hinges may break in the same step.
    if (!*hinge || !((*hinge)->currentForce().Length() > curMaxForce_)) continue;
    End(*hinge);
    isBreak_ = true;
  }
}

void Bridge::UpdatePos() {
  constexpr float kSeen = 0.01f;  // less than that is not worth a new shape
  if (!startPoint_ || !endPoint_ || !beam) return;
  // With points 2 apart and an offset of 0.03 the bar gets 1.97. If it shows 1.975 already, it
  // stays as it is.
  const float length =
      engine::Distance(startPoint_->transform().localPosition, endPoint_->transform().localPosition) - offset;
  float& shown = beam->transform().localScale.x;
  if (std::abs(shown - length) > kSeen) shown = length;
}

void Bridge::OnUpdate() {
  if (isRuning_) ChangeColor();
}

void Bridge::ChangeColor() {
  engine::Vector3 force;
  for (const Hinge& hinge : {startJoint_, endJoint_}) {
    // The forces add up as vectors before the length is taken: {30, 0} and {0, 40} make a load of
    // 50, which by the default thresholds is normalColor already.
    if (hinge) force += hinge->currentForce();
  }
  const float load = force.Length();
  Show(load < normalThreshold ? lightColor : load < forceThreshold ? normalColor : forceColor);
}

// Comes from BreakJoint. Unlike UpdateForce, which ends just the overloaded hinge, this lets go of
// both ends.
void Bridge::Break(float /*force*/) {
  isBreak_ = true;
  End(startJoint_);
  End(endJoint_);
}

void Bridge::ResetToSetup() {
  isRuning_ = isBreak_ = false;
  ResetPlaces(object());
  Show(normalColor);
  End(startJoint_);
  End(endJoint_);
  End(startWeld_);
  End(endWeld_);
}

void Bridge::Reset() {
  if (!beam) return;
  // Runs backwards, so that taking a component out of the list does not shift those still to be
  // looked at.
  for (std::size_t i = beam->components().size(); i-- > 0;) {
    auto* const hinge = dynamic_cast<engine::HingeJoint*>(beam->components()[i].get());
    if (hinge) beam->Destroy(*hinge);
  }
}

void Bridge::SetKinnematicState(bool isKinematic) {
  for (engine::Body* const body : object().GetAllBelow<engine::Body>(true)) body->kinematic = isKinematic;
}

// --- Taken away, and back --------------------------------------------------------------------------------------------

void Bridge::RemoveOne(const SceneObject* except) {
  Log::Info("xxxxxxxxxxxxxxxxRemoveOnexxxxxxxxxxxxxx");
  // The point given as except keeps this beam in its list; the other one forgets it.
  for (const Part& end : {startPoint_, endPoint_}) {
    auto* const point = end && end.get() != except ? end->Get<SnapPoint>() : nullptr;
    if (point) point->RemoveBridge(this);
  }
  if (Controller()) Controller()->RemoveBridgeData(this);
  object().SetActive(false);
}
void Bridge::Remove() {
  if (!object().activeSelf()) return;  // its coins are back already
  RemoveOne(nullptr);
  // SetCurrentMoney takes a change, not a new total: the price comes back here and is taken again
  // in Recover.
  if (Controller()) Controller()->SetCurrentMoney(curCost_);
}

void Bridge::RecoverOne() {
  object().SetActive(true);
  if (!Controller()) return;
  // The points are asked for anew by cell, not kept from before the removal.
  SetStartJoint(Controller()->JoinAt(startPosition_, *this));
  SetEndJoint(Controller()->JoinAt(endPosition_, *this));
  Controller()->AddBridgeData(this);
}
void Bridge::Recover() {
  if (object().activeSelf()) return;
  RecoverOne();
  if (Controller()) Controller()->SetCurrentMoney(-curCost_);
}

// --- What it sounds and looks like -----------------------------------------------------------------------------------

void Bridge::PlayBuildSound() {
  Play(buildSoundName);
}
void Bridge::PlayDestroySound() {
  Play(destroySoundName);
}

void Bridge::PlayEffect(EffectController* effect) {
  if (!effect || !Controller() || !Controller()->bridgeParent) return;
  // The copy hangs on the common parent and not on the beam, so it can play on when Remove
  // switches the beam off.
  SceneObject& copy = engine::Scene::Clone(effect->object(), Controller()->bridgeParent.get());
  copy.transform().localPosition = {transform().localPosition.x, transform().localPosition.y, 0};
  copy.transform().localRotation = {};
  copy.transform().localScale = engine::kOne;
  copy.SetLayerOfAll(object().layer);
  if (auto* const player = copy.Get<EffectController>()) player->Play();
}

}  // namespace Game::Logic::BuildBridge
