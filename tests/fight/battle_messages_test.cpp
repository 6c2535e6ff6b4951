/*
 * Hands the client the messages that open and report a fight and checks which fighters appear,
 * when they appear and which reports are taken. Start() builds one sample fight that the tests
 * alter. PutThere() runs the routine that creates the teams directly, while Receive() goes through
 * the registered handlers and so also through their checks of game state, teams and map. The
 * replay, the entity list and the current map are shared, and the report's id ties a report to the
 * fight that was started.
 */
#include "net/proto/battle_messages.h"
#include "entity/character_skills.h"
#include "entity/skill/skill_manager.h"
#include "fight/battle_msg_handler.h"
#include "fight/fight_teams.h"
#include "net/proto/fight_start_messages.h"
#include "render/quality/game_quality.h"
#include "tests/fight/fixture.h"

namespace Game::Common::Net {
namespace {

using namespace PBProto;
using Logic::Entity::CharacterEntity;

class BattleMessages : public Logic::Fight::Arena {
 protected:
  // The arena brings fighters of its own; they are removed so that the counts below are those of
  // the started fight.
  BattleMessages() {
    BattleMsgHandler::GetInstance().Register();
    entities().RemoveAllEntity();
  }
  // The hardware level is static, so a test that lowers it would slow down the creation in later
  // ones.
  ~BattleMessages() override { GameQuality::mHardWareLevel = QualityLevelType::High; }

