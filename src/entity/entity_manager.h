#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

#include "common/log/singleton.h"
#include "entity/entity_base.h"
#include "entity/i_entity_manager.h"

namespace PBProto {
enum class EVisionState : std::int32_t;
}

namespace Game::Logic::Entity {

class CharacterEntity;

/// Owns everything that stands on the map, by the ids that the server gives. Entities may remove each other, and
/// themselves, from inside any of their callbacks; what is removed lives on to the end of the frame. Main thread only.
class EntityManager final : public Common::Singleton<EntityManager>,
                            public Common::ITickFrame,
                            public Common::IEntityManager {
 public:
  static inline int LoadCountPerTick = 1;  // how many models are made in a frame

  void UpdateFrame(float deltaTime) override;
  /// Updates all entities, the youngest first.
  void UpdateAllEntity(float deltaTime);
  void Clear();

  /// Makes the entity of the record's id, or fills the one that is there anew. Null, with a logged error, for a kind
  /// that has no class.
  EntityBase* AddEntity(const PBProto::PBEntity& pbEntity, bool enableAI, bool actorInstanceSys, bool addHeadInfo);
  void ChangeEntityAtt(const PBProto::PBEntity& pbEntity);
  void RemoveEntity(int entityId);
  /// Removes those that are there now. What comes meanwhile, in answer to that, stays.
  void RemoveAllEntity() override;
  void ClearScenePointEntity();

  // Null when there is none.
  EntityBase* GetEntity(int entityId) const;
  template <class T>
  T* GetEntity(int entityId) const {
    return dynamic_cast<T*>(GetEntity(entityId));
  }
  bool ExistEntity(int entityId) const { return entityDict_.count(entityId) > 0; }
  CharacterEntity* GetEntityByHeroId(int heroId) const;
  EntityBase* GetEntityByArtifactId(int artifactId) const;
  EntityBase* GetEntityByCreatureType(ECreatureType type) const;
  CharacterEntity* GetEntityByTemplateId(int templateId, EFightGroup fightGroup) const;

  static bool IsHero(const EntityBase* entity);
  static bool IsBoss(const EntityBase* entity);
  static bool IsMonster(const EntityBase* entity);
  bool IsArtifact(int entityId) const;

  // In the order in which they came.
  std::vector<EntityBase*> entityList() const;
  std::vector<CharacterEntity*> characters() const;
  std::vector<CharacterEntity*> GetEntityList(EFightGroup group) const;
  /// Returns the living whose place lies in the sector; with `isAddRadius`, those whose edge does.
  std::vector<CharacterEntity*> GetEntityInSector(engine::Vector3 startPos, engine::Vector3 forward, float radius,
                                                  float angle, bool isAddRadius) const;
  bool IsHaveAnyEntity(EFightGroup fightGroup) const;
  /// Calls back with one after the other until the callback returns false.
  void Foreach(const std::function<bool(EntityBase*)>& callback) const;

  void ShowAllEntity(EntityShowState state);
  void ShowEntityById(int id, PBProto::EVisionState state, bool hideHeadInfo);
  /// Hides the youngest of the heroes.
  void HideAllEntityInCinema();
  void RevertAllEntityInCinema();
  void StopAllEntities();

  /// Views that wait for their turn to make their models.
  void AddActorInstanceToTickList(ActorInstance& actor);
  void RemoveActorInstanceFromTickList(ActorInstance& actor);

  void AddLivingPositions(std::vector<engine::Vector3>& positions) const override;
  std::vector<Hero> GetShownHeroes(EFightGroup group) const override;

 protected:
  void Init() override;
  void UnInit() override;

 private:
  struct Entry {
    int id;  // under which it came; scripts may write the entity's own
    std::unique_ptr<EntityBase> entity;
  };

  template <class Match>
  CharacterEntity* FindCharacter(Match&& match) const;
  EntityBase* YoungestHero() const;
  void CreateModels();

  std::vector<Entry> entities_;                      // in the order in which they came
  std::unordered_map<int, EntityBase*> entityDict_;  // the same by their ids
  std::size_t next_ = 0;                             // the update has still to reach those before it
  std::vector<engine::Ptr<ActorInstance>> actorInstanceList_;
};

}  // namespace Game::Logic::Entity
