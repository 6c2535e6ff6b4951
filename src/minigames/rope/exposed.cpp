/*
 * Registers the rope mini-game's effects, sounds, traps, level and control with a Lua state, under
 * the dotted names that scripts use. Most members are bound directly. Small lambdas stand in where
 * a C++ signature does not suit a script: a routine that has to be started, and a result that
 * comes back through a reference.
 */
#include "engine/graphics/camera.h"
#include "minigames/exposed_setting.h"
#include "minigames/rope/draw_rope_control.h"
#include "minigames/rope/draw_rope_level_control.h"
#include "minigames/rope/draw_rope_trap_object.h"
#include "render/effects/effect_controller.h"
#include "script/host/binding.h"
#include "world/navigation/contact_relays.h"

namespace script {

void ExposeRopeGame(lua_State* lua) {
  using namespace Game::Logic::DrawRope;
  using engine::Component;
  using E = DrawRopeEffect;
  PlacedFields(Class<E>(lua, "Game.Logic.DrawRope.DrawRopeEffect")
                   .Fields<&E::triggerType, &E::disableDuration, &E::isNeedDisable>());
  Class<DrawRopeSound>(lua, "Game.Logic.DrawRope.DrawRopeSound").Fields();
  using T = DrawRopeTrapObject;
  // Both ways of playing an effect share the name PlayEffect; a position as further argument
  // selects PlayEffectAt. DisableObject is wrapped because the C++ method merely returns a
  // routine: StartRoutine makes it run on the trap, and the script goes on without waiting for it.
  Class<T, Component>(lua, "Game.Logic.DrawRope.DrawRopeTrapObject")
      .Fields<&T::type, &T::triggerTimeType, &T::sound, &T::scope, &T::parameters, &T::isInRope, &T::oriPos,
              &T::_OnCollider, &T::_OnCollision, &T::effectList, &T::soundList, &T::selfEffectControl,
              &T::hurtEffectControl>()
      .Methods<&T::TriggerEffect, &T::SetInRope>()
      .Method<&T::PlayEffect, &T::PlayEffectAt>("PlayEffect")
      .Method<[](T& trap, float time) { trap.StartRoutine(trap.DisableObject(time)); }>("DisableObject");
  using L = DrawRopeLevelControl;
  // The list of traps is open to scripts although the level's own Fields leaves it out: OnCreate
  // fills it from the objects below the level.
  Class<L, Component>(lua, "Game.Logic.DrawRope.DrawRopeLevelControl")
      .Fields<&L::tipNode, &L::ropeNode, &L::ropeStartNode, &L::ropeEndNode, &L::endBox, &L::dangerEndBox, &L::runNode,
              &L::traps>();
  using C = DrawRopeControl;
  Class<C::ControlPoint>(lua, "Game.Logic.DrawRope.DrawRopeControl.ControlPoint").Fields();
  Class<C, Component>(lua, "Game.Logic.DrawRope.DrawRopeControl")
      .Fields<&C::instance, &C::rope, &C::material, &C::deadMaterial, &C::camera, &C::speed, &C::tearSpeed,
              &C::minLength, &C::resolution, &C::uvAnchor, &C::endGameTime, &C::winDelay, &C::loseDelay, &C::ropeEffect,
              &C::changeLengthByScale, &C::blueprint, &C::minRopeLength, &C::isChangeLength, &C::curspeed, &C::trans,
              &C::goList, &C::normalList, &C::runAction>()
      .Methods<&C::DrawRope, &C::Attach, &C::DisAttach, &C::SetMinLength, &C::ChangeLength, &C::Reset,
               &C::ChangeMaterial, &C::Move, &C::OnComplete, &C::IsEventUI, &C::IsBlock, &C::ScreenToRealWord,
               &C::ScreenToWord, &C::IsPointInPolygon, &C::CheckInRope, &C::GetTriangleArea>()
      .Method<[](const C& game, const engine::Bounds& bounds) {
        // Receives the point through the reference parameter of CheckTearPoint.
        engine::Vector3 place;
        const int element = game.CheckTearPoint(bounds, place);
        // Scripts get two results, the element and the place. A negative element becomes nil,
        // because Lua takes numbers such as -1 and 0 for true: -1 gives nil and the place, while 0
        // stays 0, a valid element.
        return std::tuple(element < 0 ? std::nullopt : std::optional(element), place);
      }>("CheckTearPoint");
}

}  // namespace script
