/*
 * Makes the idle battle, the contact data and the two contact relays known to Lua, each under a
 * dotted name that scripts use.
 */
#include "idle/offline_battle_logic.h"

#include "engine/physics/physics.h"
#include "entity/character_entity.h"
#include "idle/generation/gen_monster_node.h"
#include "net/proto/player_messages.h"
#include "script/host/binding.h"
#include "world/navigation/contact_relays.h"

namespace script {

void ExposeIdleBattle(lua_State* lua) {
  Class<PBProto::FormationHero>(lua, "PBProto.FormationHero").Fields();
  using L = Game::Logic::OfflineBattle::OfflineBattleLogic;
  // The lists give no names of their own, so scripts depend on the spelling of the C++ members,
  // InitCamerTarget included; renaming one can break them. Assigning pauseProcess goes through
  // SetPauseProcess, while the plain fields are written directly.
  Class<L, engine::Component>(lua, "Game.Logic.OfflineBattle.OfflineBattleLogic")
      .Singleton()
      .Fields<&L::isSiteChanged, &L::pauseFight, &L::playerSpeedSmoothParam, &L::speedUpDistance, &L::nextPosGO,
              &L::nextPos, &L::curRunIndex>()
      .Property<&L::pauseProcess, &L::SetPauseProcess>("pauseProcess")
      .Methods<&L::Clear, &L::ClearScene, &L::OnChangeScene, &L::InitCamerTarget, &L::IsSceneReady, &L::IsPaused,
               &L::IsInCinemaStatus, &L::IsCreateCharComplete, &L::GetStartPosition, &L::IsCanGeneratorConn,
               &L::OnUIShowed, &L::OnUIHide, &L::Resume, &L::OnFightStart, &L::OnDisableUpdate>();

  using namespace Game::Common::SPhysics;
  using Touch = engine::Contact;
  Class<Touch>(lua, "Engine.Contact").Fields<&Touch::self, &Touch::other, &Touch::point, &Touch::normal>();
  using T = Base3DCollider;
  // The _OnTrigger members are fields, not methods: a script sets them to receive the contacts.
  // The WithSelf variants are separate fields and have to be set on their own.
  Class<T, engine::Component>(lua, "Game.Common.SPhysics.Base3DCollider")
      .Methods<&T::SetAvaliableTag, &T::ClearAllAvaliableTags>()
      .Fields<&T::_OnTriggerEnter, &T::_OnTriggerStay, &T::_OnTriggerExit, &T::_OnTriggerWithSelfEnter,
              &T::_OnTriggerWithSelfStay, &T::_OnTriggerWithSelfExit>();
  using C = Base3DCollision;
  // The same arrangement for collisions, with the same two tag methods.
  Class<C, engine::Component>(lua, "Game.Common.SPhysics.Base3DCollision")
      .Methods<&C::SetAvaliableTag, &C::ClearAllAvaliableTags>()
      .Fields<&C::_OnCollisionEnter, &C::_OnCollisionStay, &C::_OnCollisionExit, &C::_OnCollisionWithSelfEnter,
              &C::_OnCollisionWithSelfStay, &C::_OnCollisionWithSelfExit>();
}

}  // namespace script
