/*
 * Binds the bridge game to Lua: each class gets a script name, then lists of the members that
 * scripts may use. The lists pass member pointers without names; where a script name is given as
 * text, it differs from the C++ name or is shared by two members. ExposeBridgeGame, which the
 * module table names, runs the three groups one after another: pieces, level and controller. A
 * member added to one of these classes has to be listed here before scripts can use it.
 */
#include "engine/animation/animator.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "entity/actor_instance.h"
#include "minigames/bridge/bridge.h"
#include "minigames/bridge/bridge_bubble_item.h"
#include "minigames/bridge/build_bridge_controller.h"
#include "minigames/bridge/level_controller.h"
#include "minigames/bridge/reset_ab.h"
#include "minigames/bridge/reset_physics.h"
#include "minigames/bridge/snap_point.h"
#include "minigames/bridge/train_controller.h"
#include "render/effects/effect_controller.h"
#include "script/host/binding.h"
#include "world/navigation/contact_relays.h"

namespace script {
namespace {

using namespace Game::Logic::BuildBridge;
using engine::Component;

void ExposePieces(lua_State* lua) {
  // Scripts know Cell under the engine's name for a pair of whole numbers. The maker takes both as
  // they are; the rounding of Cell::Of, which sends 2.5 to 2 and 3.5 to 4, is not bound here.
  Class<Cell>(lua, "Engine.Vector2Int").Fields().Maker<[](int x, int y) { return Cell{x, y}; }>();
  using R = ResetPhysics;
  // Scripts may fill the three fields themselves instead of calling InitPosition, but scale must
  // then be set too: Reset takes a zero scale as nothing remembered and leaves the placement
  // alone.
  Class<R, Component>(lua, "Game.Logic.BuildBridge.ResetPhysics")
      .Fields<&R::position, &R::rotation, &R::scale>()
      .Methods<&R::InitPosition, &R::Reset>();
  using B = Bridge;
  // SnapPoint calls GetCurCost, RemoveOne and RecoverOne from C++ as well, so a change to one of
  // them reaches both scripts and the removal of whole points.
  Class<B, Component>(lua, "Game.Logic.BuildBridge.Bridge")
      .Fields<&B::maxLength, &B::cost, &B::maxForce, &B::underForce, &B::offset, &B::type, &B::beam, &B::bar,
              &B::startJointGo, &B::endJointGo, &B::lightColor, &B::normalColor, &B::forceColor, &B::normalThreshold,
              &B::forceThreshold, &B::colorRender, &B::buildSoundName, &B::destroySoundName, &B::removeControl,
              &B::solver, &B::isUseSpring, &B::spring, &B::damper>()
      .Methods<&B::SetStartPos, &B::SetEndPos, &B::GetStartPos, &B::GetEndPos, &B::SetStartJoint, &B::SetEndJoint,
               &B::SetCost, &B::GetCurCost, &B::IsCanPlace, &B::SetCanPlace, &B::Run, &B::GetCurMaxForce, &B::AddJoints,
               &B::AddFixedJoint, &B::AddStartHingeJoint, &B::AddEndHingeJoint, &B::UpdateForce, &B::UpdatePos,
               &B::ChangeColor, &B::Break, &B::ResetToSetup, &B::Reset, &B::SetKinnematicState, &B::Remove,
               &B::RemoveOne, &B::Recover, &B::RecoverOne, &B::PlayBuildSound, &B::PlayDestroySound,
               &B::PlayRemoveEffect, &B::PlayEffect>()
      .Properties<&B::isBreak>();
  Class<BreakJoint, Component>(lua, "Game.Logic.BuildBridge.BreakJoint").Fields<&BreakJoint::bridge>();
  using P = SnapPoint;
  // Init is one name for two members: without an argument the point takes its cell from its local
  // position, with a Cell it takes that one.
  Class<P, Component>(lua, "Game.Logic.BuildBridge.SnapPoint")
      .Fields<&P::pos, &P::isAnchor, &P::isCanConnectRope, &P::bridgeList>()
      .Method<&P::Init, &P::InitAt>("Init")
      .Methods<&P::AddBridge, &P::RemoveBridge, &P::Remove, &P::Recover, &P::Run, &P::ResetToSetup>();
}

void ExposeLevel(lua_State* lua) {
  using T = TrainController;
  // TestRunInEditor is a second name for Run and does the same. IsTrainStarted is a method in C++
  // but goes under Properties here.
  Class<T, Component>(lua, "Game.Logic.BuildBridge.TrainController")
      .Fields<&T::force, &T::train, &T::wheelbody, &T::wheel, &T::moveSpeed, &T::minSpeed, &T::duration, &T::angleLimit,
              &T::angleMaxLimit, &T::anim>()
      .Methods<&T::Run, &T::ResetToSetup, &T::Clear, &T::SetMove, &T::SetTrainPosImmediately, &T::SetPhysical,
               &T::SetVisible, &T::SetAnim, &T::PlayCarEffect, &T::StopCarEffect>()
      .Method<&T::Run>("TestRunInEditor")
      .Properties<&T::IsTrainStarted>();
  using L = LevelController;
  // The method ResetAB switches the whole level, while the class ResetAB below switches one
  // object.
  Class<L, Component>(lua, "Game.Logic.BuildBridge.LevelController")
      .Fields<&L::winTrigger, &L::loseTrigger, &L::dialogTrigger, &L::stopPos, &L::npc, &L::train, &L::trainA,
              &L::trainB, &L::marks, &L::fov>()
      .Methods<&L::SetTrain, &L::ResetAB>();
  using R = ResetAB;
  // ResetAB itself declares only ResetABSyte and OnCreate; the other members listed come from
  // TwoLooks. They are bound on the derived class because Component, not TwoLooks, is given as its
  // base.
  Class<R, Component>(lua, "Game.Logic.BuildBridge.ResetAB")
      .Fields<&R::style, &R::style_b, &R::position, &R::rotation, &R::scale>()
      .Methods<&R::ResetABSyte, &R::Load, &R::Show, &R::ShowB, &R::Destroy, &R::Hide>();
  using I = BridgeBubbleItem;
  Class<I, Component>(lua, "Game.Logic.BuildBridge.BridgeBubbleItem")
      .Fields<&I::Offset>()
      .Methods<&I::Show, &I::Hide, &I::OnTweenFinish>();
}

void ExposeController(lua_State* lua) {
  using C = BuildBridgeController;
  // CameraSize pairs a getter with a setter, while currentMoney is listed without one; snap points
  // change the money through SetCurrentMoney, to which they hand a signed amount.
  Class<C, Component>(lua, "Game.Logic.BuildBridge.BuildBridgeController")
      .Fields<&C::instance, &C::bridgePrefab, &C::bridgeBPrefab, &C::bridgeParent, &C::pointPrefab, &C::pointBPrefab,
              &C::pointParent, &C::levelRoot, &C::doubleClickTime, &C::unlockLevel, &C::isNeedOffest, &C::offsetAngle,
              &C::offsetAngleMin, &C::offsetDistance, &C::isNeedInitPos, &C::isNeedOffestY, &C::isAttract,
              &C::attaractDistance, &C::isCanDraw, &C::isRuning, &C::camera>()
      .Fields<&C::minOffest, &C::maxOffeset, &C::lineWidth, &C::boldWidth, &C::gridLinePerfab, &C::gridBoldLinePerfab,
              &C::gridLineParent, &C::lineSize, &C::boldLineSize, &C::minX, &C::maxX, &C::minY, &C::maxY,
              &C::lineOffset>()
      .Methods<&C::SetTotalMoney, &C::SetCurrentMoney, &C::ChooseAB, &C::GetAB, &C::SetBridgeType, &C::GetInitPoint,
               &C::IsHavePoint, &C::GetPoint, &C::AddPoint, &C::RemovePoint, &C::CreatePoint, &C::AddBridgeData,
               &C::RemoveBridgeData, &C::IsHaveSameBridge, &C::CheckAttractPoint, &C::GetInputOffest,
               &C::HasObstacleBetweenPoints, &C::IsOverUI, &C::InitBridge, &C::CreateSpecifiedBridge,
               &C::RemoveSpecifiedBridge, &C::Revoke, &C::TestRoad, &C::TestRoadInEditor, &C::ResetToSetup, &C::Clear,
               &C::ClearBridge, &C::ClearPoint, &C::DestroyBridge, &C::ActorPlayAnimation, &C::DirForce>()
      .Property<&C::CameraSize, &C::SetCameraSize>("CameraSize")
      .Properties<&C::currentMoney>()
      .Methods<&C::SetCameraFOV, &C::MoveCameraDelta, &C::ResetCamera, &C::GetOffestBySize, &C::GetGridWidth,
               &C::ShowGrid, &C::GenGridLine, &C::GenGridLineInEditor, &C::GenOneLine, &C::DeleteGridLineInEditor>();
}

}  // namespace

void ExposeBridgeGame(lua_State* lua) {
  ExposePieces(lua);
  ExposeLevel(lua);
  ExposeController(lua);
}

}  // namespace script
