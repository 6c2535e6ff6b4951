#include "entity/entity_manager.h"

#include "common/events/client_event_manager.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/state/present_map.h"
#include "engine/graphics/camera.h"
#include "engine/scene/graveyard.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/entity_factory.h"
#include "entity/fsm/character_state_manager.h"
#include "fight/start/fight_start_controller.h"
#include "net/proto/enumerations.h"
#include "net/proto/scene_messages.h"

namespace Game::Logic::Entity {

using Common::ClientEventManager;
using Common::GameDebugLog;
using FSM::CharacterStateID;

/// No map has so many. A message with more, by mistake, would stop the game for seconds.
constexpr std::size_t kMost = 2000;

void EntityManager::Init() {
  Common::IEntityManager::current = this;
}
void EntityManager::UnInit() {
  Clear();
}
void EntityManager::Clear() {
  RemoveAllEntity();
  actorInstanceList_.clear();
}

// --- Every frame ----------------------------------------------------------------------------------------------

void EntityManager::UpdateFrame(float deltaTime) {
  CreateModels();
  UpdateAllEntity(deltaTime);
}

void EntityManager::CreateModels() {
  std::erase_if(actorInstanceList_, [](const auto& actor) { return !actor; });
  const std::size_t limit = static_cast<std::size_t>(std::max(LoadCountPerTick, 0));
  for (std::size_t count = std::min(actorInstanceList_.size(), limit); count > 0 && !actorInstanceList_.empty();
       --count) {
    const engine::Ptr<ActorInstance> actor = actorInstanceList_.front();
    actorInstanceList_.erase(actorInstanceList_.begin());
    if (actor) engine::Guard("making a model", [&] { actor->CreateInstanceActor(); });
  }
}

void EntityManager::UpdateAllEntity(float deltaTime) {
  for (next_ = entities_.size(); next_ > 0;) {
    EntityBase& entity = *entities_[--next_].entity;
    engine::Guard("updating an entity", [&] { entity.OnUpdate(deltaTime); });
  }
}

// --- Coming and going -----------------------------------------------------------------------------------------

EntityBase* EntityManager::AddEntity(const PBProto::PBEntity& pbEntity, bool enableAI, bool actorInstanceSys,
                                     bool addHeadInfo) {
  const int id = pbEntity.entity_id;
  EntityBase* entity = GetEntity(id);
  if (!entity) {
    if (entities_.size() >= kMost) return nullptr;
    std::unique_ptr<EntityBase> made = MakeEntity(static_cast<ECreatureType>(pbEntity.entity_type));
    if (!made) {
      GameDebugLog::LogError("entity " + std::to_string(id) + " is of kind " + std::to_string(pbEntity.entity_type) +
                             ", which cannot stand on a map");
      return nullptr;
    }
    entity = made.get();
    entityDict_[id] = entity;
    entities_.push_back({id, std::move(made)});
    entity->SetEntityId(id);
  }
  try {
    entity->BuildEntity(pbEntity, enableAI, actorInstanceSys);
  } catch (...) {
    RemoveEntity(id);
    throw;
  }
  if (!addHeadInfo || !entity->IsShowInScene()) return entity;

  const auto group = static_cast<EFightGroup>(pbEntity.fight_group);
  Common::AddHeadInfo.PushLater(1, id, group, nullptr);
  Common::AddHeadInfoAtOnce.PushLater(0, id, group);
  auto* const character = dynamic_cast<CharacterEntity*>(entity);
  if (Common::presentMap.isFight && character) FightStartController::GetInstance().AddEntity(character);
  return entity;
}

void EntityManager::ChangeEntityAtt(const PBProto::PBEntity& pbEntity) {
  auto* const character = GetEntity<CharacterEntity>(pbEntity.entity_id);
  if (!character) return;
  character->ChangeEntity(pbEntity);
  Common::EntityChanged.Push(pbEntity.entity_id, pbEntity.template_id, pbEntity.level);
}

void EntityManager::RemoveEntity(int entityId) {
  if (entityDict_.erase(entityId) == 0) return;
  std::size_t index = entities_.size() - 1;
  while (entities_[index].id != entityId) --index;
  std::unique_ptr<EntityBase> entity = std::move(entities_[index].entity);
  entities_.erase(entities_.begin() + static_cast<std::ptrdiff_t>(index));
  if (index < next_) --next_;
  EntityBase* const leaving = engine::Graveyard::Bury(std::move(entity));  // it may be the caller
  engine::Guard("clearing an entity", [&] { leaving->Clear(); });
}

void EntityManager::RemoveAllEntity() {
  std::vector<int> ids;
  for (const Entry& each : entities_) ids.push_back(each.id);
  for (std::size_t i = ids.size(); i-- > 0;) RemoveEntity(ids[i]);
  GameDebugLog::Log("RemoveAllEntity oldCount:" + std::to_string(ids.size()) +
                    ", remainCount:" + std::to_string(entities_.size()));
}

void EntityManager::ClearScenePointEntity() {
  const std::vector<EntityBase*> all = entityList();
  for (auto each = all.rbegin(); each != all.rend(); ++each) {
    if ((*each)->creatureType() == ECreatureType::Point) RemoveEntity((*each)->entityId());
  }
}

// --- Whole groups ---------------------------------------------------------------------------------------------

void EntityManager::ShowAllEntity(EntityShowState state) {
  for (std::size_t i = entities_.size(); i-- > 0;) {
    if (i < entities_.size()) entities_[i].entity->Show(state, true);
  }
  ClientEventManager::GetInstance().PushEvent(Common::GEChangeAllHeadInfoState);
}
void EntityManager::ShowEntityById(int id, PBProto::EVisionState state, bool hideHeadInfo) {
  EntityBase* const entity = GetEntity(id);
  if (!entity) return;
  const bool isSeen = state == PBProto::EVisionState::IN_VISION;
  entity->Show(isSeen ? EntityShowState::ShowFull : EntityShowState::Hide, hideHeadInfo);
}
void EntityManager::HideAllEntityInCinema() {
  if (EntityBase* const hero = YoungestHero()) hero->SetScale(0);
}
void EntityManager::RevertAllEntityInCinema() {
  if (EntityBase* const hero = YoungestHero()) hero->SetScale(1);
}
void EntityManager::StopAllEntities() {
  for (CharacterEntity* const character : characters()) {
    if (character->currentStateId() == CharacterStateID::DEATH) continue;
    character->characterStateManager().SetCurrentID(CharacterStateID::STAND, true);
  }
}

void EntityManager::AddActorInstanceToTickList(ActorInstance& actor) {
  const engine::Ptr<ActorInstance> waiting(&actor);
  if (std::ranges::find(actorInstanceList_, waiting) == actorInstanceList_.end()) actorInstanceList_.push_back(waiting);
}
void EntityManager::RemoveActorInstanceFromTickList(ActorInstance& actor) {
  std::erase(actorInstanceList_, engine::Ptr<ActorInstance>(&actor));
}

}  // namespace Game::Logic::Entity
