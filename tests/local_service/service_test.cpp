/*
 * Plays battles against the local fight service as a client would: the tests send it messages, let
 * time pass and check what it sends back together with the entities it holds. The fixture's battle
 * object counts and keeps the messages heard, while entities and their attributes are read
 * straight from the entity manager. A scene is asked for, changed to and reported as loaded before
 * monsters or the fight state are sent. Some tests instead call the scene manager, the action
 * manager, the event system or the door arithmetic directly.
 */
#include "common/time/game_coroutine.h"
#include "local_service/fight_action_manager.h"
#include "local_service/fight_record_manager.h"
#include "local_service/fight_skeleton.h"
#include "local_service/game_event_sys.h"
#include "net/proto/common_messages.h"
#include "net/proto/idle_messages.h"
#include "net/proto/trial_messages.h"
#include "tests/local_service/fixture.h"

namespace Game::LocalService {
namespace {

using namespace PBProto;
using Common::EFightGroup;
using Common::ESceneType;

CEntityManager& entities() {
  return CEntityManager::GetInstance();
}
// Adds up booleans, so entities that exist but still wait for the fight are left out. That tells a
// staggered start from a full one.
int Fighting() {
  int count = 0;
  for (const CCharacter* const fighter : entities().GetAllEntity()) count += fighter->IsInFightMode();
  return count;
}

/// The idle battle on the old road, as the client enters it.
void EnterIdleBattle(const Battle& battle) {
  const auto heroes = Battle::Team({1001, 1002}, 10);
  // The answer must name scene 1, because the two messages after it use that number themselves
  // instead of reading it from the answer.
  Battle::Send(ID_GUAJI_START_FIGHT_C2CS, GuajiStartFight_C2S{{}, 1005, heroes});
  EXPECT_EQ(battle.last<ChangeScene_S2C>(ID_CHANGE_SCENE).scene_id, 1);
  Battle::Send(ID_CHANGE_SCENE, ChangeScene_C2S{{}, 1, heroes, {}});
  Battle::Send(ID_SCENE_LOAD_FINISHED, SceneLoadFinish_C2S{{}, 1});
}
// The monsters are alike and share one spot, so only their number matters to the tests.
SceneLoadMonsters_C2S Monsters(int count) {
  SceneLoadMonsters_C2S request;
  for (int i = 0; i < count; ++i) {
    Monster& monster = request.monsters.emplace_back();
    monster.template_id = 2001;
    monster.level = monster.stage = 1;
    monster.enhance_id = 1;
    monster.fight_group = static_cast<int>(EFightGroup::DEFENDER);
    monster.pos = PBPosition{{}, 2, 0, 0};
  }
  return request;
}

TEST_F(LocalFight, AnIdleBattleGoesOnUntilItIsPaused) {
  Start();
  EnterIdleBattle(*battle);
  Battle::Send(ID_SCENE_LOAD_MONSTERS, Monsters(2));
  EXPECT_EQ(battle->count(ID_SCENE_LOAD_FINISHED), 1);
  EXPECT_EQ(entities().GetAllEntity().size(), 4u);
  // Two heroes and two monsters exist by now, but the client hears of them only after the battle
  // state is switched on below.
  EXPECT_EQ(battle->count(ID_ADD_ENTITY), 0);
  Battle::Send(ID_GUAJIBATTLESTATE, BoolMsg{{}, true});
  Play(0.05f);
  EXPECT_EQ(battle->count(ID_ADD_ENTITY), 4);
  EXPECT_EQ(battle->count(ID_FIGHT_SKILL_LIST), 4);
  EXPECT_EQ(battle->count(ID_LOCAL_FIGHT_START), 1);
  Play(60);
  EXPECT_EQ(battle->count(ID_DELETE_ENTITY), 2);  // the monsters are beaten
  EXPECT_EQ(entities().GetAllEntity().size(), 2u);
  Battle::Send(ID_GUAJIBATTLESTATE, BoolMsg{{}, false});
  EXPECT_EQ(battle->count(ID_FIGHT_PAUSE), 1);
  EXPECT_EQ(Fighting(), 0);
  // A paused battle must be silent: five more seconds may not add a single message.
  const std::size_t heard = battle->heard.size();
  Play(5);
  EXPECT_EQ(battle->heard.size(), heard);
  // An empty team clears the scene. The count goes on from before, so 4 is the 2 beaten monsters
  // and the 2 heroes.
  Battle::Send(ID_GUAJI_START_FIGHT_C2CS, GuajiStartFight_C2S{{}, 1005, {}});
  EXPECT_EQ(battle->count(ID_DELETE_ENTITY), 4);
  EXPECT_EQ(entities().count(), 0u);
}

// Halo 50 gives buff 90, which adds 500 to attribute 31. Attack has to be the same in each of
// three fights and after a rebirth, and 500 lower after each pause. A halo applied twice or left
// behind would show as a difference of 500.
TEST_F(LocalFight, AFormationsHaloHoldsInEveryFight) {
  Row("ConfHalo", 50, "race_list = {}, buff_id = {90}");
  Row("ConfBuff", 90, "effect_type = 1, keep_time = 0, react_pro = 1, attlist = {{att = 31, num = 500}}");
  CSceneManager::cacheConfHaloIntKeys = {50};
  Start();
  battle->thinks = false;
  EnterIdleBattle(*battle);
  Play(0.05f);
  const auto attack = [] {
    return entities().GetAllEntity().front()->formulaAttr.All(EPropertyType::PROPERTY_ATTACK_FIXED);
  };
  const float strong = attack();
  for (int fight = 0; fight < 3; ++fight) {
    Battle::Send(ID_LOCAL_FIGHT_START, EmptyMsg());
    Play(0.1f);
    EXPECT_EQ(attack(), strong) << "fight " << fight;
    CCharacter& hero = *entities().GetAllEntity().front();
    // Far more damage than the hero has hit points. The reference is used again four seconds
    // later, since the hero is reborn as the same object.
    hero.ReduceHp(1e9f);
    Play(4);
    ASSERT_FALSE(hero.IsDeath());
    EXPECT_EQ(attack(), strong) << "reborn in fight " << fight;
    Battle::Send(ID_FIGHT_PAUSE, EmptyMsg());
    Play(0.1f);
    EXPECT_EQ(attack(), strong - 500);
  }
  // The list of keys is static and would otherwise still hold 50 for tests that run after this
  // one.
  CSceneManager::cacheConfHaloIntKeys.reset();
}

TEST_F(LocalFight, FormationsStandAndFaceAsTheSceneSays) {
  Row("ConfScene", 50, "scene_type = 3, hero_position = {10, 1, 20}, hero_rotation = 90, monster_position = {0, 0, 0}");
  Row("ConfScene", 51, "scene_type = 2, hero_position = {10, 1, 20}, hero_rotation = 90");
  // Both tables get the same offset under key 9, the place given to the hero below, so the result
  // does not depend on which of them a scene type reads.
  Row("ConfBattlePosition", 9, "position = {1, 0}");
  Row("ConfFormationPosition", 9, "position = {1, 0}");
  Start();
  auto team = Battle::Team({1001}, 1);
  team[0].pos = 9;
  const auto only = [](EFightGroup group) -> const CCharacter& { return *entities().GetAllEntityByGroup(group).at(0); };
  Battle::Send(ID_CHANGE_SCENE, ChangeScene_C2S{{}, 50, team, team});
  // The offset of 1 ends up on the z axis, 20 + 1 = 21, while x stays 10. The heroes face 0 in
  // this scene despite hero_rotation = 90; scene 51, of another type, has them face 90.
  EXPECT_NEAR(only(EFightGroup::ATTACKER).position.x, 10, 1e-5);
  EXPECT_NEAR(only(EFightGroup::ATTACKER).position.z, 21, 1e-5);
  EXPECT_EQ(only(EFightGroup::ATTACKER).angle, 0);
  EXPECT_EQ(only(EFightGroup::DEFENDER).angle, 180);
  // Copied now, because the hero itself may be gone once the scene changes.
  const int first = only(EFightGroup::ATTACKER).id;
  CSceneManager::GetInstance().OnChangeScene(51);
  Battle::Send(ID_CHANGE_SCENE, ChangeScene_C2S{{}, 51, team, {}});
  EXPECT_EQ(only(EFightGroup::ATTACKER).angle, 90);
  EXPECT_GT(only(EFightGroup::ATTACKER).id, first);  // ids are never used twice
}

TEST_F(LocalFight, WeakDevicesSpreadTheirWork) {
  QualityLevels::mHardWareLevel = QualityLevelType::Low;
  Start();
  const auto frames = [&](float seconds) {
    // Stops half a step early so that rounding in the float sum cannot add a step: for 0.15 s the
    // limit is 0.125, which gives steps at 0, 0.05 and 0.10.
    for (float time = 0; time < seconds - 0.025f; time += 0.05f) {
      Frames(1);
      ServiceFramework::GetInstance().OnUpdate(0.05f);
    }
  };
  EnterIdleBattle(*battle);
  Battle::Send(ID_SCENE_INOTO_GUAJI, EmptyMsg());
  Battle::Send(ID_SCENE_LOAD_MONSTERS, Monsters(4));
  frames(0.15f);
  EXPECT_EQ(entities().count(), 2u);
  frames(0.1f);
  EXPECT_EQ(entities().count(), 3u);  // after 0.2 s, and then every 0.8 s
  frames(0.9f);
  EXPECT_EQ(entities().count(), 4u);
  // Brings the monsters still waiting at once: 2 heroes and 4 monsters make 6.
  Battle::Send(ID_SCENE_BATTLEREAYSTAGE, EmptyMsg());
  EXPECT_EQ(entities().count(), 6u);

  Battle::Send(ID_LOCAL_FIGHT_START, EmptyMsg());
  frames(0.15f);
  // Three steps after the start some fighters have begun, but not yet all six.
  EXPECT_GT(Fighting(), 0);
  EXPECT_LT(Fighting(), 6);
  Battle::Send(ID_FIGHT_PAUSE, EmptyMsg());
  frames(1);
  EXPECT_EQ(Fighting(), 0);  // those who had not begun do not do so now
  Battle::Send(ID_SCENE_LOAD_MONSTERS, Monsters(4));
  EnterIdleBattle(*battle);
  // Four monsters would need 0.2 + 3 * 0.8 = 2.6 s, so five seconds are enough to show them if the
  // new scene had not dropped them.
  frames(5);
  Battle::Send(ID_SCENE_BATTLEREAYSTAGE, EmptyMsg());
  EXPECT_EQ(entities().count(), 2u);  // nor do monsters of the scene before appear
}

// Five fighters enter, one dies after two frames, and the other four must still come to fight. A
// start that went by places in the list of entities could skip somebody when the list gets
// shorter.
TEST_F(LocalFight, AnEarlyDeathKeepsNobodyFromTheFight) {
  QualityLevels::mHardWareLevel = QualityLevelType::Low;
  Start();
  battle->Start(Battle::Team({1001, 1002, 1001}, 10), Battle::Team({1001, 1002}, 10));
  const auto frames = [](int count) {
    for (int i = 0; i < count; ++i) {
      Frames(1);
      ServiceFramework::GetInstance().OnUpdate(0.05f);
    }
  };
  frames(2);
  CCharacter& first = *entities().GetAllEntity().at(0);
  first.ReduceHp(first.formulaAttr.hp);
  frames(10);
  EXPECT_EQ(Fighting(), 4);
}

TEST_F(LocalFight, ABattleTestHasAResult) {
  Start();
  const auto one = Battle::Team({1001}, 10), none = Battle::Team({}, 1);
  const auto result = [&] { return battle->last<TestFigthResult_S2C>(ID_FIGHT_TEST_BATTLE_RESULT).result; };
  const auto kill = [](EFightGroup group) {
    CCharacter& fighter = *entities().GetAllEntityByGroup(group).at(0);
    fighter.ReduceHp(fighter.formulaAttr.hp);
  };
  battle->thinks = false;
  battle->Start(one, one);
  Play(1);
  kill(EFightGroup::DEFENDER);
  EXPECT_EQ(result(), int(EFightResult::WIN));
  battle->Start(one, one);
  Play(1);
  kill(EFightGroup::ATTACKER);
  EXPECT_EQ(result(), int(EFightResult::LOSE));
  // Nobody attacks here, so once the defender falls neither side has anyone left, which is a tie
  // and not a win.
  battle->Start(none, one);
  Play(1);
  kill(EFightGroup::DEFENDER);
  EXPECT_EQ(result(), int(EFightResult::TIE));
  battle->Start(one, one);
  // The count of 3 comes from the battles above: after 89 s this one is still undecided, and by 91
  // s running out of time counts as a loss.
  Play(89);
  EXPECT_EQ(battle->count(ID_FIGHT_TEST_BATTLE_RESULT), 3);
  Play(2);
  EXPECT_EQ(result(), int(EFightResult::LOSE));
}

// Leaves the battle from inside the service's own message and enters another scene at once. The
// service must not go on with the old battle when that call returns: a second later only the one
// hero of the new scene may exist.
TEST_F(LocalFight, TheClientMayLeaveInsideAnyMessage) {
  Start();
  for (const int id : {ID_ADD_ENTITY, ID_ENTITY_UPDATE_MODE, ID_ENTITY_UPDATE_RAGE, ID_FIGHT_SKILLCD, ID_DELETE_ENTITY,
                       ID_FIGHT_REPORT, ID_LOCAL_FIGHT_START, ID_FIGHT_WAIT_CASE_PASSIVE_SKILL}) {
    battle->Start(Battle::Team({1001, 1003}, 10), Battle::Team({2001}, 1));
    bool left = false;
    battle->onMessage = [&](int heard) {
      // exchange sets the flag and returns its old value, so the scene is left once, even if the
      // messages sent here lead to the same id again.
      if (heard != id || std::exchange(left, true)) return;
      Battle::Send(ID_FIGHT_EXIT_SCENE, ChangeScene_C2S{{}, 2, {}, {}});
      Battle::Send(ID_CHANGE_SCENE, ChangeScene_C2S{{}, 2, Battle::Team({1002}, 1), {}});
    };
    // Some messages come late in a battle, so up to 2000 * 0.05 = 100 s are played for each.
    for (int i = 0; i < 2000 && !left; ++i) battle->Frame(0.05f);
    // The callback refers to variables of this round and must be gone before they are.
    battle->onMessage = nullptr;
    EXPECT_TRUE(left) << id;
    Play(1);
    EXPECT_EQ(entities().count(), 1u) << id;
  }
}

TEST_F(LocalFight, WhatTheClientBeginsWhileItHearsOfAnEndGoesOn) {
  Start();
  battle->thinks = false;
  int awaited = 0;
  std::function<void()> begin = [&] { EnterIdleBattle(*battle); };
  battle->onMessage = [&](int heard) {
    if (heard != awaited) return;
    // Cleared before begin, whose own messages can call this function again and would otherwise
    // start it over.
    awaited = 0;
    begin();
  };
  for (const int id : {ID_FIGHT_PAUSE, ID_DELETE_ENTITY}) {
    battle->Start(Battle::Team({1001}, 10), Battle::Team({2001}, 1));
    Play(0.1f);
    awaited = id;
    CSceneManager::GetInstance().OnChangeScene(2);
    // These two are the heroes of the idle battle begun inside the callback. The rest of the old
    // battle's end must not take them away.
    EXPECT_EQ(entities().count(), 2u) << id;
  }
  // Now the client resumes while it is being told of the pause, and the pause must not win
  // afterwards.
  begin = [] { Battle::Send(ID_GUAJIBATTLESTATE, BoolMsg{{}, true}); };
  awaited = ID_FIGHT_PAUSE;
  Battle::Send(ID_GUAJIBATTLESTATE, BoolMsg{{}, false});
  Play(0.1f);
  EXPECT_EQ(Fighting(), 2);
}

// Fractions are cut off towards zero, numbers out of range stop at the nearest limit, and
// not-a-number becomes 0. Both actions travel in one report.
TEST_F(LocalFight, ParametersAreWholeNumbersOf32Bits) {
  Start();
  CFightActionManager::GetInstance().AddAction(1, 2, EFightActionType::FIGHT_ACTION_HIT, 3.9, -3.9, 5e9, -5e9,
                                               std::nan(""));
  CFightActionManager::GetInstance().AddAction(3, 4, EFightActionType::FIGHT_ACTION_DEAD);
  Play(0.1f);
  EXPECT_EQ(battle->count(ID_FIGHT_REPORT), 1);
  ASSERT_EQ(battle->actions.size(), 2u);
  EXPECT_EQ(battle->actions[0].int_param, (PBProto::Parameters<std::int32_t>{3, -3, INT32_MAX, INT32_MIN, 0}));
}

// The typed handler is added twice and removed once, so one remains and the 5 is counted once. The
// plain one offered meanwhile is not taken, and pushing a double or nothing reaches nobody. Only
// when the last typed handler is gone can event 8 get a plain one.
TEST_F(LocalFight, EventsKeepToTheirFirstKindOfHandler) {
  CGameEventSys events;
  int plain = 0, typed = 0;
  const CEventDelegate<int> add = [&](int& value) { typed += value; };
  events.AddEventHandler<int>(8, add);
  events.AddEventHandler<int>(8, add);
  events.AddEventHandler(8, [&] { ++plain; });
  events.RemoveEventHandler<int>(8, add);
  int value = 5;
  double other = 1;
  events.PushEvent(8, value);
  events.PushEvent(8, other);
  events.PushEvent(8);
  EXPECT_EQ(typed, 5);
  EXPECT_EQ(plain, 0);
  events.RemoveEventHandler<int>(8, add);
  events.AddEventHandler(8, [&] { ++plain; });
  events.PushEvent(8);
  EXPECT_EQ(plain, 1);

  // 450 is two ticks with 50 left over, which fits a tick of 200.
  Fight::CFight fight;
  fight.Update(450);
  EXPECT_EQ(fight.tick(), 2);
  EXPECT_EQ(fight.deltaTime(), 50);
}

// --- The crowd runner -------------------------------------------------------------------------------------------

TEST_F(LocalFight, DoorsAndTrapsChangeTheHeroesTogether) {
  // By type a door adds (10 + 5), subtracts (10 - 15, which may go below zero), multiplies (10 *
  // 3) or divides in whole numbers (10 / 3 = 3). Dividing by 0 and an unknown type leave the 10 as
  // it is.
  for (const auto& [type, param, result] : std::vector<std::array<int, 3>>{
           {1, 5, 15}, {2, 15, -5}, {3, 3, 30}, {4, 0, 10}, {4, 1, 10}, {4, 3, 3}, {9, 7, 10}}) {
    EXPECT_EQ(CEntityManager::DealOperaDoor(10, type, param), result) << type;
  }
  // Lua's require looks in package.preload before it searches for files, so these tables are what
  // the game gets. They are set before Start, to be there when it first asks.
  Run(R"(package.preload['GameConfig/Data/ConfHeroAttribute'] = function()
    ConfHeroAttribute = {[1] = {id = 1, hero_id = 1001, stage = 1, level = 1, station_id = 1,
      att_list = {{att_id = 10, value = 7}, {att_id = 30, value = 7}}}} end
    package.preload['GameConfig/Data/ConfOrgan'] = function()
    ConfOrgan = {[1] = {id = 1, monster_type = 6, count1 = 1, num1 = 3}, [2] = {id = 2, monster_type = 5, trap_hurt = 22},
      [3] = {id = 3, monster_type = 7, addhero_id = 1}, [4] = {id = 4, monster_type = 5, trap_hurt = 99}} end)");
  Row("ConfScene", 50, "scene_type = 17, hero_position = {0, 0, 0}");
  Common::presentMap.type = ESceneType::SCENE_TYPE_COUNT_MASTER;
  Start();
  battle->thinks = false;
  auto first = Battle::Team({1001}, 1);
  first[0].hero_id = 1;
  Battle::Send(ID_COUNT_MASTER_CHANGESCEN, GuajiStartFight_C2S{{}, 50, first});
  Battle::Send(ID_CHANGE_SCENE, ChangeScene_C2S{{}, 50, first, {}});
  const auto pass = [](int organ) {
    Battle::Send(ID_SYNCHRONIZE_CHECK_POINT_SYNC, SycCheckPointSync_C2S{{}, 0, organ, 0, {}});
  };
  const auto hp = [] {
    std::vector<float> values;
    for (const CCharacter* const hero : entities().GetAllEntity()) values.push_back(hero->formulaAttr.hp);
    return values;
  };
  pass(3);
  pass(3);
  EXPECT_EQ(hp(), (std::vector<float>{7, 7, 7}));
  // Hit points are changed as one sum and shared out again: 3 * 7 + 3 = 24 gives 8 each, then 24 -
  // 22 = 2 gives 1 each to two heroes.
  pass(1);
  EXPECT_EQ(hp(), (std::vector<float>{8, 8, 8}));
  pass(2);  // 2 are left, for the last two
  EXPECT_EQ(hp(), (std::vector<float>{1, 1}));
  EXPECT_EQ(battle->last<AddEntity_S2C>(ID_SYNCHRONIZE_HERO).entity.size(), 2u);
  // Two heroes and nine more would be eleven, but the crowd stops at five entities.
  for (int i = 0; i < 9; ++i) pass(3);
  EXPECT_EQ(hp().size(), 5u);
  pass(4);
  EXPECT_EQ(hp().size(), 0u);
}

}  // namespace
}  // namespace Game::LocalService
