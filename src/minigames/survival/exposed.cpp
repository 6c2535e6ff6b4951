/*
 * Registers the virtual joystick, its moves and the survival game's components with a Lua state.
 * The joystick's types belong here because the controller's handlers give scripts a move. The
 * colliders name their base class, which holds the delegates and tags they share.
 */
#include "minigames/survival/survival_colliders.h"
#include "minigames/survival/survival_controller.h"
#include "script/host/binding.h"

namespace script {

void ExposeSurvivalGame(lua_State* lua) {
  using namespace Game::Logic::Survival;
  using engine::Component;
  using J = engine::VirtualJoystick;
  Class<J, Component>(lua, "Engine.VirtualJoystick").Fields<&J::name, &J::radius, &J::area>().Properties<&J::axis>();
  Class<J::Move>(lua, "Engine.JoystickMove")
      .Fields<&J::Move::name, &J::Move::axis, &J::Move::value, &J::Move::joystick>();
  using C = SurvivalController;
  Class<C, Component>(lua, "Game.Logic.Survival.SurvivalController")
      .Fields<&C::OnMoveStartHandler, &C::OnMoveHandler, &C::OnMoveEndHandler>();
  using B = SurvivalBaseCollider;
  // InitComponent is virtual, so a call through this binding still reaches the setup of the actual
  // kind.
  Class<B, Component>(lua, "Game.Logic.Survival.SurvivalBaseCollider")
      .Fields<&B::boxCollider, &B::_OnTriggerEnter, &B::_OnTriggerStay, &B::_OnTriggerExit, &B::avaliableTags>()
      .Methods<&B::InitComponent, &B::GetCanTrigger>();
  using P = SurvivalPlayerCollider;
  // Both can be called again by scripts: they reuse the body and the ball that are there.
  Class<P, B>(lua, "Game.Logic.Survival.SurvivalPlayerCollider").Methods<&P::InitRigibody, &P::InitSphereCollider>();
  using M = SurvivalMonsterCollider;
  Class<M, B>(lua, "Game.Logic.Survival.SurvivalMonsterCollider").Fields<&M::isCollision>();
  Class<SurvivalSkillCollider, B>(lua, "Game.Logic.Survival.SurvivalSkillCollider");
}

}  // namespace script
