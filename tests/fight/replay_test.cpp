/*
 * Tests how a fight report is played: when its actions come, who may hold it, how it ends and
 * which result follows. Most reports consist of shield changes for fighter 7, whose values are
 * noted in shields, so the order of the notes is the order of the actions. Begin starts a report
 * and Go lets time pass. Frame numbers count fifths of a second and delays milliseconds from the
 * start of their frame. Later tests leave the map in mid-fight, call the replay from inside its
 * own actions and feed it nonsense or far too much.
 */
#include "engine/random.h"
#include "entity/buff/buff_manager.h"
#include "entity/skill/bullet_manager.h"
#include "fight/report_clean_up.h"
#include "tests/fight/fixture.h"

namespace Game::Logic::Fight {
namespace {

/// Notes the shields of number 7, which tell one action from another.
class Replay : public Arena {
 protected:
  Replay() {
    // Any change of health is noted with the shield of that moment, so a death adds an entry as
    // well.
    Character(7).OnHPChangeEvent.Add([this](int, float, float) { shields.push_back(Character(7).shieldValue); });
  }
  static PBProto::FightAction Shield(int value, int delay = 0) { return Act(FIGHT_SHIELD, {value}, 7, 0, delay); }
  std::vector<int> shields;
};

TEST_F(Replay, FramesBeginAtTheirTimeAndTakeWithThemWhatIsLeft) {
  Begin(Report({Frame(0, {Shield(1, 100), Shield(2), Shield(3, 5000)}), Frame(0, {Shield(4)}), Frame(2, {Shield(5)})}));
  Go(0.05f);
  EXPECT_EQ(shields, std::vector{2});
  Go(0.05f);  // only one frame begins in an update
  // Shield 1 is due at 0.1 seconds and 3 only at 5, but the next frame brings out whatever the
  // last one still holds before its own 4.
  EXPECT_EQ(shields, (std::vector{2, 1, 3, 4}));
  Go(0.25f);
  // Frame 2 is due at 0.4 seconds. Now it is 0.35, and the next step reaches 0.45.
  EXPECT_EQ(shields.size(), 4u);
  Go(0.1f);
  EXPECT_EQ(shields.back(), 5);
}

TEST_F(Replay, StandsStillUntilNobodyHoldsItAnyMore) {
  Begin(Report({Frame(0, {Shield(1), Shield(2, 60)})}));
  Go(0.05f);
  // Every holder has to let go for itself: releasing the freeze frame leaves the cinema's hold, so
  // shield 2, due after 60 milliseconds, stays away for the whole second.
  for (const auto holder : {EReplayPause::Cinema, EReplayPause::FreezeFrame}) replay().Pause(holder);
  replay().Resume(EReplayPause::FreezeFrame);
  Go(1);
  EXPECT_EQ(shields, std::vector{1});
  // The third hold starts before the cinema's ends, so the replay is not free in between.
  replay().PauseForCastOf(1);
  replay().Resume(EReplayPause::Cinema);
  Go(1);
  EXPECT_TRUE(replay().isPaused());
  entities().RemoveEntity(1);  // its cast never comes
  Go(0.1f);
  EXPECT_EQ(shields, (std::vector{1, 2}));
}

/// Frames come at their second, however long the replay was held and however short the game's frames are.
TEST_F(Replay, HasAClockOfItsOwn) {
  constexpr float kFrame = 1 / 144.0f;
  Character(1).buffMgr()->InsertBuff(1, 5, 1, 70, 1);
  const Buff::BuffInfo& buff = *Character(1).buffMgr()->GetBuffInfo(5);
  std::vector<PBProto::Frame> frames;
  for (int i = 1; i <= 3; ++i) frames.push_back(Frame(i * 10, {Shield(i)}));
  Begin(Report(std::move(frames)));
  // Each round plays 2 seconds and is held for 20. Frame 10 is due at second 2, so 1.95 seconds of
  // play bring nothing and the last 0.05 do. The buff loses only the 2 played seconds of each
  // round, hence 70 - 2 * i: its end has to move along with every pause.
  for (int i = 1; i <= 3; ++i) {
    Go(1, kFrame);
    replay().Pause(EReplayPause::Script);
    Go(20);
    replay().Resume(EReplayPause::Script);
    Go(0.95f, kFrame);
    EXPECT_EQ(shields.size(), static_cast<std::size_t>(i - 1));
    Go(0.05f, kFrame);
    EXPECT_EQ(shields.size(), static_cast<std::size_t>(i));
    EXPECT_NEAR(buff.endTime() - engine::Clock::time(), 70 - 2 * i, 0.2) << "what its icon shows";
  }
}

TEST_F(Replay, WhatAPauseKeepsBackStillComesBeforeTheNextFrame) {
  // The pause falls in the middle of a batch, since 2 and 3 have the same delay. The note is
  // already taken then, because the fixture's handler was added first.
  Character(7).OnHPChangeEvent.Add([](int, float, float) {
    if (Character(7).shieldValue == 2) replay().Pause(EReplayPause::Cinema);
  });
  // With 5000 the second frame, due at 200 milliseconds, brings out 2 early; with 140 it comes on
  // its own. Either way 3 must wait for the resume and still come before 4.
  for (const int delay : {5000, 140}) {  // the next frame brings the pause along, or is due just after it
    shields.clear();
    Begin(Report({Frame(0, {Shield(1), Shield(2, delay), Shield(3, delay)}), Frame(1, {Shield(4)})}));
    Go(1);
    EXPECT_EQ(shields, (std::vector{1, 2})) << delay;
    replay().Resume(EReplayPause::Cinema);
    Go(0.1f);
    EXPECT_EQ(shields, (std::vector{1, 2, 3, 4})) << delay;
  }
}

TEST_F(Replay, ScriptsMayHoldOrEndItWhenSomebodysRageIsFull) {
  Common::GameStateManager::GetInstance().TranslateTo(Common::GameStateName::STATE_BATTLE);
  Listen({Common::GEFightOver});
  // The script holds the replay when rage reaches 99 in the first frame and aborts the fight when
  // it reaches 100 in the second.
  Character(7).OnRageChangeEvent.Add(
      [](int rage, int) { rage == 100 ? Push(Common::GEFightAbort) : replay().Pause(EReplayPause::Script); });
  auto report = Report({Frame(0, {Shield(1), Shield(2, 5000)}), Frame(1, {Shield(3)})});
  for (const int i : {0, 1}) {
    PBProto::ActorState& raging = report.frame[i].actorState.emplace_back();
    raging.actor_id = 7;
    raging.energy = i == 0 ? 99 : 100;
  }
  report.skip_hero_show = true;
  Begin(std::move(report));
  Go(1);
  EXPECT_EQ(shields, std::vector{1});
  replay().Resume(EReplayPause::Script);
  // Longer than the two seconds after which a result would follow, so the silence below means
  // something.
  Go(3);
  EXPECT_EQ(shields, (std::vector{1, 2, 3}));
  EXPECT_TRUE(heard.ids.empty()) << "the result of a fight that was given up";
}

TEST_F(Replay, OneWalkLeadsToTheEndOfAChain) {
  const auto walk = [](int key, int x) { return Act(FIGHT_ACTION_WALK, {key, x, 0}); };
  auto hurt = Act(FIGHT_ACTION_HURT, {1, 2, 0, 0, 0});
  // Puts each action into a frame of its own, merges, and lists the x of every walk that is left,
  // with a dash for anything that does not have three numbers.
  const auto merged = [](std::vector<PBProto::FightAction> actions) {
    std::vector<PBProto::Frame> frames;
    for (auto& action : actions) frames.push_back(Frame(static_cast<int>(frames.size()), {std::move(action)}));
    auto report = Report(std::move(frames));
    MergeWalks(report);
    std::string left;
    for (const auto& frame : report.frame) {
      for (const auto& action : frame.action) {
        left += action.int_param.size() == 3 ? std::to_string(action.int_param[1]) + " " : "- ";
      }
    }
    return left;
  };
  // Walks with the same key form a chain, and the last target is all that remains of it. Another
  // key starts a new chain.
  EXPECT_EQ(merged({walk(9, 1), walk(9, 2), walk(9, 3)}), "3 ");
  EXPECT_EQ(merged({walk(9, 1), walk(8, 2), walk(8, 3)}), "1 3 ");
  // The merged walk stands where the first one stood, ahead of the hurt, but leads to the target
  // of the last.
  EXPECT_EQ(merged({walk(9, 1), hurt, walk(9, 2)}), "2 - ");
  // Interrupts of type 2 and 3 break the chain, so both walks stay; 1 and 4 let it go on.
  for (const auto& [interrupts, expected] : {std::pair(1, "2 - "), {2, "1 - 2 "}, {3, "1 - 2 "}, {4, "2 - "}}) {
    hurt.interrupt_walk_merge_type = interrupts;
    EXPECT_EQ(merged({walk(9, 1), hurt, walk(9, 2)}), expected) << interrupts;
  }
  // A walk with a fourth number is left alone, even with the same key.
  auto longer = walk(9, 5);
  longer.int_param.push_back(4);
  EXPECT_EQ(merged({walk(9, 1), longer}), "1 - ");
}

TEST_F(Replay, ThePlayerSeesItsOwnResult) {
  using enum Common::EFightGroup;
  using enum EFightResult;
  // The report tells whether the attacker won, so a player who defends sees the opposite. Somebody
  // who took no part sees the fight from the attacker's side.
  replay().roleId = 5;
  const struct {
    std::int64_t attacker, defender;
    bool win;
    Common::EFightGroup group;
    EFightResult result;
  } cases[] = {{5, 6, true, ATTACKER, WIN},
               {5, 6, false, ATTACKER, LOSE},
               {6, 5, true, DEFENDER, LOSE},
               {6, 5, false, DEFENDER, WIN},
               {6, -1, true, ATTACKER, WIN}};
  for (const auto& each : cases) {
    replay().Clear(true);
    auto report = Report({});
    report.attack_player_id = each.attacker;
    report.defender_player_id = each.defender;
    report.is_win = each.win;
    replay().ReceiveActionReport(report, true);
    EXPECT_EQ(replay().fightGroup(), each.group);
    EXPECT_EQ(replay().fightResult(), each.result);
  }
}

TEST_F(Replay, TheResultFollowsAfterTwoSecondsButNotAfterAnAbort) {
  Common::GameStateManager::GetInstance().TranslateTo(Common::GameStateName::STATE_BATTLE);
  Listen({Common::GEFightWillOver, Common::GEFightOver});
  replay().SetFightReportId("fight");
  auto report = Report({Frame(0, {Shield(1)})});
  report.skip_hero_show = true;
  Begin(report);
  Go(0.05f);
  // The first event comes as soon as the last frame is played, the result only two seconds later:
  // not yet at 1.95, but at 2.15.
  EXPECT_EQ(heard.ids, std::vector{int{Common::GEFightWillOver}});
  Go(1.9f);
  EXPECT_EQ(heard.Count(Common::GEFightOver), 0);
  Go(0.2f);
  ASSERT_EQ(heard.Count(Common::GEFightOver), 1);
  EXPECT_EQ(heard.last[0].text(), "fight");
  EXPECT_EQ(heard.last[1].To<int>(), 1);
  // The id goes out with the result and is then forgotten.
  EXPECT_EQ(replay().fightReportId(), "");

  heard.ids.clear();
  Begin(Report({Frame(50, {Shield(2)})}));
  Push(Common::GEFightAbort);
  Go(3);
  // An abort still announces the end, but no result follows even after 3 seconds. Shield 2 was due
  // at second 10 and is never played.
  EXPECT_EQ(heard.ids, std::vector{int{Common::GEFightWillOver}});
  EXPECT_EQ(shields, std::vector{1});
}

TEST_F(Replay, AnotherFightMayBeginWhileTheLastResultWaits) {
  Begin(Report({}));
  Push(Common::GEFightAbort);
  replay().Clear(true);
  replay().SetFightReportId("next");
  // Whatever the aborted fight still has pending must not touch the id of the next one.
  Go(1);
  EXPECT_EQ(replay().fightReportId(), "next");
}

TEST_F(Replay, AResultMayWaitForAStory) {
  Common::GameStateManager::GetInstance().TranslateTo(Common::GameStateName::STATE_BATTLE);
  Listen({Common::GEFightOver});
  const auto tell = [](bool isStory) {
    Push(Common::GEOnStartWaitStoryEndInFight, {isStory});
    Go(0.2f);
  };
  replay().SetFightReportId("fight");
  tell(false);  // nothing waits
  auto report = Report({Frame(0, {})});
  report.skip_hero_show = true;
  // The wait is announced before the fight begins and holds back its result, though the 3 seconds
  // below exceed the usual two.
  tell(true);
  Begin(report);
  Go(3);
  EXPECT_EQ(heard.ids.size(), 0u);
  // The end of the story is told twice, yet only one result may come.
  for (int i = 0; i < 2; ++i) tell(false);
  Go(3);
  ASSERT_EQ(heard.ids.size(), 1u);
  EXPECT_EQ(heard.last[0].text(), "fight");
}

TEST_F(Replay, WhoeverLeavesTheMapLeavesNothingBehind) {
  Begin(Report({Frame(0, {Shield(1)}), Frame(5, {Shield(2)})}));
  Go(0.05f);
  FreezeFrameManager::GetInstance().FreezeFrame(1);
  EXPECT_TRUE(replay().isPaused());
  Common::MapManager::GetInstance().LoadSceneByIdCoroutine(1, nullptr, false);
  EXPECT_FALSE(replay().isFighting() || replay().isPaused() || FreezeFrameManager::GetInstance().IsFrozen());
  EXPECT_EQ(engine::Clock::timeScale, 1);
  // By now the freeze would have run out by itself; its end must not change the speed of the new
  // map.
  Go(3);
  EXPECT_EQ(engine::Clock::timeScale, 1);
}

TEST_F(Replay, ScriptsMayDoAnythingInsideAnAction) {
  // The handler runs while the replay is still inside the death action. It updates and clears the
  // replay there, so the loop around it must not go on with the actions it had: neither 1 and 2
  // nor the next frame may follow.
  Common::ClientEventManager::GetInstance().RegisterEvent(Common::GENoticeFightKill, [](const Common::ClientEvent&) {
    replay().UpdateFrame(0);
    replay().Clear(true);
    replay().UpdateFrame(0);
  });
  Begin(Report({Frame(0, {Act(FIGHT_ACTION_DEAD, {0}), Shield(1), Shield(2)}), Frame(0, {Shield(3)})}));
  Go(0.3f);
  EXPECT_EQ(shields, std::vector{0});  // the death
}

TEST_F(Replay, NonsenseCostsOnlyItsReport) {
  // A fixed seed makes a failure repeatable.
  engine::Random::Seed(7);
  const auto wild = [] {
    // Mixes ids that exist with some that do not and with both ends of int. The smallest is
    // written as a subtraction because 2147483648 does not fit into an int.
    constexpr int kNumbers[] = {0, 1, -1, 2, 7, 99, 100101, 2147483647, -2147483647 - 1, 1000000};
    return kNumbers[engine::Random::Range(0, static_cast<int>(std::size(kNumbers)))];
  };
  std::vector<PBProto::Frame> frames;
  for (int i = 0; i < 60; ++i) {
    std::vector<PBProto::FightAction> actions;
    for (int k = 0; k < 20; ++k) {
      std::vector<int> numbers(static_cast<std::size_t>(engine::Random::Range(0, 9)));
      for (int& number : numbers) number = wild();
      const auto type = static_cast<PBProto::EFightActionType>(engine::Random::Range(0, 121));
      actions.push_back(
          Act(type, std::move(numbers), engine::Random::Range(0, 9), engine::Random::Range(0, 9), wild()));
      actions.back().interrupt_walk_merge_type = wild();
    }
    // Every twentieth frame gets a wild time, which may lie before its neighbours or far beyond
    // them. The others reach 58, or 11.6 seconds, so the 30 seconds below are plenty.
    frames.push_back(Frame(i % 20 == 19 ? wild() : i, std::move(actions)));
    frames.back().actorState.push_back({{}, wild(), wild(), wild(), wild(), wild(), wild(), wild(), wild()});
  }
  Begin(Report(std::move(frames)));
  Go(30, 0.2f);
  EXPECT_FALSE(replay().isFighting());
}

TEST_F(Replay, AFightThatNobodyCouldWatchOnlyShowsItsResult) {
  // Too many actions in one frame, too many frames, and too long a wait: 17,700 fifths of a second
  // are 3,540 seconds. Each must be refused before its first shield is played.
  const std::vector<PBProto::Frame> reports[] = {
      {Frame(0, std::vector<PBProto::FightAction>(150'000, Shield(1)))},
      std::vector<PBProto::Frame>(49'000, Frame(0, {Shield(1)})),
      {Frame(17'700, {Shield(1)})},  // after 59 minutes
  };
  for (const auto& frames : reports) {
    replay().Clear(true);
    Begin(Report(frames));
    Go(0.1f);
    EXPECT_FALSE(replay().isFighting());
    EXPECT_TRUE(shields.empty());
  }
  EXPECT_EQ(log.Count("too long to be played"), 2);
}

TEST_F(Replay, AFloodOfFightersBuffsAndBulletsEndsAtALimit) {
  AddBullets();
  std::vector<PBProto::FightAction> flood;
  for (int i = 1000; i < 4000; ++i) {
    flood.push_back(Act(FIGHT_ACTION_INSERT_BUFF, {i, 1, 9000, 1}));
    flood.push_back(Act(FIGHT_ACTION_ADD_BULLET, {91, i}));
    flood.push_back(Act(FIGHT_CLONE_ACTOR, {i, 0, 0, 0, 103}));
    // The offset keeps landmarks, from 11,000 on, apart from the clones, which end at 3,999, so
    // that no entity is turned away for a double id.
    flood.push_back(Act(FIGHT_ADD_LANDMARK, {i + 10'000, 0, 0}));
  }
  // The second frame, due at 50 seconds, keeps the fight going, so the counts are taken before its
  // end can clear anything away. The flood has 12,000 actions.
  Begin(Report({Frame(0, std::move(flood)), Frame(250, {})}));
  Go(0.1f);
  std::size_t buffs = 0;
  Character(7).buffMgr()->Foreach([&](Buff::BuffInfo&) { ++buffs; });
  EXPECT_EQ(buffs, 500u);
  EXPECT_EQ(Entity::BulletManager::GetInstance().count(), 500u);
  // Clones and landmarks share this limit with the fighters who were there before.
  EXPECT_EQ(entities().entityList().size(), 500u);
}

}  // namespace
}  // namespace Game::Logic::Fight
