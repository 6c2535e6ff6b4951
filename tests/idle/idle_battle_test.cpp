/*
 * Plays idle battles in the started client, whose requests are answered by the local service
 * instead of a server. The fixture sends a team on its way; tests then step frames until
 * OfflineBattleLogic reaches a status, and end a fight by killing the monsters on the side of the
 * rules. Fighters exist twice, as entities that are shown and as characters of the local service,
 * linked by their id, and several tests compare the two. The usual cycle is running to a battle,
 * fighting, and running on; the tests disturb it by covering panels, new starts, other sites and
 * maps that fail to load.
 */
#include "common/events/client_event_manager.h"
#include "engine/random.h"
#include "entity/actor_instance.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_id.h"
#include "fight/action_report_manager.h"
#include "idle/offline_battle_logic.h"
#include "local_service/entity_manager.h"
#include "local_service/fighters/character.h"
#include "local_service/scene_manager.h"
#include "local_service/scene_msg_handler.h"
#include "net/net_manager.h"
#include "net/proto/common_messages.h"
#include "net/proto/fight_start_messages.h"
#include "net/proto/idle_messages.h"
#include "net/proto/message_ids.h"
#include "render/quality/game_quality.h"
#include "render/sound/sound_manager.h"
#include "tests/support/battle.h"
#include "tests/support/client.h"
#include "world/scene/map_manager.h"

namespace Game::Logic::OfflineBattle {
namespace {

using Common::EFightGroup;
using Common::Net::NetManager;
using engine::Vector3;
using Status = OfflineBattleLogic::SceneStatus;

/// The started game with three heroes on the long road.
class IdleBattle : public support::Client {
 protected:
  IdleBattle() {
    Start();
    // Without this, the request in Enter would not be answered locally.
    NetManager::GetInstance().enableLocalService = true;
    // The Lua side is replaced by a table with just what these tests use: the current site and the
    // statement that an idle battle is on.
    Run("GameDataMgr = {GuaJiMgr = {m_siteId = 2001, IsInGuajiBattle = function() return true end}}");
    engine::Random::Seed(5);
  }
  ~IdleBattle() override {
    // The collected log is long, so it is printed for failed tests alone.
    if (!HasFailure()) return;
    for (const auto& line : log.lines) std::cout << line.text << "\n";
  }

