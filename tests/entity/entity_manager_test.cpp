/*
 * Checks how the entity manager fills, renews, updates, searches and empties the map. Entities
 * mostly come in as server messages through Map's Add and Receive, and Live then runs the frames
 * in which models and delayed events appear. Ids shows who is left and in what order, while the
 * counters of RecordingActor show how many views exist and how many models were made. Removal
 * takes an entity off the list at once, but views are counted after a further Live.
 */
#include <malloc.h>

#include "entity/character_rage.h"
#include "entity/character_skills.h"
#include "entity/skill/skill_manager.h"
#include "net/proto/battle_messages.h"
#include "net/proto/enumerations.h"
#include "tests/entity/fixture.h"

namespace Game::Logic::Entity {
namespace {

using namespace PBProto;
using enum ECreatureType;

// Keeps events of the given kinds in order of arrival. The first parameter is read as an int
// entity id, so a kind without one does not fit here.
struct Events : engine::Object {
  explicit Events(std::initializer_list<int> ids) {
    for (const int id : ids) {
      Common::ClientEventManager::GetInstance().RegisterEvent(
          id, engine::Delegate<const Common::ClientEvent&>::While(this, [this](const Common::ClientEvent& event) {
            seen.emplace_back(event.eventId(), event.GetParameter<int>(0));
          }));
    }
  }
  // Empties the list as it hands it over, so the next check sees nothing old.
  std::vector<std::pair<int, int>> Take() { return std::exchange(seen, {}); }
  std::vector<std::pair<int, int>> seen;  // event and entity
};
using Seen = std::vector<std::pair<int, int>>;

std::vector<int> Ids() {
  std::vector<int> ids;
  for (const EntityBase* const each : EntityManager::GetInstance().entityList()) ids.push_back(each->entityId());
  return ids;
}

TEST_F(Map, NoMessageFillsItWithoutEnd) {
  AddEntity_S2C message;
  for (int id = 1; id <= 3000; ++id) message.entity.push_back(Record(id));
  Receive(ID_ADD_ENTITY, message);
  // The map stops at 2000, so a thousand records are dropped. The same message then comes again
  // with the map full, and entity 1 must still get its new hp.
  EXPECT_EQ(entities().entityList().size(), 2000u);
  message.entity.front().hp = 5;
  Receive(ID_ADD_ENTITY, message);
  EXPECT_EQ(Character(1).hp, 5) << "those who are there are still renewed";
}

TEST_F(Map, TheServersMessagesBringChangeAndRemoveEntities) {
  Events events{Common::GEAddHeadInfo, Common::GEAddHeadInfoImm, Common::GERemoveHeadInfo,
                Common::GENoticeEntityDataChange};
  Receive(ID_ADD_ENTITY, AddEntity_S2C{{}, {Record(7), Record(8, Monster, EFightGroup::DEFENDER), Record(9, Door)}});
  EXPECT_EQ(Ids(), (std::vector{7, 8}));
  EXPECT_TRUE(log.Has("entity 9 is of kind 11"));
  // Nobody is announced until frames run: the Imm event comes within 0.2 s, the other within the
  // second after it.
  EXPECT_EQ(events.Take(), Seen());
  Live(0.2f);
  EXPECT_EQ(events.Take(), (Seen{{Common::GEAddHeadInfoImm, 7}, {Common::GEAddHeadInfoImm, 8}}));
  Live(1);
  EXPECT_EQ(events.Take(), (Seen{{Common::GEAddHeadInfo, 7}, {Common::GEAddHeadInfo, 8}}));

  CharacterEntity& hero = Character(7);
  EXPECT_EQ(hero.name(), "Brannor");
  EXPECT_EQ(hero.position, (Vector3{7, 0, 0}));
  EXPECT_FLOAT_EQ(hero.height(), 2.1f);
  EXPECT_EQ(View(hero).templateId(), 101);

  PBEntity again = Record(7);
  again.hp = 5;
  // A known id renews the entity in place: same object, same place in the list and no second view.
  EXPECT_EQ(&Add(again), &hero);
  EXPECT_EQ(hero.hp, 5);
  EXPECT_EQ(Ids(), (std::vector{7, 8}));
  EXPECT_EQ(RecordingActor::alive, 2);

  again.level = 12;
  Receive(ID_SYNCHRONIZE_HERO, AddEntity_S2C{{}, {Record(99), again}});
  EXPECT_EQ(hero.level, 12);
  // 7 comes twice and 99 is unknown, yet one removal is reported. The two renewals before it gave
  // a single notice of changed data.
  Receive(ID_DELETE_ENTITY, DeleteEntity_S2C{{}, {7, 7, 99}});
  EXPECT_EQ(events.Take(), (Seen{{Common::GENoticeEntityDataChange, 7}, {Common::GERemoveHeadInfo, 7}}));
  EXPECT_FALSE(entities().ExistEntity(7));
  EXPECT_TRUE(hero.IsDead());  // what is removed lives on to the end of the frame
  EXPECT_EQ(hero.entityId(), -1);
}

TEST_F(Map, WhatIsNoNumberInARecordDoesNotReachTheMap) {
  PBEntity record = Record(1);
  const float nan = std::numeric_limits<float>::quiet_NaN();
  // Broken numbers give way to defaults one by one: x and z become 0 while y keeps its 2, the
  // scale becomes 1, and the angle leaves the hero looking along +x.
  record.position = PBPosition{{}, nan, 2, std::numeric_limits<float>::infinity()};
  record.angle = record.scale = record.run_speed = nan;
  const CharacterEntity& hero = Add(record);
  EXPECT_EQ(hero.position, (Vector3{0, 2, 0}));
  EXPECT_EQ(hero.scale(), 1);
  EXPECT_NEAR(hero.direction().x, 1, 1e-6f);
  EXPECT_TRUE(log.Has("speed is zero.1001"));

  MakeLand();
  record.scale = 1e9f;
  record.run_speed = 4;
  record.stage = std::numeric_limits<int>::max();
  CharacterEntity& giant = Add(record);
  EXPECT_EQ(giant.scale(), EntityBase::kLargest);
  EXPECT_TRUE(giant.RunTo({5, 0, 0}));
  Live(0.1f);
}

TEST_F(Map, TheYoungestIsUpdatedFirstWhoeverGoesMeanwhile) {
  std::vector<int> updated;
  // Traced: 5 removes nobody, 4 removes 1, itself and 5, 3 removes nobody, 2 removes 3. So 1 goes
  // before its turn and is not updated, and 2 is left.
  std::map<int, std::vector<int>> removes{{4, {1, 4, 5}}, {2, {3}}};
  auto& net = Common::Net::NetManager::GetInstance();
  net.enableLocalService = true;
  // The heroes send this request from their own update, so the handler changes the list while the
  // manager is going through it.
  net.RegisterClientMsgHandler<UseSkill_C2S>(ID_FIGHT_USESKILL, [&](int, const UseSkill_C2S* request) {
    updated.push_back(request->attacker_id);
    for (const int other : removes[request->attacker_id]) entities().RemoveEntity(other);
  });
  for (int id = 1; id <= 5; ++id) {
    CharacterEntity& hero = Add(Record(id));
    hero.skills().AddAll({100101});
    hero.skills().manager()->SetWaitCastPassiveSkill(100101, id);  // in its next update
  }
  Live(0.05f);
  EXPECT_EQ(updated, (std::vector{5, 4, 3, 2}));
  EXPECT_EQ(Ids(), std::vector{2});
}

TEST_F(Map, WhatComesWhileAllGoStays) {
  for (int id = 1; id <= 3; ++id) {
    Add(Record(id)).RemoveShow = [id](CharacterEntity*) { Add(Record(10 + id)); };
  }
  Character(2).RemoveShow = [](CharacterEntity*) { throw std::runtime_error("nobody stops it from going"); };
  entities().RemoveAllEntity();
  // The youngest goes first, so 13 comes before 11. There is no 12, because 2 had its callback
  // replaced by the throwing one, yet 2 itself is gone.
  EXPECT_EQ(Ids(), (std::vector{13, 11}));
  Receive(ID_ENTITY_UPDATE_RAGE, EntityRageChange_S2C{{}, 11, 40, 100});
  EXPECT_EQ(Character(11).rage().now(), 40);
  Live(0.05f);
  EXPECT_EQ(RecordingActor::alive, 2);
}

TEST_F(Map, WhatCannotBeBuiltIsNotThere) {
  PBEntity boss = Record(1, GvgBoss, EFightGroup::DEFENDER);  // the sample game has no sheet of them
  Receive(ID_ADD_ENTITY, AddEntity_S2C{{}, {boss, Record(2)}});
  // The boss that fails does not stop the rest of its message.
  EXPECT_EQ(Ids(), std::vector{2});
}

TEST_F(Map, ModelsAreMadeAFewInAFrameTheOldestRequestFirst) {
  for (int id = 1; id <= 5; ++id) Add(Record(id));
  EntityManager::LoadCountPerTick = 0;
  Live(0.1f);
  EXPECT_EQ(RecordingActor::made, 0);
  EntityManager::LoadCountPerTick = 2;
  Live(0.05f);
  EXPECT_TRUE(Character(2).IsPrepared());
  EXPECT_FALSE(Character(3).IsPrepared());
  EXPECT_EQ(View(Character(1)).played.back(), "stand");
  // 3 was next in line; with its request gone, the single model of the next frame goes to 4.
  entities().RemoveEntity(3);
  EntityManager::LoadCountPerTick = 1;
  Live(0.05f);
  EXPECT_TRUE(Character(4).IsPrepared());
  EXPECT_FALSE(Character(5).IsPrepared());
}

TEST_F(Map, EntitiesAreFoundByWhatTheyAreAndWhereTheyStand) {
  Add(Record(1));
  Add(Record(2));
  Add(Record(3, Monster, EFightGroup::DEFENDER));
  Add(Record(4, Point));
  EXPECT_EQ(entities().GetEntityByTemplateId(2001, EFightGroup::DEFENDER)->entityId(), 3);
  EXPECT_EQ(entities().GetEntityByCreatureType(Point)->entityId(), 4);
  EXPECT_TRUE(EntityManager::IsMonster(entities().GetEntity(3)));

  const auto within = [&](float radius, bool addRadius) {
    return entities().GetEntityInSector({}, engine::kRight, radius, 90, addRadius).size();
  };
  // Entities stand at x = id. 2 is beyond 1.8, but its body's radius, when added, brings it within
  // reach.
  EXPECT_EQ(within(1.8f, false), 1u);
  EXPECT_EQ(within(1.8f, true), 2u);
  EXPECT_EQ(within(10, false), 3u);  // places have no body

  entities().HideAllEntityInCinema();
  EXPECT_EQ(Character(2).scale(), 0);
  EXPECT_EQ(Character(1).scale(), 1);

  Character(3).SetCurrentStateId(ID::DEATH);
  // The dead one is still on the list, as the ids further down show, but it no longer counts as
  // present and is not found in the sector.
  EXPECT_FALSE(entities().IsHaveAnyEntity(EFightGroup::DEFENDER));
  EXPECT_TRUE(entities().IsHaveAnyEntity(EFightGroup::ATTACKER));
  EXPECT_EQ(within(10, false), 2u);

  entities().ClearScenePointEntity();
  EXPECT_EQ(Ids(), (std::vector{1, 2, 3}));
  entities().RemoveAllEntity();
  Live(0.05f);
  EXPECT_EQ(Ids(), std::vector<int>());
  EXPECT_EQ(RecordingActor::alive, 0);
}

TEST_F(Map, TenThousandThatCameAndWentLeaveNothing) {
  const auto round = [&] {
    for (int id = 1; id <= 1000; ++id) {
      CharacterEntity& character = Add(Record(id, id % 2 ? Hero : Monster));
      character.SetCurrentStateId(id % 3 ? ID::RUN : ID::DEATH);
      character.SetModes(1);
      character.characterStateManager().GetCurrentState()->MovePassively({1, 0, 1}, 0);
      // One in a hundred lives for a frame and can get a model; the others go while still waiting
      // for theirs.
      if (id % 100 == 0) Live(0.05f);
      entities().RemoveEntity(id);
    }
    Live(2);  // what was to be told later
    log.lines = {};
    return mallinfo2().uordblks;
  };
  round();
  // The first round is left out, so that what is allocated once does not count. Eight more rounds
  // may add less than 100000 bytes, about 12 for each of 8000 entities.
  const std::size_t before = round();
  std::size_t after = 0;
  for (int i = 0; i < 8; ++i) after = round();
  EXPECT_LT(after, before + 100000);
  EXPECT_EQ(RecordingActor::alive, 0);
  EXPECT_TRUE(entities().entityList().empty());
}

TEST_F(Map, ScriptsReachEntitiesAndHearOfTheirLife) {
  const std::vector<std::string>& played = View(Add(Record(5))).played;
  // A failed assert in the script is looked for in the log afterwards. The script also checks that
  // writing isVisible has no effect, and it removes the hero itself, which must call RemoveShow
  // before the next line runs.
  Run(R"(
    local manager = Game.Logic.Entity.EntityManager.instance
    hero = manager:GetEntity(5)
    assert(hero.name == 'Brannor' and hero.hp == 1000 and hero.position.x == 5)
    heard = {}
    hero.OnHPChangeEvent:Add(function(id, hp, max) heard[#heard + 1] = hp .. '/' .. max end)
    hero.RemoveShow = function(entity) heard[#heard + 1] = 'gone' end
    hero:UpdateHp(250, 0)
    hero:PlayAnimation(Game.Logic.AnimationParameter('hit', 0, 1, true), Game.Logic.AnimationParameter())
    hero:QueueAnimation(Game.Logic.QueueAnimationParameter('stand'))
    hero:SetCurrentStateId(16)
    hero.characterStateManager:GetCurrentState():PlayAnimation('win', false)
    hero:PushAction({target_id = 5})
    assert(hero.buffMgr and not hero.battleAgent and not hero.sheepState)
    assert(hero.actorInstance.nowAniParamter.name == nil)
    hero.isVisible = false
    assert(hero.isVisible)
    assert(#manager:GetEntityList(1) == 1 and manager:GetEntity(6) == nil)
    manager:RemoveEntity(5)
    assert(#heard == 2 and heard[1] == '250.0/1000.0' and heard[2] == 'gone', table.concat(heard, ' '))
  )");
  EXPECT_FALSE(log.Has("assert"));
  EXPECT_EQ(played, (std::vector<std::string>{"hit", "then stand", "win"}));
  EXPECT_TRUE(entities().entityList().empty());
}

}  // namespace
}  // namespace Game::Logic::Entity