  // Three attackers, one defender and an artifact: five entities once all are there.
  static FightStart_S2C Start() {
    const auto team = [](std::initializer_list<int> ids) {
      Team made;
      for (const int id : ids) {
        Actor& actor = made.actor.emplace_back();
        actor.actor_id = actor.hero_id = id;
        actor.hero_tid = 1001;
        actor.posx = 1500;
        // Pairs of a key and a value in thousandths. Key 10 becomes the maximum hit points, 123456
        // giving 123; key 1000 the current ones, 99999 giving 99, so fractions are dropped; key 70
        // the speed, 3500 giving 3.5.
        actor.capability = {{{}, 10, 123456}, {{}, 70, 3500}, {{}, 1000, 99999}, {{}, 5, 7}};
        actor.skill_id = {100101};
      }
      return made;
    };
    FightStart_S2C start;
    start.id = "fight";
    start.attacker_team = team({1, 2, 3});
    start.defender_team = team({7});
    start.attacker_team->artifact = ArtifactInFight{{}, 5, 9, 0, 0, 80, {}, 1, 0, 0};
    start.sceneId = 2;
    start.attack_player_id = 5;
    start.defender_player_id = 6;
    start.fight_type = 22;
    return start;
  }
  static void PutThere() {
    const auto start = std::make_shared<const FightStart_S2C>(Start());
    replay().SetFightReportId(start->id);
    engine::Routines::Start(FightTeams::CreateTeamActors(start));
  }
};

TEST_F(BattleMessages, PutBothTeamsOnTheMap) {
  PutThere();
  const CharacterEntity& first = Character(1);
  EXPECT_EQ(first.maxHp, 123);
  EXPECT_EQ(first.hp, 99);
  EXPECT_FLOAT_EQ(first.runSpeed(), 3.5f);
  EXPECT_FLOAT_EQ(first.position.x, 1.5f);
  EXPECT_TRUE(first.isLeader && !Character(2).isLeader);
  EXPECT_FLOAT_EQ(first.scale(), 1);
  EXPECT_EQ(Character(7).fightGroup, EFightGroup::DEFENDER);
  EXPECT_EQ(Character(9).creatureType(), ECreatureType::Artifact);
}

TEST_F(BattleMessages, GiveWeakDevicesOneFighterAFrame) {
  GameQuality::mHardWareLevel = QualityLevelType::Low;
  Listen({GEFightCreateCharacterComplete});
  const auto count = [] { return entities().entityList().size(); };
  PutThere();
  std::vector<std::size_t> counts{count()};
  for (int i = 0; i < 6; ++i) Frames(1), counts.push_back(count());
  // Nobody is there at once, then one comes in each of the first two frames. The third brings two,
  // the fourth nobody, and the fifth entity completes the fight.
  EXPECT_EQ(counts, (std::vector<std::size_t>{0, 1, 2, 4, 4, 5, 5}));
  // The event that all are created follows after the last entity, so one more frame is given.
  Frames(1);
  EXPECT_EQ(heard.ids.size(), 1u);
  EXPECT_TRUE(Character(1).skills().manager()->GetSkill(100101));
}

TEST_F(BattleMessages, StartOnlyFightsThatCanBeShown) {
  auto& states = GameStateManager::GetInstance();
  states.TranslateTo(GameStateName::STATE_LOGIN);
  Receive(ID_FIGHT_START, Start());
  EXPECT_TRUE(log.Has("Discard Fight: fight, State: StateLogin"));
  states.TranslateTo(GameStateName::STATE_BATTLE);
  FightStart_S2C empty = Start();
  empty.defender_team.reset();
  Receive(ID_FIGHT_START, empty);
  EXPECT_TRUE(log.Has("msg.defender_team.actor.Count = 0"));
  // A refused fight must not leave its id behind, or its report would be accepted later.
  EXPECT_EQ(replay().fightReportId(), "");

  // The role equals defender_player_id of the sample, which turns the view around.
  replay().roleId = 6;  // who defends, and sees such fights from its own side
  Receive(ID_FIGHT_START, Start());
  EXPECT_EQ(replay().fightReportId(), "fight");
  EXPECT_EQ(replay().fightSceneId(), 2);
  EXPECT_TRUE(replay().reverseViewport());
}

TEST_F(BattleMessages, PutNobodyOnAMapThatThePlayerHasLeft) {
  GameStateManager::GetInstance().TranslateTo(GameStateName::STATE_BATTLE);
  for (const int map : {50, 51}) Row("ConfScene", map, "scene_type = 3, is_fighting = 1");
  FightStart_S2C start = Start();
  start.sceneId = 50;
  for (const auto device : {QualityLevelType::High, QualityLevelType::Low}) {  // where they come one by one
    GameQuality::mHardWareLevel = device;
    // The player leaves after 0 to 7 frames, so that the change of map falls into different
    // moments of loading and creating.
    for (int frames = 0; frames < 8; ++frames) {
      Receive(ID_FIGHT_START, start);
      Frames(frames);
      MapManager::GetInstance().LoadSceneByIdCoroutine(51, nullptr, false);
      Live(0.5f);
      EXPECT_TRUE(entities().entityList().empty()) << frames;
      EXPECT_EQ(replay().fightReportId(), "");
    }
    // The same fight without leaving puts all five there, which shows that the empty lists above
    // come from the change of map.
    Receive(ID_FIGHT_START, start);
    Live(0.5f);
    EXPECT_EQ(entities().entityList().size(), 5u);
  }
}

TEST_F(BattleMessages, MaySendThePlayerToTheMapOfTheFightAsWell) {
  GameStateManager::GetInstance().TranslateTo(GameStateName::STATE_BATTLE);
  Row("ConfScene", 50, "scene_type = 3, is_fighting = 1");
  FightStart_S2C start = Start();
  start.sceneId = 50;
  Receive(ID_FIGHT_START, start);
  // The second message names the map the fight is already loading. It must neither clear the
  // fighters nor create them twice.
  Receive(ID_CHANGE_SCENE, ChangeScene_S2C{{}, 50, {}, {}});
  Live(0.5f);
  EXPECT_EQ(entities().entityList().size(), 5u);
}

TEST_F(BattleMessages, KeepTheReportUntilTheMapOfTheFightIsThere) {
  GameStateManager::GetInstance().TranslateTo(GameStateName::STATE_BATTLE);
  Row("ConfScene", 50, "scene_type = 3, is_fighting = 1");
  Row("ConfScene", 51, "scene_type = 2");  // where fights need no server
  FightStart_S2C start = Start();
  start.sceneId = 50;
  FightReport_S2C report =
      support::Report({support::Frame(0, {support::Act(EFightActionType::FIGHT_ACTION_CURE, {1, 42})})});
  for (const auto device : {QualityLevelType::High, QualityLevelType::Low}) {
    // Going elsewhere first makes each round load the map of the fight anew.
    MapManager::GetInstance().LoadSceneByIdCoroutine(51, nullptr, false);
    Go(0.5f);
    GameQuality::mHardWareLevel = device;
    Receive(ID_FIGHT_START, start);
    Receive(ID_FIGHT_REPORT, report);
    // The replay is updated before the map can be there; the report must survive that.
    replay().UpdateFrame(0.05f);  // in the same frame
    Go(1);
    Push(GEFightStarted);
    Go(0.1f);
    // The start gave 99 hit points, so 42 can only come from the action in the report.
    EXPECT_EQ(Character(7).hp, 42) << static_cast<int>(device);
  }
}

TEST_F(BattleMessages, TakeTheReportOfTheFightOnce) {
  FightReport_S2C report = support::Report({});
  report.id = "other";
  // A report is taken when its id equals this one; the first has another id and is logged as an
  // error.
  replay().SetFightReportId("fight");
  Receive(ID_FIGHT_REPORT, report);
  EXPECT_TRUE(log.Has("[ERROR]FightReport fight,other"));
  EXPECT_FALSE(replay().isReceiveActionReport());

  // One of several teams' waits until it is asked for.
  report.id = "fight";
  Receive(ID_MORE_TEAM_FIGHT_REPORT, report);
  EXPECT_FALSE(replay().isReceiveActionReport());
  // With local service on, the request sent by ask() is answered from the report kept above.
  NetManager::GetInstance().enableLocalService = true;
  const auto ask = [](const char* id) {
    NetManager::GetInstance().Send(ID_DISTRIBUTE_FIGHT_REPORT, FightReport_CS2C{{}, id, 0, true});
  };
  ask("unknown");
  EXPECT_FALSE(replay().isReceiveActionReport());
  ask("fight");
  EXPECT_TRUE(replay().isReceiveActionReport());
  EXPECT_EQ(replay().receiveActionReportId(), "fight");
  // The same report again is logged as received anew.
  Receive(ID_FIGHT_REPORT, report);
  EXPECT_TRUE(log.Has("重新接收FightReport fight,fight"));
}

}  // namespace
}  // namespace Game::Common::Net
