/*
 * Binds the pinball classes, enumerations and parameter types to Lua under their "Game.Logic"
 * names. ExposePinball is the entry and hands one Lua state to three steps: the table's objects
 * and balls, the actors and their stage, and the manager. The member lists carry no strings, so
 * the script names come from the C++ names, and renaming a listed member changes what scripts must
 * write. Strings are given where a name is chosen by hand, as for the state property, OnCilid and
 * the fields of a flight.
 */
#include "engine/audio/audio.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/physics/physics.h"
#include "engine/ui/tweens.h"
#include "entity/actor_instance.h"
#include "minigames/exposed_setting.h"
#include "minigames/pinball/pinball_fight_control.h"
#include "minigames/pinball/pinball_hero.h"
#include "minigames/pinball/pinball_manager.h"
#include "render/effects/effect_controller.h"
#include "render/effects/particle_instance.h"
#include "script/host/binding.h"
#include "world/camera/camera_adjust.h"

namespace script {
namespace {

using namespace Game::Logic;
using engine::Component;

void ExposeTable(lua_State* lua) {
  using D = Damagable;
  // The hit points and the damage methods are bound once, here; PinballObject and PinballBullet
  // name Damagable as their base and list only what they add. ApplyDamage changes hp, while
  // WillDieIfApplyDamage only asks: with hp 2, damage 2 answers true and leaves hp at 2.
  Class<D, Component>(lua, "Game.Logic.Damagable")
      .Fields<&D::typeID, &D::hpMax, &D::hp>()
      .Methods<&D::ApplyDamage, &D::WillDieIfApplyDamage, &D::isDead, &D::isHalfHP>();
  Class<GridSize>(lua, "Game.Logic.GridSize").Fields();
  Class<PinballObject::ObjParam>(lua, "Game.Logic.PinballObject.ObjParam").Fields();
  using O = PinballObject;
  Class<O, D>(lua, "Game.Logic.PinballObject")
      .Methods<&O::SetParam, &O::tweenPosOnHitOnFinish>()
      .Fields<&O::gridSize, &O::randomOffset, &O::collid, &O::mr, &O::tweenPosUpDown, &O::tweenPosOnHit, &O::matHalfHP,
              &O::immortal, &O::penetrable, &O::unitId>();
  Class<PinballBullet::PHASE>(lua, "Game.Logic.PinballBullet.PHASE").Fields();
  Class<PinballBullet::BulletParam>(lua, "Game.Logic.PinballBullet.BulletParam").Fields();
  using B = PinballBullet;
  Class<B, D>(lua, "Game.Logic.PinballBullet")
      .Methods<&B::SetParam, &B::ResetBullet, &B::FireBullet>()
      .Fields<&B::rigid, &B::circleCollider2D, &B::atk, &B::Velocity_Min, &B::Velocity_Max, &B::phaseList, &B::subList,
              &B::phaseCur, &B::Launch_Speed>();
  // Only the two lengths of the last layout are bound; laying out the line stays with C++.
  Class<AimLine, Component>(lua, "Game.Logic.AimLine").Fields<&AimLine::hitLen, &AimLine::lineLen>();
}

void ExposeManager(lua_State* lua) {
  using M = PinballManager;
  Enumeration<M::State>(lua, "Game.Logic.PinballManager.State");
  Enumeration<M::SceneType>(lua, "Game.Logic.PinballManager.SceneType");
  Class<M::XYIndex>(lua, "Game.Logic.PinballManager.XYIndex").Fields();
  // The state property reads the field but writes through SetState, which is also bound as a
  // method, so both ways of changing it run the same code. A plain field entry would let scripts
  // set the value without it.
  Class<M, Component>(lua, "Game.Logic.PinballManager")
      .Fields<&M::instance, &M::dragStartPoint, &M::cam, &M::castLen, &M::bgCollider>()
      .Fields<&M::gridNum, &M::gridInterval, &M::objEnemyTmplList, &M::objEnemyParent, &M::enemyNum,
              &M::enemyRandomRange, &M::randomPosMax, &M::randomLayout, &M::layoutEnemy, &M::ballEnemyList,
              &M::blockList, &M::speedLossRatio, &M::speedLossRatioDestroy>()
      .Fields<&M::bulletList, &M::bulletIndex, &M::bulletNow, &M::bulletOrigin, &M::degreeShrapnel, &M::maxSpeedLimit,
              &M::stopSpeedLimit, &M::maxSpeedNow, &M::enableCollidSpeedLoss, &M::springAmount>()
      .Fields<&M::dragBounds, &M::aimLineList, &M::aimLineMaxSeg, &M::cancelHint, &M::cancelHintRot, &M::cancelHintHi,
              &M::cancelHintLow, &M::AimLine_Min, &M::AimLine_Max, &M::Drag_Min, &M::Drag_Max, &M::bulletInitSpeed,
              &M::bulletDir>()
      .Property<[](M& manager) { return manager.state; }, &M::SetState>("state")
      .Fields<&M::stateBeginTime, &M::stateElapseTime, &M::bInitOK, &M::bFireValidated>()
      .Fields<&M::bgTrans, &M::foreGroundRoot, &M::effectRoot, &M::psBulleteSwitch, &M::psWallTmpl, &M::psObjTmpl,
              &M::psDestroyTmpl, &M::psResetTmpl, &M::psDZBj, &M::tweenPosTmpl, &M::enableAudio, &M::audioFire,
              &M::audioColid, &M::audioBlock, &M::m_CameraAdjust, &M::pinballCamPos, &M::battleCamPos,
              &M::pinballCamSize, &M::battleCamSize, &M::hero>()
      .Methods<&M::SetBulletParam, &M::SetEnemyParam, &M::SetSpeedLossRatio, &M::SetEnemyLayout, &M::ApplyEnemyLayout,
               &M::RandomLayout, &M::ClearEnemy, &M::CheckWillDieOnHit, &M::SetBullet, &M::ApplyBullet, &M::ClearBullet,
               &M::SetInitOK, &M::SetFireValidated, &M::SetState, &M::SetTableState, &M::ChangeScene, &M::ResetCamra,
               &M::ConvertPos, &M::ShowResetEffect, &M::ShowDZBGEffect, &M::GetMaxSpeed>()
      .Methods<&M::GetMouseDownOrTouchBegin, &M::GetMouseUpOrTouchEnd, &M::GetMouseOrTouchPosition, &M::MouseToWorld,
               &M::CheckUIOcclusion>()
      .Method<[](M& manager, PinballBullet* ball, PinballObject* object, std::optional<engine::Contact2D> contact) {
        // OnCilid takes a pointer to the contact, while scripts may leave the contact out, so the
        // optional becomes null or the address of its value. That address holds only during the
        // call. The lambda is a template argument and so can't capture anything; the manager comes
        // in as its first parameter.
        manager.OnCilid(ball, object, contact ? &*contact : nullptr);
      }>("OnCilid");
}

/// How heroes or monsters fly, for each of the names.
template <auto flight>
void ExposeFlight(Class<PinballFightControl, Component>& stage, const std::array<const char*, 5>& names) {
  using F = PinballFightControl::Flight;
  // Names are matched by position: curve, time, rotation speed, height, start time. The compiler
  // can't tell one name from another, so a swapped pair would compile and give scripts the wrong
  // field.
  Setting<flight, &F::curve>(stage, names[0]);
  Setting<flight, &F::time>(stage, names[1]);
  Setting<flight, &F::rotationSpeed>(stage, names[2]);
  Setting<flight, &F::height>(stage, names[3]);
  Setting<flight, &F::startTime>(stage, names[4]);
}

void ExposeShow(lua_State* lua) {
  using A = PinBallActor;
  // PinBallActor is bound without Component as a base, unlike the stage. actorInstance is given a
  // getter and no setter, so the property offers no way to swap an actor's entity.
  Class<A>(lua, "Game.Logic.PinBallActor")
      .Fields<&A::initTargetPosition, &A::id, &A::type, &A::height, &A::floor, &A::moveSpeed, &A::moveTime, &A::canMove,
              &A::isFlying, &A::startPosition, &A::targetPosition, &A::nodeName, &A::standAnimationParameter,
              &A::runAnimationParameter, &A::m_Particles>()
      .Property<&A::GetActor>("actorInstance")
      .Methods<&A::MoveTo, &A::MoveToPos, &A::MoveToExit, &A::MoveToTarget, &A::Fly, &A::ResetToEnterPos,
               &A::SetPosition, &A::IsMoving, &A::GetActor, &A::GetWorldPosition, &A::GetPosition, &A::GetEntityTrans,
               &A::PlayEffect, &A::AttachFxAfterModelLoaded, &A::AttachFx, &A::RemoveEffect, &A::ClearEffects,
               &A::Clear, &A::DestroyActor, &A::UpdateFrame>();
  using C = PinballFightControl;
  // Kept in a variable, because ExposeFlight has to add to the same binding before the other
  // members follow.
  Class<C, Component> stage(lua, "Game.Logic.PinballFightControl");
  // Both flights are the same struct and land on one class, so each needs names of its own:
  // flyTime is monsterFlight.time, heroFlyTime is heroFlight.time.
  ExposeFlight<&C::monsterFlight>(
      stage, {"flySpeedCurve", "flyTime", "flyingRotationSpeed", "monsterFlyHeight", "startFlyTime"});
  ExposeFlight<&C::heroFlight>(
      stage, {"heorFlySpeedCurve", "heroFlyTime", "heroFlyingRotationSpeed", "heroFlyHeight", "heroStartFlyTime"});
  stage
      .Fields<&C::instance, &C::monsterPosList, &C::enterPos, &C::exitPos, &C::flyPos, &C::monsterflyPos,
              &C::enterEffect, &C::exitEffect, &C::height, &C::cameraMoveSpeed, &C::cameraMoveHeight,
              &C::heroEnterEffect, &C::heroExitEffect, &C::sceneRoot, &C::scenePrefabs>()
      .Methods<&C::CreateScene, &C::CreateActor, &C::RegisterEntity, &C::RemoveEntity, &C::GetPositionByIndex,
               &C::GetEnterPosition, &C::GetExitPosPosition, &C::GetFlyPosition, &C::GetActorFlyHeight,
               &C::GetActorSpeedCurve, &C::GetActorFlyTime, &C::GetActorStartFlyTime, &C::GetActorRotationSpeed,
               &C::GetFloorHeight, &C::GetCamera, &C::MoveCamera, &C::SetDoorPosition, &C::ShowHeroEnterEffect,
               &C::ShowHeroExitEffect, &C::Clear>();
  using H = PinballHero;
  Class<H, Component>(lua, "Game.Logic.PinballHero")
      .Fields<&H::posList>()
      .Methods<&H::ShowHero, &H::PlayEffect, &H::ClearEffects, &H::RemoveHero>();
}

}  // namespace

void ExposePinball(lua_State* lua) {
  ExposeTable(lua);
  ExposeShow(lua);
  ExposeManager(lua);
}

}  // namespace script
