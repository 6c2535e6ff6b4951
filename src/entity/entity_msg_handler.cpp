/*
 * Turns scene messages of the server into calls on the entity manager and on single characters.
 * Register ties one handler to each message id, and from then on the network manager drives
 * everything here. Messages with whole entity records go through EachEntity into the manager,
 * while those about modes and rage look up one character and change it in place. No state is kept
 * between messages.
 */
#include "entity/entity_msg_handler.h"

#include "common/log/game_debug_log.h"
#include "entity/character_entity.h"
#include "entity/character_rage.h"
#include "entity/entity_manager.h"
#include "net/net_manager.h"
#include "net/proto/message_ids.h"
#include "net/proto/scene_messages.h"

namespace Game::Logic::Entity {
namespace {

using namespace PBProto;

EntityManager& entities() {
  return EntityManager::GetInstance();
}

/// Takes each entity by itself: one that fails does not keep the others away.
template <class Message>
void EachEntity(const Message* message, void (*take)(const PBEntity&)) {
  if (!message) return engine::Log::Info("pb is null");
  for (const PBEntity& entity : message->entity) {
    engine::Guard("taking over an entity of the server", [&] { take(entity); });
  }
}

void OnAddEntity(int, const AddEntity_S2C* message) {
  // Has no capture, since it must convert to the plain function pointer that EachEntity takes.
  EachEntity(message, [](const PBEntity& entity) { entities().AddEntity(entity, true, true, true); });
}
void OnChangeEntityAtt(int, const AddEntity_S2C* message) {
  EachEntity(message, [](const PBEntity& entity) { entities().ChangeEntityAtt(entity); });
}
void OnDeleteEntity(int, const DeleteEntity_S2C* message) {
  if (!message) return Common::GameDebugLog::LogError("pb is null");
  for (const int id : message->entity_id) entities().RemoveEntity(id);
}
void OnEntityUpdateState(int, const EntityModeChange_S2C* message) {
  // The lookup is a dynamic cast, so an unknown id and an entity that is no character both end
  // like a null message: nothing happens, and nothing is logged.
  auto* const character = message ? entities().GetEntity<CharacterEntity>(message->entity_id) : nullptr;
  if (character) character->SetModes(message->modes);
}
void OnEntityRageUpdate(int, const EntityRageChange_S2C* message) {
  auto* const character = message ? entities().GetEntity<CharacterEntity>(message->entity_id) : nullptr;
  if (!character) return;
  character->rage().Set(message->rage);
  character->rage().SetMost(message->max_rage);
}

// The handler is a template argument, so its delegate needs no object to live on. Message has to
// be the very type that the handler takes.
template <class Message, void (*handle)(int, const Message*)>
void Listen(int msgId) {
  Common::Net::NetManager::GetInstance().Register<Message>(
      msgId, engine::Delegate<int, const Message*>::template To<handle>());
}

}  // namespace

void EntityMsgHandler::Register() {
  Listen<AddEntity_S2C, OnAddEntity>(ID_ADD_ENTITY);
  // Shares its message type with the line above; the id alone decides whether records are added or
  // change what is there.
  Listen<AddEntity_S2C, OnChangeEntityAtt>(ID_SYNCHRONIZE_HERO);
  Listen<DeleteEntity_S2C, OnDeleteEntity>(ID_DELETE_ENTITY);
  Listen<EntityModeChange_S2C, OnEntityUpdateState>(ID_ENTITY_UPDATE_MODE);
  Listen<EntityRageChange_S2C, OnEntityRageUpdate>(ID_ENTITY_UPDATE_RAGE);
}

}  // namespace Game::Logic::Entity