  static OfflineBattleLogic& idle() { return OfflineBattleLogic::GetInstance(); }
  static Entity::CharacterEntity& leader() { return *idle().playerHeroes().at(0); }
  // The request always names site 2001, also after a test has changed m_siteId in Lua.
  static void Enter() {
    PBProto::GuajiStartFightNew_C2S request;
    request.site_id = 2001;
    request.heros = support::Battle::Team({1001, 1002, 1003}, 20);
    NetManager::GetInstance().Send(PBProto::ID_GUAJI_START_FIGHT_NEW_C2CS, request);
  }
  void Await(Status status) {
    FramesUntil([=] { return idle().sceneStatus() == status; });
  }
  /// Everybody is there once, for the player and for the rules.
  static void ExpectWholeBattle() {
    EXPECT_EQ(idle().playerHeroes().size(), 3u);
    // A start that left former fighters behind would show here as too many in one of the two
    // managers.
    for (const auto& [group, count] : {std::pair(EFightGroup::ATTACKER, 3u), {EFightGroup::DEFENDER, 4u}}) {
      EXPECT_EQ(Entity::EntityManager::GetInstance().GetEntityList(group).size(), count);
      EXPECT_EQ(LocalService::CEntityManager::GetInstance().GetAllEntityByGroup(group).size(), count);
    }
  }
  // Both sides use the same id. The fighter must still exist, as the result is dereferenced
  // unchecked.
  static LocalService::CCharacter& FighterOf(const Entity::CharacterEntity& hero) {
    return *LocalService::CEntityManager::GetInstance().GetEntity(hero.entityId());
  }
  /// The monsters go at once.
  static void Win() {
    for (auto* const each : LocalService::CEntityManager::GetInstance().GetAllEntityByGroup(EFightGroup::DEFENDER)) {
      each->Kill();
    }
  }
};

TEST_F(IdleBattle, LeadsFromFightToFight) {
  Enter();
  Await(Status::RUN_TO_BATTLE);
  ASSERT_EQ(idle().playerHeroes().size(), 3u);
  EXPECT_TRUE(idle().IsPaused());  // after the login the road is covered
  idle().OnUIShowed({});
  // Low enough that the first battle may be anywhere near the start; each later one must lie more
  // than 20 further along x than the one before.
  float reached = -100;
  for (int fight = 0; fight < 6; ++fight) {
    Await(Status::BATTLE);
    const float place = leader().position.x;
    EXPECT_GT(place, reached + (fight == 0 ? 0 : 20)) << "fight " << fight;
    reached = place;
    const auto monsters = Entity::EntityManager::GetInstance().GetEntityList(EFightGroup::DEFENDER);
    ASSERT_EQ(monsters.size(), 4u);
    for (const auto* const monster : monsters) {
      EXPECT_LT(engine::Distance(monster->position, leader().position), 14) << "fight " << fight;
    }
    for (const auto& hero : idle().playerHeroes()) {
      EXPECT_LT(engine::Distance(hero->position, leader().position), 6) << "fight " << fight;
      // What is shown and what the rules compute may drift apart by less than 1.
      EXPECT_LT(engine::Distance(hero->position, FighterOf(*hero).position), 1) << "fight " << fight;
      EXPECT_EQ(hero->actorInstance()->animationSpeed(), 1) << "fight " << fight;
    }
    // The damage far exceeds any health and falls before the monsters die, so this hero ends the
    // fight dead. By the time the group runs on, nobody may be dead or still in fight mode.
    FighterOf(*idle().playerHeroes().at(1)).ReduceHp(1e9f);  // it runs on with the others
    Win();
    FramesUntil([] { return idle().afterBattleStatus() == OfflineBattleLogic::EAfterBattleStatus::RUN; });
    for (const auto& hero : idle().playerHeroes()) {
      EXPECT_FALSE(FighterOf(*hero).IsDeath() || FighterOf(*hero).IsInFightMode()) << "fight " << fight;
    }
  }
  // However many fights there were, the land behind is dropped and at most eight pieces remain.
  EXPECT_LE(idle().generator().GetNearestNodeList()->size(), 8u);
  EXPECT_FALSE(log.Has("can not find ground node"));
  EXPECT_FALSE(log.Has("no land grows"));
}

TEST_F(IdleBattle, SetsOutAlsoFromWhereTheWayBegins) {
  Enter();
  idle().OnUIShowed({});
  Await(Status::BATTLE);
  Win();
  using enum OfflineBattleLogic::EAfterBattleStatus;
  FramesUntil([] { return idle().afterBattleStatus() == RUN_TO_NEXT_STAGE; });
  leader().SetCurrentStateId(Entity::FSM::CharacterStateID::STAND);
  // The leader stands still and its target is its own place, so there is no way to cover and no
  // arrival to wait for. The status must move on to RUN all the same.
  idle().nextPos[0] = leader().position;
  Frames(5);
  EXPECT_EQ(idle().afterBattleStatus(), RUN);
}

TEST_F(IdleBattle, WaitsOnWeakDevicesUntilItIsCalled) {
  const auto setQuality = [](QualityLevelType all) { GameQuality::SetHarewareQuality(all, all, all, all); };
  const QualityLevelType before = GameQuality::mHardWareLevel;
  setQuality(QualityLevelType::Low);
  LocalService::CSceneMsgHandler::Register();  // as when the game starts there
  // The logic is created again under the low quality, since the instance made at the start of the
  // client saw another level.
  OfflineBattleLogic::DestroyInstance();
  OfflineBattleLogic::CreateInstance();
  Enter();
  FramesUntil([] { return Common::MapManager::GetInstance().IsResourceLoadFinished(); });
  Frames(5);
  // Even with the map loaded nothing begins; it takes the message and the event below to start the
  // battle.
  EXPECT_EQ(idle().sceneStatus(), Status::UNREADY);
  NetManager::GetInstance().Send(PBProto::ID_SCENE_INOTO_GUAJI, PBProto::EmptyMsg());
  Common::ClientEventManager::GetInstance().PushEvent(Common::GEFightStartOffline);
  idle().OnUIShowed({});
  for (int fight = 0; fight < 3; ++fight) {
    SCOPED_TRACE(fight);
    Await(Status::BATTLE);
    FramesUntil([] {  // all heroes fight, and monsters have come
      // More than three means that at least one monster has joined the three heroes. Without that
      // test, heroes alone in fight mode would pass, and Win would find nobody to kill.
      const auto all = LocalService::CEntityManager::GetInstance().GetAllEntity();
      return all.size() > 3 && std::ranges::all_of(all, [](const auto* each) { return each->IsInFightMode(); });
    });
    Win();
    Await(Status::AFTER_BATTLE);
  }
  Await(Status::BATTLE);
  auto& replay = Fight::ActionReportManager::GetInstance();
  replay.Clear(true);
  LocalService::CSceneManager::GetInstance().OnChangeScene(2);  // the player has just asked for a fight elsewhere
  // The change of scene is under way, and the replay may not start fighting in the meantime.
  Frames(3);
  EXPECT_FALSE(replay.isFighting()) << "it begins before anybody is there";
  // The level is static and would otherwise stay low for the tests that follow.
  setQuality(before);
}

TEST_F(IdleBattle, HeroesAppearOneByOneOnANewSite) {
  // It has to be set before Enter, as the start decides whether the heroes appear one by one.
  idle().isSiteChanged = true;
  Enter();
  Await(Status::WAITING_BORN);
  const auto shown = [] {
    return std::ranges::count_if(idle().playerHeroes(),
                                 [](const auto& hero) { return hero->actorInstance()->isVisible(); });
  };
  std::vector<long> counts;
  // The status is WAITING_BORN on entry, so at least one count is taken, which front and back rely
  // on. The limit of 99 keeps a stuck status from looping for ever.
  while (idle().sceneStatus() != Status::RUN_TO_BATTLE && counts.size() < 99) {
    counts.push_back(shown());
    Frames(1);
  }
  EXPECT_TRUE(std::ranges::is_sorted(counts));
  EXPECT_EQ(counts.front(), 0);
  EXPECT_EQ(counts.back(), 3);
  // Four different counts, 0, 1, 2 and 3, mean that no two heroes appeared in the same frame.
  EXPECT_EQ(std::set<long>(counts.begin(), counts.end()).size(), 4u);
  // A frame lasts 0.05 seconds, so 36 frames are expected, and 30 to 42 are accepted.
  EXPECT_NEAR(static_cast<double>(counts.size()) * 0.05, 1.8, 0.3);  // seconds
}

TEST_F(IdleBattle, ANewSiteHasItsOwnMonstersAlsoOnTheSameLand) {
  Run("require('GameConfig/Data/ConfSite')"
      "ConfSite[2009] = {id = 2009, idle_monster_group = {13}, idle_monster_level = 30}");
  // Plays one fight to its end and returns the template of the first monster, read before Win
  // removes them.
  const auto fight = [&] {
    Await(Status::BATTLE);
    const auto monsters = Entity::EntityManager::GetInstance().GetEntityList(EFightGroup::DEFENDER);
    const int first = monsters.empty() ? 0 : monsters[0]->templateId();
    Win();
    Await(Status::AFTER_BATTLE);
    return first;
  };
  Enter();
  idle().OnUIShowed({});
  for (int i = 0; i < 8; ++i) EXPECT_NE(fight(), 2005);
  // Only the site known to Lua changes. Monsters prepared for the old site must not turn up in the
  // very next fight.
  Run("GameDataMgr.GuaJiMgr.m_siteId = 2009");
  Enter();
  idle().OnUIShowed({});
  for (int i = 0; i < 5; ++i) EXPECT_EQ(fight(), 2005) << "fight " << i;  // the first of that group
}

/// Somebody waits for the end of an animation.
TEST_F(IdleBattle, MayEndOrLoseItsLeaderWhileTheHeroesSetOut) {
  using After = OfflineBattleLogic::EAfterBattleStatus;
  const auto remove = [](const auto& hero) { Entity::EntityManager::GetInstance().RemoveEntity(hero.entityId()); };
  const auto fight = [&](After status, const std::function<void()>& whenOver) {
    Enter();
    idle().OnUIShowed({});
    Await(Status::BATTLE);
    Win();
    // One hero is already missing, so the list holds an empty place while the others set out.
    remove(*idle().playerHeroes().back());
    FramesUntil([&] { return idle().afterBattleStatus() == status; });
    leader().SetCurrentStateId(Entity::FSM::CharacterStateID::STAND);
    // The callback copies whenOver, so it does not depend on the parameter of a call that may have
    // returned.
    const auto onEnd = [whenOver](const std::string&, const std::string&, bool) { whenOver(); };
    // The end is reported from within the update of the leader's own animation, so whatever
    // whenOver removes is still in use further up the call.
    leader().animations().Play({.name = "stand", .restart = true, .onEnd = onEnd}, {});
    Frames(3);
  };
  fight(After::RUN, [&] { remove(leader()); });
  // The list keeps an empty place for a removed hero, whereas Clear below empties the list itself.
  EXPECT_FALSE(idle().playerHeroes().at(0));
  fight(After::RUN_TO_NEXT_STAGE, [] { idle().Clear(); });
  EXPECT_TRUE(idle().playerHeroes().empty());
}

TEST_F(IdleBattle, RestsBetweenFightsWhileAPanelCoversIt) {
  Enter();
  // The first battle comes although OnUIShowed was not called; resting concerns the time after a
  // fight.
  Await(Status::BATTLE);
  using Common::Sound::ECustomSoundType;
  const auto& sounds = Common::Sound::SoundManager::GetInstance();
  idle().OnUIHide();
  EXPECT_TRUE(OfflineBattleLogic::IsHidden());
  EXPECT_FALSE(sounds.IsSoundTypeOpen(ECustomSoundType::Skill)) << "nobody hears skills that nobody sees";
  Win();
  // A fight that has begun is fought to its end. Then the heroes stand and wait instead of running
  // on, and a few frames later that must still be so.
  Await(Status::PAUSE);
  Frames(3);
  EXPECT_EQ(leader().currentStateId(), Entity::FSM::CharacterStateID::STAND);
  EXPECT_EQ(idle().sceneStatus(), Status::PAUSE);
  idle().OnUIShowed({});
  EXPECT_FALSE(idle().IsPaused());
  EXPECT_TRUE(sounds.IsSoundTypeOpen(ECustomSoundType::Skill));
  Await(Status::BATTLE);
}

/// The player clicks twice, or the land has just ended.
TEST_F(IdleBattle, MayBeStartedAnewAtAnyMoment) {
  // The second start meets the first at different stages; with 0 no frame passes between the two
  // requests. Each round also begins during the battle that the round before has left running.
  for (const int frames : {0, 1, 2, 5, 20, 39}) {
    SCOPED_TRACE(frames);
    Enter();
    Frames(frames);
    Enter();
    idle().OnUIShowed({});
    Await(Status::BATTLE);
    ExpectWholeBattle();
  }
}

TEST_F(IdleBattle, GoesOnWhenAnotherMapCannotBeLoaded) {
  Run("require('GameConfig/Data/ConfScene')"
      "ConfScene[7] = {id = 7, resource_name = 'nowhere', scene_type = 3, is_fighting = 1}");
  // Each way asks for scene 7, whose resource does not exist, one directly and the other through
  // the message that starts a fight.
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"by a request", [] { Common::MapManager::GetInstance().LoadSceneById(7, nullptr); }},
      {"into a fight", [] {
         PBProto::FightStart_S2C start;
         start.id = "fight";
         start.sceneId = 7;
         start.attacker_team = start.defender_team = PBProto::Team{{}, {PBProto::Actor()}, {}};
         NetManager::GetInstance().SendToClient(PBProto::ID_FIGHT_START, start);
       }}};
  Enter();
  for (const auto& [how, leave] : ways) {
    SCOPED_TRACE(how);
    idle().OnUIShowed({});
    Await(Status::BATTLE);
    leave();
    // No frame has passed since, so leaving must stop the idle battle at once. It then returns to
    // the road by itself: Enter is not called again.
    EXPECT_EQ(idle().sceneStatus(), Status::UNREADY);
    Await(Status::RUN_TO_BATTLE);
    idle().OnUIShowed({});
    Await(Status::BATTLE);
    ExpectWholeBattle();
  }
}

TEST_F(IdleBattle, AsksForAnotherSiteWhereTheWorldEnds) {
  Enter();
  Await(Status::BATTLE);
  int asked = 0;
  NetManager::GetInstance().Register<PBProto::EmptyMsg>(PBProto::ID_FIGHT_CHANGE_SITE_REQUEST,
                                                        [&](int, const PBProto::EmptyMsg*) { ++asked; });
  // The land is moved out to where the generator counts it as beyond its largest extent.
  idle().generator().GetSceneGenRootTrans()->SetPosition({3500, 0, 0});
  Win();
  Await(Status::AFTER_BATTLE);
  Frames(5);
  // Several frames pass after the battle, yet the request goes out once and the heroes do not set
  // out.
  EXPECT_EQ(asked, 1);
  EXPECT_EQ(idle().afterBattleStatus(), OfflineBattleLogic::EAfterBattleStatus::NONE);
}

}  // namespace
}  // namespace Game::Logic::OfflineBattle
