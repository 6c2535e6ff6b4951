/*
 * Answers questions about the entities on the map without changing who is there. Lookups by entity
 * id go through the dictionary; those by other properties walk entities_ in order of arrival, so
 * the oldest match wins, except in YoungestHero, which walks backwards. The manager keeps
 * ownership of what is returned. The lists are copies, so they keep their length when an entity is
 * removed later, but their pointers must not be kept beyond the frame.
 */
#include "common/math_utils.h"
#include "entity/character_entity.h"
#include "entity/entity_kinds.h"
#include "entity/entity_manager.h"

// Who stands on the map.
namespace Game::Logic::Entity {

using enum ECreatureType;

EntityBase* EntityManager::GetEntity(int entityId) const {
  const auto found = entityDict_.find(entityId);
  return found == entityDict_.end() ? nullptr : found->second;
}

// Passes over entities that are no characters and stops at the first match. As a template defined
// in this source file, it can serve the queries here but not callers elsewhere.
template <class Match>
CharacterEntity* EntityManager::FindCharacter(Match&& match) const {
  for (const auto& [id, entity] : entities_) {
    auto* const character = dynamic_cast<CharacterEntity*>(entity.get());
    if (character && match(*character)) return character;
  }
  return nullptr;
}
CharacterEntity* EntityManager::GetEntityByHeroId(int heroId) const {
  return FindCharacter([=](const CharacterEntity& each) { return each.heroId() == heroId; });
}
CharacterEntity* EntityManager::GetEntityByTemplateId(int templateId, EFightGroup fightGroup) const {
  return FindCharacter(
      [=](const CharacterEntity& each) { return each.templateId() == templateId && each.fightGroup == fightGroup; });
}
// The artifact id is an entity id. An entity of another class under that id fails the cast and
// gives null.
EntityBase* EntityManager::GetEntityByArtifactId(int artifactId) const {
  return GetEntity<ArtifactEntity>(artifactId);
}
EntityBase* EntityManager::GetEntityByCreatureType(ECreatureType type) const {
  // Compares the type of each entry through the projection, so entities that are no characters can
  // be found too.
  const auto found = std::ranges::find(entities_, type, [](const Entry& each) { return each.entity->creatureType(); });
  return found == entities_.end() ? nullptr : found->entity.get();
}
EntityBase* EntityManager::YoungestHero() const {
  // Tests the index before lowering it, as an unsigned one can't go below 0: three entries give 2,
  // 1, 0, and an empty list gives no pass.
  for (std::size_t i = entities_.size(); i-- > 0;) {
    if (IsHero(entities_[i].entity.get())) return entities_[i].entity.get();
  }
  return nullptr;
}

// Null is no hero, so the result of a lookup can be handed in unchecked. The two tests below keep
// the same rule.
bool EntityManager::IsHero(const EntityBase* entity) {
  return entity && entity->creatureType() == ECreatureType::Hero;
}
bool EntityManager::IsBoss(const EntityBase* entity) {
  return entity && entity->creatureType() == Boss;
}
bool EntityManager::IsMonster(const EntityBase* entity) {
  // A boss counts as a monster too, so test IsBoss first where the two must be told apart.
  constexpr ECreatureType kMonsters[] = {Monster, Monster_Elite, Boss, BattleTeaching_Assisted, BattleTeaching_Protect};
  return entity && std::ranges::find(kMonsters, entity->creatureType()) != std::end(kMonsters);
}
// Goes by the creature type, whereas GetEntityByArtifactId goes by the class.
bool EntityManager::IsArtifact(int entityId) const {
  const auto* const character = GetEntity<CharacterEntity>(entityId);
  return character && character->creatureType() == Artifact;
}

std::vector<EntityBase*> EntityManager::entityList() const {
  std::vector<EntityBase*> list;
  for (const auto& [id, entity] : entities_) list.push_back(entity.get());
  return list;
}
std::vector<CharacterEntity*> EntityManager::characters() const {
  std::vector<CharacterEntity*> list;
  for (const auto& [id, entity] : entities_) {
    if (auto* const character = dynamic_cast<CharacterEntity*>(entity.get())) list.push_back(character);
  }
  return list;
}
// The dead stay in the list, unlike in GetEntityInSector.
std::vector<CharacterEntity*> EntityManager::GetEntityList(EFightGroup group) const {
  std::vector<CharacterEntity*> list = characters();
  std::erase_if(list, [=](const CharacterEntity* each) { return each->fightGroup != group; });
  return list;
}
std::vector<CharacterEntity*> EntityManager::GetEntityInSector(engine::Vector3 startPos, engine::Vector3 forward,
                                                               float radius, float angle, bool isAddRadius) const {
  std::vector<CharacterEntity*> list = characters();
  std::erase_if(list, [&](const CharacterEntity* each) {
    // Widens the distance and leaves the angle as it is: with a radius of 5, a character of radius
    // 0.5 is reached up to 5.5 away.
    const float reach = radius + (isAddRadius ? each->radius() : 0);
    return each->IsDead() || each->creatureType() == Point ||
           !Common::MathUtils::IsInSector(startPos, forward, reach, angle, each->position);
  });
  return list;
}
bool EntityManager::IsHaveAnyEntity(EFightGroup fightGroup) const {
  return FindCharacter([=](const CharacterEntity& each) {
    // Asks for the state and not for IsDead, so a character counts until its state machine is in
    // DEATH.
    return each.fightGroup == fightGroup && each.currentStateId() != FSM::CharacterStateID::DEATH;
  });
}
void EntityManager::Foreach(const std::function<bool(EntityBase*)>& callback) const {
  if (!callback) return;
  // Entities that come during the walk are not in this copy and get no call.
  std::vector<engine::Ptr<EntityBase>> all;  // the callback may remove some
  for (const auto& [id, entity] : entities_) all.emplace_back(entity.get());
  for (const auto& entity : all) {
    // Checked right before its turn, since an earlier callback may have removed it. One that is
    // gone or has the id -1 is skipped without ending the walk.
    if (entity && entity->entityId() != -1 && !callback(entity.get())) return;
  }
}

void EntityManager::AddLivingPositions(std::vector<engine::Vector3>& positions) const {
  for (const auto& [id, entity] : entities_) {
    // Appends to what the caller has already gathered, and takes entities that are no characters
    // as well.
    if (!entity->IsDead() && entity->IsShowInScene()) positions.push_back(entity->position);
  }
}
// Chooses by group and visibility alone: the creature type is not asked, and a dead character that
// still shows is included.
std::vector<EntityManager::Hero> EntityManager::GetShownHeroes(EFightGroup group) const {
  std::vector<IEntityManager::Hero> heroes;
  for (const CharacterEntity* const each : GetEntityList(group)) {
    if (each->IsShowInScene()) heroes.push_back({each->heroId(), each->modelId(), each->templateId()});
  }
  return heroes;
}

}  // namespace Game::Logic::Entity
