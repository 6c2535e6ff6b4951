/*
 * Separates BattleCore from the game it runs. The calls cover setting up, loading, the fight,
 * three kinds of tick, pausing and shutdown, and the getters report on heroes and monsters. Every
 * method is pure virtual, so a new game has to supply them all.
 */
#pragma once

#include <vector>

#include "engine/object.h"

namespace engine {
class SceneObject;
}
namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::CountMasterNew {

/// A game that BattleCore runs.
class ICore : public engine::Object {
 public:
  using Heroes = std::vector<engine::Ptr<Entity::CharacterEntity>>;

  virtual void Init(int configId, int needPassPoint) = 0;
  virtual void InitAfterPanelShow() = 0;
  virtual void OnBeforeLoadSceneEnd() = 0;
  virtual void OnLoadSceneResFinished(int sceneId) = 0;
  virtual void OnEntityDeath(int entityId) = 0;
  virtual void OnDisableUpdate() = 0;
  virtual void OnFightStart() = 0;
  virtual void Tick() = 0;
  virtual void FixedTick() = 0;
  virtual void LateTick() = 0;
  virtual void Pause() = 0;
  virtual void Resume() = 0;
  virtual void MoveActor(float x, float y, float z) = 0;
  virtual void Shutdown() = 0;
  // Returned by reference, so a game must keep the list itself and not build it for the call.
  virtual const Heroes& GetHeroList() const = 0;
  virtual engine::SceneObject* GetMonsterRoot() const = 0;
  virtual float GetMoveDistance() const = 0;
  virtual float GetHeroListHp() const = 0;
};

}  // namespace Game::Logic::CountMasterNew
