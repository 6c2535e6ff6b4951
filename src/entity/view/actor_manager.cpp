/*
 * Hands out character views from a pool and takes them back. Both ways to create one go through
 * GetActorInstance, which takes a view from the pool, puts it under a common root and activates
 * it; InitInstance then gives it its model. RemoveInstance clears a view and either destroys its
 * object or returns it to the pool.
 */
#include "entity/view/actor_manager.h"

#include "common/log/game_debug_log.h"
#include "core/enum_names.h"
#include "resources/assets/loader_status.h"

namespace Game::Logic::Entity {

using Common::GameDebugLog;

void ActorManager::Init() {
  // Code that knows only the two interfaces can reach this manager through these pointers once
  // Init has run.
  IActorSource::current = this;
  IActorManager::current = this;
}

ActorInstance* ActorManager::CreateActorInstance(int templateId, const Animations& forcePreloadAnimation,
                                                 bool actorInstanceSys, Common::EPriorityLevel level, bool highQuality,
                                                 bool useHDModel) {
  ActorInstance* const actor = GetActorInstance(EInstanceType::Hero);
  if (!actor) {
    GameDebugLog::LogError("Create Player ActorInstance null");
    return nullptr;
  }
  actor->poolType = Pool::EPoolType::Hero;
  actor->InitInstance(templateId, true, forcePreloadAnimation, actorInstanceSys, level, highQuality, useHDModel);
  return actor;
}

engine::Ptr<Common::IActorInstance> ActorManager::CreateActorInstance(int templateId,
                                                                      const Animations& forcePreloadAnimation,
                                                                      int layer, bool highQuality, bool useHDModel) {
  ActorInstance* const actor = GetActorInstance(EInstanceType::Hero);
  if (!actor) return nullptr;
  // Layer 0 is a real layer, so the test is for negative numbers. The layer is in place before
  // InitInstance asks for the model.
  if (layer >= 0) actor->object().layer = layer;
  actor->poolType = Pool::EPoolType::Hero;
  actor->InitInstance(templateId, true, forcePreloadAnimation, true, Common::EPriorityLevel::Medium, highQuality,
                      useHDModel);
  return actor;
}

ActorInstance* ActorManager::GetActorInstance(EInstanceType instanceType) {
  // Hero is the one kind with a pool; another kind gives null and ends in the logged error below.
  CharacterInstance* const actor = instanceType == EInstanceType::Hero ? characterPool_.TakeComponent() : nullptr;
  if (!actor) {
    GameDebugLog::LogError("get instance is null type = " + core::EnumName(instanceType));
    return nullptr;
  }
  actor->transform().SetParent(&rootTransform(), false);
  actor->object().SetActive(true);
  return actor;
}

void ActorManager::RemoveInstance(ActorInstance& actorInstance, bool cache) {
  actorInstance.Clear(cache);
  if (!cache) return actorInstance.object().Destroy();
  // The pool holds CharacterInstance, so a view of another class is cleared but not pooled.
  auto* const character = dynamic_cast<CharacterInstance*>(&actorInstance);
  if (!character) return;
  character->LeaveUsers();
  characterPool_.AddToCache(character);
}
void ActorManager::RemoveInstance(Common::IActorInstance& instance, bool cache) {
  // The reference cast throws std::bad_cast for an instance that is not an ActorInstance.
  RemoveInstance(dynamic_cast<ActorInstance&>(instance), cache);
}

engine::Transform& ActorManager::rootTransform() {
  if (!rootTransform_) {
    engine::SceneObject& root = engine::Scene::Create("Character_Root");
    root.KeepAcrossLoads();
    rootTransform_ = &root.transform();
  }
  return *rootTransform_;
}

}  // namespace Game::Logic::Entity
