/*
 * Makes the entity enumerations, the entity base class and the entity manager known to Lua. The
 * strings are the names that scripts use, so changing one breaks the scripts that rely on it.
 * Scripts reach the manager as a singleton, get entities from it, and then use the members bound
 * for EntityBase; characters add their own on top of these elsewhere.
 */
#include "entity/actor_instance.h"
#include "entity/attachment.h"
#include "entity/entity_kinds.h"
#include "entity/entity_manager.h"
#include "entity/entity_state.h"
#include "entity/fsm/character_state_id.h"
#include "net/proto/enumerations.h"
#include "net/proto/scene_messages.h"
#include "script/host/binding.h"

using namespace Game::Logic::Entity;

namespace {

// A getter without a setter: scripts can work with the actor instance but not put another in its
// place.
constexpr auto kActor = [](const EntityBase& entity) { return entity.actorInstance(); };

}  // namespace

namespace script {

void ExposeEntities(lua_State* lua) {
  Enumeration<Game::Common::ECreatureType>(lua, "ECreatureType");
  Enumeration<Game::Common::EFightGroup>(lua, "EFightGroup");
  Enumeration<Game::Common::EOccupationType>(lua, "EOccupationType");
  Enumeration<EntityShowState>(lua, "EntityShowState");
  Enumeration<EDeathReason>(lua, "EDeathReason");
  Enumeration<EAttachMode>(lua, "EAttachMode");
  Enumeration<EBindNode>(lua, "EBindNode");
  Enumeration<FSM::CharacterStateID>(lua, "CharacterState.ID");
  using B = EntityBase;
  using engine::Vector3;
  // Both forms of SetDirection share one script name and differ in their arguments: a vector, a
  // number and a flag, or two numbers. Scale, visibility and id are written through setters. A
  // script that writes entityId does not move the entity in the manager, which keeps it under the
  // id with which it came.
  Class<B>(lua, "Game.Logic.Entity.EntityBase")
      .Method<Overload<bool(Vector3, float, bool)>(&B::SetDirection), Overload<bool(float, float)>(&B::SetDirection)>(
          "SetDirection")
      .Methods<&B::BuildEntity, &B::ComputePosHeight, &B::GetLayerMask, &B::OnUpdate, &B::SetPosition,
               &B::SetPositionForce, &B::UpdateAI, &B::Clear, &B::GetBoneByIndex, &B::GetBoneByHashName,
               &B::SetServerState, &B::Show, &B::IsDead, &B::IsBorn, &B::IsPrepared, &B::IsShowInScene>()
      .Fields<&B::position, &B::headPosOffset>()
      .Properties<&B::name, &B::showState, &B::headInfoPos, &B::creatureType, &B::direction, &B::radius, &B::height,
                  &B::modelId, &B::templateId>()
      .Property<kActor>("actorInstance")
      .Property<&B::scale, &B::SetScale>("scale")
      .Property<&B::isVisible, &B::SetIsVisible>("isVisible")
      .Property<&B::entityId, &B::SetEntityId>("entityId");

  using M = EntityManager;
  // LoadCountPerTick is bound too, so scripts can tune how many models are made in a frame. The
  // cast is needed for GetEntity because a template shares its name, and the bare address would be
  // ambiguous.
  Class<M>(lua, "Game.Logic.Entity.EntityManager")
      .Singleton()
      .Fields<&M::LoadCountPerTick>()
      .Properties<&M::entityList>()
      .Method<static_cast<B* (M::*)(int) const>(&M::GetEntity)>("GetEntity")
      .Methods<&M::UpdateFrame, &M::UpdateAllEntity, &M::Clear, &M::AddEntity, &M::ChangeEntityAtt, &M::RemoveEntity,
               &M::RemoveAllEntity, &M::ClearScenePointEntity, &M::ExistEntity, &M::GetEntityByHeroId,
               &M::GetEntityByArtifactId, &M::GetEntityByCreatureType, &M::GetEntityByTemplateId, &M::IsHero,
               &M::IsBoss, &M::IsMonster, &M::IsArtifact, &M::GetEntityList, &M::GetEntityInSector, &M::IsHaveAnyEntity,
               &M::Foreach, &M::ShowAllEntity, &M::ShowEntityById, &M::HideAllEntityInCinema,
               &M::RevertAllEntityInCinema, &M::StopAllEntities>()
      .Method<[](M& manager, ActorInstance* actor) {
        // A script may pass nil, which arrives as a null pointer, while the manager takes a
        // reference. The wrapper turns that case into no call.
        if (actor) manager.AddActorInstanceToTickList(*actor);
      }>("AddActorInstanceToTickList")
      .Method<[](M& manager, ActorInstance* actor) {
        // Nil is dropped here for the same reason.
        if (actor) manager.RemoveActorInstanceFromTickList(*actor);
      }>("RemoveActorInstanceFromTickList");
}

}  // namespace script
