#include "entity/entity_factory.h"

#include "entity/entity_kinds.h"
#include "entity/world_boss_entity.h"

namespace Game::Logic::Entity {
namespace {

template <class T>
std::unique_ptr<EntityBase> Make() {
  return std::make_unique<T>();
}

struct Kind {
  ECreatureType type;
  std::unique_ptr<EntityBase> (*make)();
};
using enum ECreatureType;
constexpr Kind kKinds[] = {
    {Hero, Make<HeroEntity>},
    {NPC, Make<NPCEntity>},
    {Monster, Make<MonsterEntity>},
    {Monster_Elite, Make<MonsterEntity>},
    {Boss, Make<MonsterEntity>},
    {BattleTeaching_Assisted, Make<MonsterEntity>},
    {BattleTeaching_Protect, Make<MonsterEntity>},
    {TestHero, Make<MonsterEntity>},
    {TowerDefense, Make<MonsterEntity>},
    {Point, Make<ScenePointEntity>},
    {Artifact, Make<ArtifactEntity>},
    {WorldBoss, Make<WorldBossEntity>},
    {GvgBoss, Make<GvgBossEntity>},
    {SummerBoss, Make<SummerBossEntity>},
    {GuildBoss, Make<GuildBossEntity>},
    {GiantSnake, Make<GuildBossEntity>},
    {SiteBoss, Make<GuildBossEntity>},
};

}  // namespace

std::unique_ptr<EntityBase> MakeEntity(ECreatureType type) {
  const Kind* const kind = std::ranges::find(kKinds, type, &Kind::type);
  return kind == std::end(kKinds) ? nullptr : kind->make();
}

}  // namespace Game::Logic::Entity
