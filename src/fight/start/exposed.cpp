/*
 * Binds FightStartController to Lua as a kind of engine::Component, with one field, its life cycle
 * methods and the callbacks for confirming and cancelling.
 */
#include "entity/character_entity.h"
#include "fight/start/fight_start_controller.h"
#include "script/host/binding.h"

namespace script {

void ExposeOpenings(lua_State* lua) {
  using F = FightStartController;
  Class<F, engine::Component>(lua, "FightStartController")
      .Fields<&F::bCreated>()
      .Methods<&F::Create, &F::GetInstance, &F::GuideClear, &F::OnStateInit, &F::OnReconnected, &F::Execute,
               &F::BeforeExecute, &F::AddEntity, &F::Init, &F::Clear>()
      .Methods<&F::OnSureCallback, &F::OnCancelCallback>();
}

}  // namespace script
