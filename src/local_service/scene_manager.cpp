/*
 * Owns the present fight and fills it with fighters and bullets. The various ways to create a
 * fighter all build a PBEntity and end in the first CreateCharacter, which hands the character to
 * the fight's entities and lists it there. Formations place a group slot by slot and then link
 * assistants and give halo buffs, which needs the entity ids written back by CreateMember. Entity
 * ids come from one rising counter, nextEntityId_. The last part serves the crowd runner, where
 * passing an organ adds a hero or changes those present.
 */
#include "local_service/scene_manager.h"

#include <algorithm>
#include <map>

#include "common/formation_place.h"
#include "engine/scene/graveyard.h"
#include "local_service/character_factory.h"
#include "local_service/fighters/character.h"
#include "net/proto/scene_messages.h"
#include "script/config/crowd_runner_sheets.h"
#include "script/config/formation_sheets.h"
#include "script/config/hero_growth_sheets.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/monster_sheets.h"
#include "script/config/scene_sheets.h"

namespace Game::LocalService {

using namespace Config;
using Common::ECreatureType;

// --- The fight --------------------------------------------------------------------------------------------------

void CSceneManager::OnChangeScene(int sceneId) {
  const FightWork work;
  // The new fight takes its place before the old one ends, so whatever asks for the present fight
  // while the old one is shutting down gets the new one.
  auto left = std::exchange(fight_, std::make_unique<CSceneInstance>(sceneId));
  engine::Graveyard::Bury(std::move(left))->End();  // callers may still be inside it
}

// Keeps a fight of the same scene that has no entities yet, so that preparing a scene twice does
// not end and replace it needlessly.
void CSceneManager::Prepare(int sceneId) {
  if (fight_->sceneId() != sceneId || fight_->entities.count() > 0) OnChangeScene(sceneId);
}

// What others call by these names belongs to the present fight.
CEntityManager& CEntityManager::GetInstance() {
  // Ask anew rather than keep the reference: after OnChangeScene it would still lead into the
  // fight that was left. The same holds for the three below.
  return CSceneManager::GetInstance().fight().entities;
}
CBulletManager& CBulletManager::GetInstance() {
  return CSceneManager::GetInstance().fight().bullets;
}
CFightActionManager& CFightActionManager::GetInstance() {
  return CSceneManager::GetInstance().fight().actions;
}
CFightRecordManager& CFightRecordManager::GetInstance() {
  return CSceneManager::GetInstance().fight().records;
}

// --- One fighter ------------------------------------------------------------------------------------------------

CCharacter* CSceneManager::CreateCharacter(const PBProto::PBEntity& entity, bool isAutoReborn) {
  const auto type = static_cast<ECreatureType>(entity.entity_type);
  Pooled<CCharacter> character = CharacterFactory::Create(type);
  // Set before Init, so that the character already knows its fight while it is being set up.
  character->fight = fight_.get();
  character->Init(entity, isAutoReborn);
  // The entities take over ownership, and the local pointer is empty after this. Go on with the
  // returned pointer, which may be null.
  CCharacter* const added = fight_->entities.AddEntity(std::move(character));
  // A Point is found among the entities but is not listed as a fighter, so it is neither started
  // nor counted for the result.
  if (added && type != ECreatureType::Point) fight_->AddEntity(added->id);
  return added;
}

CCharacter* CSceneManager::CreateCharacter(int templateId, int level, int stage, Vector3 position, float angle,
                                           EFightGroup fightGroup, bool autoBorn) {
  HeroData hero;
  hero.templateId = templateId;
  hero.level = level;
  hero.stage = stage;
  PBProto::PBEntity entity = GetCreateCreature(hero, fightGroup, position, angle, false);
  // Overrides the type that GetCreateCreature took from ConfHero: what is made here is a Hero,
  // whatever its row says.
  entity.entity_type = static_cast<int>(ECreatureType::Hero);
  return CreateCharacter(entity, autoBorn);
}

PBProto::PBEntity CSceneManager::GetCreateCreature(const HeroData& heroData, EFightGroup fightGroup, Vector3 position,
                                                   float angle, bool isLeader) {
  PBProto::PBEntity entity;
  entity.template_id = heroData.templateId;
  entity.level = heroData.level;
  entity.stage = heroData.stage;
  entity.hero_id = heroData.id;
  entity.capability = heroData.capability;
  // Heroes, monsters and bullets draw from the same counter, so their ids do not collide. The rise
  // matters as well: CSceneInstance relies on its list of ids being sorted.
  entity.entity_id = nextEntityId_++;
  entity.angle = angle;
  entity.position = PBProto::PBPosition{{}, position.x, position.y, position.z};
  entity.fight_group = static_cast<int>(fightGroup);
  entity.is_leader = isLeader;
  entity.slot_id = heroData.pos;
  entity.assist_id = heroData.assistId;
  entity.signature_level = heroData.signature_level;
  entity.outfit_id = heroData.outfit_id;
  // Without a row the type keeps its default; callers that need a certain type set it afterwards.
  if (const auto row = script::FindRow<ConfHero>(heroData.templateId, false))
    entity.entity_type = row->character_type();
  return entity;
}

CCharacter* CSceneManager::CreateCreature(const HeroData& heroData, EFightGroup fightGroup, Vector3 position,
                                          float angle, bool isLeader, bool isAutoReborn) {
  return CreateCharacter(GetCreateCreature(heroData, fightGroup, position, angle, isLeader), isAutoReborn);
}

CCharacter* CSceneManager::CreateMonster(const PBProto::Monster& monster) {
  PBProto::PBEntity entity;
  entity.template_id = monster.template_id;
  entity.level = monster.level;
  entity.stage = monster.stage;
  entity.entity_id = nextEntityId_++;
  entity.angle = monster.angle;
  entity.position = monster.pos;
  entity.fight_group = monster.fight_group;
  entity.is_leader = monster.is_leader;
  entity.enhance_id = monster.enhance_id;
  entity.slot_id = monster.formation_id;
  // In a count master fight the monster's template_id is a row of ConfHeroAttribute. That number
  // moves to hero_id, and the row supplies the real template: if row 12 has hero_id 7, the entity
  // gets hero_id 12 and template_id 7. A missing row gives template 0.
  if (fight_->IsCountMaster()) {
    entity.hero_id = monster.template_id;
    const auto row = script::FindRow<ConfHeroAttribute>(monster.template_id);
    entity.template_id = row ? row->hero_id() : 0;
  }
  // The type comes from the enhancement and not from ConfHero as with heroes; without a row the
  // default stays.
  if (const auto row = script::FindRow<ConfMonsterEnhance>(monster.enhance_id, false)) {
    entity.entity_type = row->monster_type();
  }
  return CreateCharacter(entity, monster.auto_reborn);
}

// Makes a place that can be handled like a character. It has a stage and a level but names no
// hero, and its type keeps it out of the list of fighters.
CCharacter* CSceneManager::CreateScenePointCharacter(EFightGroup fightGroup, Vector3 position, float angle, int stage,
                                                     int level) {
  HeroData place;
  place.stage = stage;
  place.level = level;
  PBProto::PBEntity entity = GetCreateCreature(place, fightGroup, position, angle, false);
  entity.entity_type = static_cast<int>(ECreatureType::Point);
  return CreateCharacter(entity, false);
}

CBullet& CSceneManager::CreateBullet(CCharacter& attacker, int targetId, const CSkillAction& action) {
  Pooled<CBullet> bullet = Take<CBullet>();
  // Taken before the move below, which empties the pointer; the object itself stays where it is.
  CBullet& created = *bullet;
  created.Init(nextEntityId_++, attacker, targetId, action);
  // Goes to the attacker's own fight, which need not be the present one if the scene has just
  // changed.
  attacker.fight->bullets.AddBullet(std::move(bullet));
  return created;
}

// --- Formations -------------------------------------------------------------------------------------------------

/// Where a formation stands and how it is turned.
struct CSceneManager::Formation {
  Vector3 base;
  float rotation;  // degrees, of the slots
  float facing;    // degrees, of each member
  // Gives the x and z of a slot number. It points to one of the Slot functions below and so
  // decides which sheet the formation uses.
  std::vector<float> (*slot)(int pos);
  EFightGroup group;
  bool isAutoReborn;
};

namespace {

/// The x and z of a slot, from the sheet of such slots.
template <class Sheet>
std::vector<float> Slot(int pos) {
  // An unknown slot gives an empty list, so FormationPlace has to cope with one.
  const auto row = script::FindRow<Sheet>(pos);
  return row ? row->position() : std::vector<float>();
}

}  // namespace

void CSceneManager::CreateMember(HeroData& hero, const Formation& formation, bool isLeader) {
  const Vector3 place = Common::FormationPlace(formation.base, formation.slot(hero.pos), formation.rotation);
  const CCharacter* const created =
      CreateCreature(hero, formation.group, place, formation.facing, isLeader, formation.isAutoReborn);
  // The later steps find the fighter through this id; 0 marks a member that could not be created.
  hero.entityId = created ? created->id : 0;
}

// Works on its own copy of the list, since CreateMember writes the entity ids into it. Everybody
// is created before the other two steps, because a hero may assist one further down the list and
// halos depend on the races of the whole group. The first hero becomes the leader.
void CSceneManager::CreateFormation(std::vector<HeroData> heroes, const Formation& formation) {
  for (std::size_t i = 0; i < heroes.size(); ++i) CreateMember(heroes[i], formation, i == 0);
  SetCharacterAssistTarget(heroes);
  SetHeroHaloBuff(heroes);
}

void CSceneManager::CreateSelfHeroes(std::vector<HeroData> heroes, bool isAutoReborn) {
  const auto scene = Scene();
  if (!scene) return;
  // Facing 0 here and 180 in CreateMonsters turn the two sides opposite ways, whatever the
  // rotation of their slots.
  CreateFormation(std::move(heroes), {Common::PointOf(scene->hero_position()), scene->hero_rotation(), 0,
                                      Slot<ConfBattlePosition>, EFightGroup::ATTACKER, isAutoReborn});
}
void CSceneManager::CreateMonsters(std::vector<HeroData> heroes) {
  const auto scene = Scene();
  if (!scene) return;
  CreateFormation(std::move(heroes), {Common::PointOf(scene->monster_position()), scene->monster_rotation(), 180,
                                      Slot<ConfBattlePosition>, EFightGroup::DEFENDER, false});
}
void CSceneManager::CreateGuajiHeros(std::vector<HeroData> heroes, bool isAutoReborn) {
  const auto scene = Scene();
  if (!scene) return;
  // Differs from CreateSelfHeroes in two points: the members face the way the formation is turned,
  // and the slots come from ConfFormationPosition.
  CreateFormation(std::move(heroes),
                  {Common::PointOf(scene->hero_position()), scene->hero_rotation(), scene->hero_rotation(),
                   Slot<ConfFormationPosition>, EFightGroup::ATTACKER, isAutoReborn});
}

script::Row<ConfScene> CSceneManager::Scene() const {
  // Looked up by the present fight, so the result changes with OnChangeScene. It is null when the
  // scene has no row, and the callers then create nothing.
  return script::FindRow<ConfScene>(fight_->sceneId());
}

void CSceneManager::CreateEnemiesByGroupId(int groupId) {
  const auto group = script::FindRow<ConfMonsterGroup>(groupId);
  if (!group) return;
  std::vector<HeroData> heroes;
  for (const auto& monster : group->monster_list()) {
    if (!monster) continue;
    HeroData& hero = heroes.emplace_back();
    hero.templateId = monster->hero_id();
    hero.pos = monster->formation_id();
    // The level follows a chain of sheets: the hero's star, that star's stage, that stage's level
    // cap. If star() is 5, row 5 of ConfStar names stage 3 and row 3 of ConfStage has lv_cap 100,
    // the monster gets level 100. Where a link is missing, the level is 0.
    const auto row = script::FindRow<ConfHero>(hero.templateId);
    const auto star = row ? script::FindRow<ConfStar>(row->star()) : nullptr;
    const auto stage = star ? script::FindRow<ConfStage>(star->stage()) : nullptr;
    hero.level = stage ? stage->lv_cap() : 0;
  }
  CreateMonsters(std::move(heroes));
}

// Translates between two kinds of id: assistId names another hero's id, while the fighter needs an
// entity id. If hero 20 was created as entity 105, a hero with assistId 20 gets 105. Only heroes
// of the same list are searched.
void CSceneManager::SetCharacterAssistTarget(const std::vector<HeroData>& heroes) {
  for (const HeroData& hero : heroes) {
    CCharacter* const fighter = fight_->entities.GetEntity(hero.entityId);
    if (hero.assistId == 0 || !fighter) continue;
    const auto assisted =
        std::find_if(heroes.begin(), heroes.end(), [&](const HeroData& other) { return other.id == hero.assistId; });
    if (assisted != heroes.end()) fighter->SetAssistTarget(assisted->entityId);
  }
}

// --- Halos ------------------------------------------------------------------------------------------------------

void CSceneManager::SetHeroHaloBuff(const std::vector<HeroData>& heroes) {
  // Worked out once for the whole group, then given to each member that was created, whatever its
  // own race.
  const std::vector<int> buffs = GetHaloBuffs(heroes);
  for (const HeroData& hero : heroes) {
    CCharacter* const fighter = fight_->entities.GetEntity(hero.entityId);
    if (!fighter) continue;
    fighter->halos = buffs;
    for (const int buffId : buffs) fighter->buffMgr.AddBuff(*fighter, buffId, true);
  }
}

// Returns the buffs of the halos whose demands the group meets. Races are counted from the created
// fighters, so a hero without an entity adds nothing.
std::vector<int> CSceneManager::GetHaloBuffs(const std::vector<HeroData>& heroes) {
  std::map<int, int> counts;  // fighters by race
  for (const HeroData& hero : heroes) {
    const CCharacter* const fighter = fight_->entities.GetEntity(hero.entityId);
    if (fighter) ++counts[static_cast<int>(fighter->raceType)];
  }
  // The ids of the sheet are loaded once and kept for later calls. A failed load is not kept, so
  // the next call tries again.
  if (!cacheConfHaloIntKeys) {
    const auto sheet = script::LuaDataManager::GetInstance().LoadLuaData("GameConfig/Data/ConfHalo");
    if (!sheet) return {};
    cacheConfHaloIntKeys = sheet->GetIntKeys();
  }
  std::vector<int> buffs;
  for (const int id : *cacheConfHaloIntKeys) {
    const auto halo = script::FindRow<ConfHalo>(id, false);
    if (!halo) continue;
    const auto& races = halo->race_list();
    // Each race in the list has to be present often enough. A halo that wants 3 of race 1 and 2 of
    // race 2 applies to counts of 3 and 2, but not to 4 and 1. An empty entry makes the halo fail,
    // while an empty list applies to any group.
    const bool applies = std::all_of(races.begin(), races.end(), [&](const auto& race) {
      const auto present = race ? counts.find(race->race_id()) : counts.end();
      return present != counts.end() && present->second >= race->num();
    });
    // Several halos can apply at once: their buffs are strung together in the order of the keys,
    // and one named by two halos is in the list twice.
    if (applies) buffs.insert(buffs.end(), halo->buff_id().begin(), halo->buff_id().end());
  }
  return buffs;
}

// --- The crowd runner -------------------------------------------------------------------------------------------

void CSceneManager::AddEntity(int configId, float x, float y, float z) {
  constexpr std::size_t kMostHeroes = 5;
  // Checked before anything is created, so a recruit who comes when five attackers are present is
  // dropped without a trace.
  if (fight_->entities.GetAllEntityByGroup(EFightGroup::ATTACKER).size() >= kMostHeroes) return;
  const auto row = script::FindRow<ConfHeroAttribute>(configId);
  const auto scene = Scene();
  if (!row || !scene) return;
  // A list of one, because CreateMember writes the entity id into it and SetHeroHaloBuff reads it
  // from there. The halos are therefore worked out from the newcomer alone.
  std::vector<HeroData> heroes(1);
  HeroData& hero = heroes.front();
  hero.id = configId;
  hero.templateId = row->hero_id();
  hero.stage = row->stage();
  hero.level = row->level();
  hero.pos = row->station_id();
  CreateMember(hero,
               {{x, y, z},
                scene->hero_rotation(),
                scene->hero_rotation(),
                Slot<ConfFormationPosition>,
                EFightGroup::ATTACKER,
                false},
               true);
  SetHeroHaloBuff(heroes);
}

// Picks what happens by the monster_type of the organ. An unknown organ does nothing, but an
// unknown type counts as a trap and hurts, so a new harmless type needs a case of its own.
void CSceneManager::DealNoticePassThroughDoor(int configId, Vector3 position, int entityId) {
  enum { RESYNC = 4, DOOR = 6, RECRUIT = 7 };
  const auto organ = script::FindRow<ConfOrgan>(configId);
  if (!organ) return;
  CEntityManager& entities = fight_->entities;
  switch (organ->monster_type()) {
    case RESYNC:
      return entities.SycHp();
    case DOOR:
      return entities.DealPassDoor(organ->count1(), organ->num1());
    case RECRUIT:
      // An addhero_id of 0 recruits nobody. AddEntity may still refuse the hero when the group is
      // full.
      if (organ->addhero_id() != 0) AddEntity(organ->addhero_id(), position.x, position.y, position.z);
      return;
    default:
      return entities.DealPassTrap(0, organ->trap_hurt(), entityId);
  }
}

}  // namespace Game::LocalService
