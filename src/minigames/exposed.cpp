/*
 * Binds the 2D contact record and the handler's six callbacks for Lua, so that scripts can answer
 * enter, stay and exit for collisions and triggers alike.
 */
#include "minigames/collider_handler_2d.h"
#include "script/host/binding.h"

namespace script {

void ExposeFair(lua_State* lua) {
  using C = engine::Contact2D;
  Class<C>(lua, "Engine.Contact2D").Fields<&C::self, &C::other, &C::points, &C::normal>();
  using R = Game::Logic::ColliderHandler::ColliderHandler2D;
  Class<R, engine::Component>(lua, "Game.Logic.ColliderHandler.ColliderHandler2D")
      .Fields<&R::_OnCollisionEnter, &R::_OnCollisionStay, &R::_OnCollisionExit, &R::_OnTriggrEnter, &R::_OnTriggrStay,
              &R::_OnTriggrExit>();
}

}  // namespace script
