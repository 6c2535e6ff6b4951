/*
 * Sorts each 2D contact by phase and by trigger or solid, and passes it to the matching delegate.
 * Trigger callbacks get just the other collider, collision callbacks the whole contact.
 */
#include "minigames/collider_handler_2d.h"

#include "script/host/lua_instance.h"

namespace Game::Logic::ColliderHandler {

using Phase = engine::Contact2D::Phase;

void ColliderHandler2D::OnContact(const engine::Contact2D& contact) {
  if (!contact.other) return;  // destroyed by who heard of the contact earlier
  const auto call = [&](const Collision& collision, const Trigger& trigger) {
    contact.trigger ? trigger(contact.other.get()) : collision(contact);
  };
  switch (contact.phase) {
    case Phase::Enter:
      return call(_OnCollisionEnter, _OnTriggrEnter);
    case Phase::Stay:
      return call(_OnCollisionStay, _OnTriggrStay);
    case Phase::Exit:
      // Objects can still part while the interpreter is closing. An empty delegate then stands in
      // for the trigger's exit callbacks; collision exits are passed on regardless.
      const bool scriptsRun = script::LuaInstance::HasInstance() && script::LuaInstance::Instance().Get();
      return call(_OnCollisionExit, scriptsRun ? _OnTriggrExit : Trigger());
  }
}

}  // namespace Game::Logic::ColliderHandler
