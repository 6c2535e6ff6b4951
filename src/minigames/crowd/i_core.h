#pragma once

#include <vector>

#include "engine/object.h"

namespace engine {
class SceneObject;
}
namespace Game::Common {
class ClientEvent;
}
namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::CountMasterNew {

/// A game that BattleCore runs.
class ICore : public engine::Object {
 public:
  using ClientEvent = Common::ClientEvent;
  using Heroes = std::vector<engine::Ptr<Entity::CharacterEntity>>;

  virtual void Init(int configId, int needPassPoint) = 0;
  virtual void InitAfterPanelShow() = 0;
  virtual void OnBeforeLoadSceneEnd(const ClientEvent& event) = 0;
  virtual void OnLoadSceneResFinished(const ClientEvent& event) = 0;
  virtual void OnEntityDeath(const ClientEvent& event) = 0;
  virtual void OnDisableUpdate(const ClientEvent& event) = 0;
  virtual void OnFightStart(const ClientEvent& event) = 0;
  virtual void Tick() = 0;
  virtual void FixedTick() = 0;
  virtual void LateTick() = 0;
  virtual void Pause() = 0;
  virtual void Resume() = 0;
  virtual void MoveActor(float x, float y, float z) = 0;
  virtual void Shutdown() = 0;
  virtual const Heroes& GetHeroList() const = 0;
  virtual engine::SceneObject* GetMonsterRoot() const = 0;
  virtual float GetMoveDistance() const = 0;
  virtual float GetHeroListHp() const = 0;
};

}  // namespace Game::Logic::CountMasterNew
