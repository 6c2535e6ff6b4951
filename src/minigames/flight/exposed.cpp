/*
 * Binds the flight game's classes for Lua. ExposeFlightGame first binds the things in the sky and
 * then the start marker and the controller. Within the things, the effect and sound records and
 * the common base come before the classes derived from that base. Settings that lie inside an
 * obstacle's Motion appear as properties of the obstacle itself, so scripts never see the Motion
 * record.
 */
#include "engine/graphics/camera.h"
#include "engine/ui/tweens.h"
#include "minigames/exposed_setting.h"
#include "minigames/flight/draw_fly_controller.h"
#include "minigames/flight/draw_fly_gun_object.h"
#include "minigames/flight/draw_fly_move_object.h"
#include "render/effects/effect_controller.h"
#include "render/effects/particle_instance.h"
#include "script/host/binding.h"
#include "world/navigation/contact_relays.h"

namespace script {
namespace {

using namespace Game::Logic::DrawFly;
using engine::Component;

/// What moves or turns, with the names of how.
template <class T>
void ExposeObstacle(lua_State* lua, const char* name, const std::array<const char*, 6>& settings) {
  // The base is named as DrawFlyTrapObject, leaving out DrawFlyObstacle between them; this is why
  // the two fields that DrawFlyObstacle declares are bound here for each class.
  Class<T, DrawFlyTrapObject> obstacle(lua, name);
  obstacle.template Fields<&T::ignoreTimeScale, &T::isAutoTrigger>().template Methods<&T::SetTween>();
  // The names go by position: from, to, style, curve, duration, delay. All are plain strings, so
  // two in the wrong order still compile and scripts would then set the wrong value.
  Setting<&T::motion, &Motion::from>(obstacle, settings[0]);
  Setting<&T::motion, &Motion::to>(obstacle, settings[1]);
  Setting<&T::motion, &Motion::style>(obstacle, settings[2]);
  Setting<&T::motion, &Motion::curve>(obstacle, settings[3]);
  Setting<&T::motion, &Motion::duration>(obstacle, settings[4]);
  Setting<&T::motion, &Motion::delay>(obstacle, settings[5]);
}

void ExposeThings(lua_State* lua) {
  // The effect's own field is bound first; PlacedFields then adds the constructor, the shared
  // fields and the control, which scripts get as a plain pointer and not as a Ptr.
  PlacedFields(Class<DrawFlyEffect>(lua, "Game.Logic.DrawFly.DrawFlyEffect").Fields<&DrawFlyEffect::triggerType>());
  Class<DrawFlySound>(lua, "Game.Logic.DrawFly.DrawFlySound").Fields();
  using T = DrawFlyTrapObject;
  // Both ways to play go by the one name PlayEffect: with a position the effect plays there,
  // without one it plays at the object. SetTrigger is virtual, so this one binding also reaches
  // the gun's and the obstacles' versions.
  Class<T, Component>(lua, "Game.Logic.DrawFly.DrawFlyTrapObject")
      .Fields<&T::isTriggerCollider, &T::triggerEffect, &T::isBlockDrawLine, &T::tagName, &T::triggerTimeType,
              &T::sound, &T::parameters, &T::effectList, &T::soundList, &T::heroEffectControl, &T::selfEffectControl>()
      .Methods<&T::SetTrigger>()
      .Method<&T::PlayEffect, &T::PlayEffectAt>("PlayEffect");
  using G = DrawFlyGunObject;
  Enumeration<G::TriggerType>(lua, "Game.Logic.DrawFly.DrawFlyGunObject.TriggerType");
  // curTime and the two flags are open to scripts although the gun's Fields leaves them out: they
  // are running state, not stored settings.
  Class<G, T>(lua, "Game.Logic.DrawFly.DrawFlyGunObject")
      .Fields<&G::bullet, &G::spawnOffset, &G::force, &G::mass, &G::bulletUseGravity, &G::triggerType, &G::cd,
              &G::isFllowTarget, &G::target, &G::fllowSpeed, &G::trigger, &G::curTime, &G::isEventTrigger,
              &G::isEnterCollider>()
      .Methods<&G::Fire>();
  using B = DrawFlyBulletObject;
  Class<B, T>(lua, "Game.Logic.DrawFly.DrawFlyBulletObject")
      .Fields<&B::autoDestroyTime, &B::isColliderDestroy, &B::colliDestroyDelayTime, &B::curTime>();
  ExposeObstacle<DrawFlyMoveObject>(lua, "Game.Logic.DrawFly.DrawFlyMoveObject",
                                    {"moveFrom", "moveTo", "moveStyle", "moveCurve", "moveDuration", "moveDelay"});
  ExposeObstacle<DrawFlyRotateObject>(
      lua, "Game.Logic.DrawFly.DrawFlyRotateObject",
      {"rotateFrom", "rotateTo", "rotateStyle", "rotateCurve", "rotateDuration", "rotateDelay"});
  using F = DrawFlyFightObject;
  Class<F, T>(lua, "Game.Logic.DrawFly.DrawFlyFightObject")
      .Fields<&F::heroPos, &F::enemyPos, &F::heroflySpeed, &F::enemyFlySpeed, &F::fighter, &F::heroFlyPoints,
              &F::enemyFlyPoints>();
}

}  // namespace

void ExposeFlightGame(lua_State* lua) {
  ExposeThings(lua);
  Class<DrawFlyInitPos, Component>(lua, "Game.Logic.DrawFly.DrawFlyInitPos").Fields<&DrawFlyInitPos::parameters>();
  using C = DrawFlyController;
  // Move also has two forms under one name: with an ease before the action, or without one, which
  // takes the default ease of a Tween.
  Class<C, Component>(lua, "Game.Logic.DrawFly.DrawFlyController")
      .Fields<&C::instance, &C::initPos, &C::initRotate, &C::initScale, &C::tipNode, &C::winDelayTime,
              &C::loseDelayTime, &C::parameters, &C::moveList, &C::runAction>()
      .Methods<&C::PlayEffect, &C::RemoveEffect, &C::RemoveEffectController, &C::ClearEffects, &C::Run, &C::GetInitPos,
               &C::GetInitRotation, &C::GetInitScale, &C::AddTrigger, &C::SetTrigger, &C::ClearTrigger, &C::IsBlock,
               &C::IsEventUI>()
      .Method<&C::PlayEffectController, [](const C&, const std::optional<DrawFlyEffect>&, engine::SceneObject*) {}>(
          "PlayEffectController")  // without an effect it does nothing
      .Method<&C::MoveWithEase, &C::Move>("Move");
}

}  // namespace script
