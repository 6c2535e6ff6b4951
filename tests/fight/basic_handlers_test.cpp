/*
 * Feeds single fight actions to their handlers through Play() and checks the fighter's hit points,
 * state, place and facing, the events sent and whether the action was accepted. Each action
 * carries a list of whole numbers whose meaning depends on its type and length; places and
 * directions are in thousandths of a unit. Where no target is given, fighter 1 acts on fighter 7.
 * Cases in a table often run on the same fighter, so their order matters. The later tests freeze
 * the game's clock and check who is told, and when it runs again.
 */
#include "common/settings/player_prefs_ex.h"
#include "engine/graphics/camera.h"
#include "entity/fsm/cs_move_manager.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "tests/fight/fixture.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Fight {
namespace {

using BasicHandlers = Arena;

TEST_F(BasicHandlers, HitPointsComeInTwoHalves) {
  Entity::CharacterEntity& hurt = Character(7);
  // The hit points are the high half times 2^32 plus the low half read without sign. In the first
  // case the second number is 5 and the eighth is 1, which gives 4294967296 + 5 = 4294967301. A
  // missing high half counts as 0, so -1 alone gives 4294967295. For FIGHT_MAX_HP the first pair
  // is the maximum and the second pair the current value.
  const struct {
    PBProto::EFightActionType type;
    std::vector<int> numbers;
    bool played;
    std::int64_t hp;
  } cases[] = {
      {FIGHT_ACTION_HURT, {10, 5, 0, 0, 0, 0, 0, 1}, true, 4294967301},
      {FIGHT_ACTION_HURT, {10, -1, 0, 0, 0}, true, 4294967295},
      {FIGHT_ACTION_HURT, {10, 3, 0, 0}, false, 4294967295},
      {FIGHT_ACTION_CURE, {10, 8}, true, 8},
      {FIGHT_ACTION_CURE, {10}, true, 8},
      {FIGHT_ACTION_SUCK_HP, {10, 9}, true, 9},
      {FIGHT_ACTION_BACK_DAMAGE, {10, 7}, true, 7},
      {FIGHT_MAX_HP, {20, 0, 6, 0}, true, 6},
      {FIGHT_MAX_HP, {0, 1, 0, 1}, true, 6},  // changes nothing
      {FIGHT_MAX_HP, {-1, 0, -2, 0}, true, 4294967294},
      {FIGHT_ACTION_HIT, {1, 2, 3}, false, 4294967294},
      {FIGHT_ACTION_DODGE, {}, true, 4294967294},
  };
  // Hit points carry over from case to case: one that is refused or changes nothing expects the
  // value of the case before it.
  for (const auto& each : cases) {
    EXPECT_EQ(Play(each.type, each.numbers), each.played) << static_cast<int>(each.type);
    EXPECT_EQ(hurt.hp, each.hp) << static_cast<int>(each.type);
  }
  // Left by the pair {-1, 0}; the actions after it do not touch the maximum.
  EXPECT_EQ(hurt.maxHp, 4294967295);
  // A blow on a missing target is refused and logged, while returned damage on the same target
  // counts as played.
  EXPECT_FALSE(Play(FIGHT_ACTION_HURT, {1, 1, 0, 0, 0}, 99));
  EXPECT_TRUE(log.Has("target is not exist.99"));
  EXPECT_TRUE(Play(FIGHT_ACTION_BACK_DAMAGE, {1, 1}, 99));
}

TEST_F(BasicHandlers, ABlowInterruptsOnlyWhoStands) {
  EXPECT_TRUE(Play(FIGHT_ACTION_HURT, {10, 90, 1, 0, 0}));
  EXPECT_EQ(Character(7).currentStateId(), ID::HIT);
  // The same kind of blow now meets a runner: its hit points may change, but the run goes on.
  Character(7).SetCurrentStateId(ID::RUN);
  EXPECT_TRUE(Play(FIGHT_ACTION_HURT, {10, 80, 1, 0, 0}));
  EXPECT_EQ(Character(7).currentStateId(), ID::RUN);
}

TEST_F(BasicHandlers, DeathIsAnnounced) {
  Listen({Common::GENoticeFightKill, Common::GEShowBattlePrompt});
  EXPECT_TRUE(Play(FIGHT_ACTION_DEAD, {1}));
  EXPECT_EQ(Character(7).currentStateId(), ID::DEATH);
  EXPECT_EQ(Character(7).deathReason, Entity::EDeathReason::Kill);
  EXPECT_EQ(Character(7).hp, 0);
  // The events are read after a short while, not right after the action.
  Live(0.3f);
  EXPECT_EQ(heard.ids, (std::vector<int>{Common::GENoticeFightKill, Common::GEShowBattlePrompt}));
  // Two pairs again, maximum first and then the current value, both 500 with a high half of 0.
  EXPECT_TRUE(Play(FIGHT_ACTION_RELIVE, {500, 0, 500, 0}));
  EXPECT_EQ(Character(7).currentStateId(), ID::RELIVE);
  EXPECT_EQ(Character(7).hp, 500);

  heard.ids.clear();
  // Target and attacker are both fighter 1. The kill is still announced, but the prompt is left
  // out.
  EXPECT_TRUE(Play(FIGHT_ACTION_DEAD, {0}, 1, 1));  // by its own hand
  Live(0.3f);
  EXPECT_EQ(heard.ids, std::vector<int>{Common::GENoticeFightKill});
  EXPECT_FALSE(Play(FIGHT_ENTER_RESURGENCE, {0, 0}, 99));
}

TEST_F(BasicHandlers, WhoComesBackShowsNoOldBlows) {
  Listen({Common::GEFloatText});
  Play(FIGHT_ACTION_HURT, {204, 0, 0, 0, 0});
  Play(FIGHT_ACTION_DEAD, {0});
  Go(0.5f);
  Play(FIGHT_ACTION_RELIVE, {50, 0, 50});
  Go(0.5f);
  // The blow of 204 must leave no text behind, since its victim died and came back; the one text
  // heard is the healing.
  ASSERT_EQ(heard.ids.size(), 1u);
  EXPECT_EQ(heard.last.at(2), core::Value("+50"));
}

TEST_F(BasicHandlers, WhoRunsAndThenWalksWithAnAnimationIsNotInItsOwnWay) {
  TreeAI::BehaviourTreeManager::GetInstance();
  Live(0.05f);
  Entity::CharacterEntity& walker = Character(7);
  walker.InitAIBehavior();  // who has a mind is walked around where it stands
  // The run has to come first: it is the change from one walk to the other that could leave the
  // walker's own obstacle standing in its path.
  EXPECT_TRUE(Play(FIGHT_ACTION_WALK, {1, 0, 0}));
  Live(0.3f);
  const engine::Vector3 start = walker.position;
  EXPECT_TRUE(Play(FIGHT_ACTION_WALK_WITH_ANIMATION, {100101, 4000, 0, 6000}));
  Live(0.5f);
  // Half a second at 4 units a second makes 2 units. Going around its own obstacle would leave the
  // walker short of that.
  EXPECT_NEAR(Distance(walker.position, start), 2, 0.1f);
}

TEST_F(BasicHandlers, OthersWalkAroundWhoeverGoesNowhere) {
  TreeAI::BehaviourTreeManager::GetInstance();
  Live(0.05f);
  Entity::CharacterEntity& fighter = Character(1);
  fighter.InitAIBehavior();
  const struct {
    PBProto::EFightActionType type;
    std::vector<int> numbers;
    int target;
    bool isInTheWay;
  } cases[] = {
      {FIGHT_ACTION_WALK, {1, 9000, 0}, 1, false},
      {FIGHT_ACTION_USE_SKILL, {100101, 0, 1}, 7, true},  // which calls it away from its run
      {FIGHT_ACTION_SKILL_WALK, {100101, 3000, 3000, 0, 1}, 1, false},
      {FIGHT_ACTION_WALK_WITH_ANIMATION, {1, 3000, 9000, 0}, 1, false},
      {FIGHT_ACTION_PASSIVE_WALK, {0, 3000, 9000, 0, 1}, 1, false},
  };
  // The cases build on each other: the skill in the second one ends the run begun in the first. An
  // enabled obstacle is what makes others walk around the fighter.
  for (const auto& [type, numbers, target, isInTheWay] : cases) {
    EXPECT_TRUE(Play(type, numbers, target));
    EXPECT_EQ(fighter.actorInstance()->navMeshObstacle()->enabled(), isInTheWay) << static_cast<int>(type);
  }
}

TEST_F(BasicHandlers, WalksLeadOnlyToOtherPlaces) {
  Entity::CharacterEntity& walker = Character(7);
  // The fighter stands at x = 7, so 7.05 is too near to start a run; the action is accepted all
  // the same.
  EXPECT_TRUE(Play(FIGHT_ACTION_WALK, {3, 7050, 0}));  // it stands there
  EXPECT_FALSE(Play(FIGHT_ACTION_WALK, {9000}));       // this leads nowhere
  EXPECT_EQ(walker.currentStateId(), ID::STAND);
  // The place may come with or without a number in front. Both lists mean (9, 2), which from (7,
  // 0) is 2 along x and 2 along z, hence a direction of 0.707 on each axis.
  for (const auto& numbers : {std::vector{9000, 2000}, {1, 9000, 2000}}) {
    // The first round leaves the walker running, so it must stand again for the second to prove
    // anything.
    walker.SetCurrentStateId(ID::STAND);
    EXPECT_TRUE(Play(FIGHT_ACTION_WALK, numbers));
    EXPECT_EQ(walker.currentStateId(), ID::RUN);
    EXPECT_NEAR(walker.direction().z, 0.707f, 0.001f);
  }
  EXPECT_TRUE(Play(FIGHT_ACTION_PASSIVE_WALK, {0, 3000, 1000, 0, 1}));
  EXPECT_EQ(walker.currentStateId(), ID::PASSIVE_MOVE);
  // Passing true forces the state. A frozen fighter accepts the push as played but stays frozen.
  walker.characterStateManager().SetCurrentID(ID::FROZEN, true);
  EXPECT_TRUE(Play(FIGHT_ACTION_PASSIVE_WALK, {0, 3000, 1000, 0, 1}));
  EXPECT_EQ(walker.currentStateId(), ID::FROZEN);
  EXPECT_FALSE(Play(FIGHT_ACTION_PASSIVE_WALK, {0, 3000}));

  EXPECT_TRUE(Play(FIGHT_ACTION_CHANGE_POSITION, {1500, -2000}));
  EXPECT_NEAR(engine::Distance(walker.position, {1.5f, 0, -2}), 0, 0.01f);
  EXPECT_FALSE(Play(FIGHT_ACTION_WALK, {1, 2, 3}, 99));
  EXPECT_TRUE(log.Has("WalkActionHandler-> CharacterEntity not exist.99"));
  // The dead are treated differently by the two handlers: a walk counts as played, a passive walk
  // is refused and logged.
  walker.characterStateManager().SetCurrentID(ID::DEATH, true);
  EXPECT_TRUE(Play(FIGHT_ACTION_WALK, {1, 2, 3}));
  EXPECT_FALSE(Play(FIGHT_ACTION_PASSIVE_WALK, {0, 1, 2, 3, 0}));
  EXPECT_TRUE(log.Has("7 character is death."));
}

TEST_F(BasicHandlers, AFigureGoesWhereverItsFighterIsPut) {
  const struct {
    std::vector<std::pair<PBProto::EFightActionType, std::vector<int>>> actions;
    Vector3 place;
  } cases[] = {
      {{{FIGHT_ACTION_CHANGE_POSITION, {1000, 5000}}}, {1, 0, 5}},
      {{{FIGHT_ACTION_WALK, {-8000, 0}}, {FIGHT_ACTION_CHANGE_POSITION, {1000, 5000}}}, {1, 0, 5}},
      {{{FIGHT_ACTION_WINKMOVE, {3000, 0, 500}}}, {3, 0, 0}},
      {{{FIGHT_ACTION_WALK, {-8000, 0}}, {FIGHT_ACTION_WINKMOVE, {3000, 0, 500}}}, {3, 0, 0}},
  };
  // Each case gets a new fighter, numbered from 21. The trace is taken before the increment and so
  // shows one less, 20 for fighter 21.
  for (int id = 20; const auto& [actions, place] : cases) {
    SCOPED_TRACE(id);
    Entity::CharacterEntity& fighter = Add(Record(++id));
    // The walks lead to x = -8, away from the final places, so a walk that outlived the next
    // action would show.
    fighter.SetPosition({-2, 0, 0});
    for (const auto& [type, numbers] : actions) {
      Play(type, numbers, id);
      // Twelve frames of 0.05 make 0.6 seconds for each action. The figure is compared in every
      // frame, since it could lag on the way and still end in the right place.
      for (int frame = 0; frame < 12; ++frame) {
        Go(0.05f);
        EXPECT_EQ(fighter.tran()->position(), fighter.position);
      }
    }
    EXPECT_LT(engine::Distance(fighter.position, place), 0.001f);
  }
}

TEST_F(BasicHandlers, TurnsAndThrows) {
  EXPECT_TRUE(Play(FIGHT_ACTION_ROTATE, {1000, 5000, 0}));
  // The numbers name a point, not a direction: from (1, 0) to (1, 5) is straight along z. Read as
  // a direction they would give about 0.98.
  EXPECT_NEAR(Character(1).direction().z, 1, 0.001f);
  // The result is false, yet the target has been turned.
  EXPECT_FALSE(Play(FIGHT_ACTION_BEAT_PULL, {0, 0, 0, 0, 0, 0}));
  EXPECT_NEAR(Character(7).direction().x, 1, 0.001f);  // away from number 1
  // With five numbers nothing turns; the sixth is needed to make fighter 7 face fighter 1.
  EXPECT_FALSE(Play(FIGHT_ACTION_BEAT_BACK, {0, 0, 0, 0, 0}));
  EXPECT_NEAR(Character(7).direction().x, 1, 0.001f);
  EXPECT_FALSE(Play(FIGHT_ACTION_BEAT_BACK, {0, 0, 0, 0, 0, 0}));
  EXPECT_NEAR(Character(7).direction().x, -1, 0.001f);
  EXPECT_TRUE(Play(FIGHT_ACTION_SKILL_WALK, {100101, 1000, 0, 0}, 1));  // it casts nothing
  EXPECT_FALSE(Play(FIGHT_ACTION_SKILL_WALK, {0, 1000, 0, 0}, 1));
}

class FreezeFrames : public Arena {
 protected:
  // Keeps the scale given at each freeze and a 0 for each release. The release throws after noting
  // it, so a manager that stopped at the first error would leave the second mover stuck.
  struct Mover final : engine::Object, IFreezeFrameBehaviour {
    void OnFreezeFrame(float scale) override { calls.push_back(scale); }
    void OnUnfreezeFrame() override {
      calls.push_back(0);
      throw std::runtime_error("stuck");
    }
    std::vector<float> calls;
  };
  static FreezeFrameManager& freeze() { return FreezeFrameManager::GetInstance(); }
};

TEST_F(FreezeFrames, StopTheGameButNotWhoStrikes) {
  PlayerPrefsEx::SetBattleSpeed(2);
  // The chosen battle speed reaches the clock with this event.
  Push(Common::GEFightPrepare);
  EXPECT_EQ(engine::Clock::timeScale, 2);
  Listen({Common::GEFreezeFrameStart, Common::GEFreezeFrameEnd});
  Mover first, second;
  freeze().AddFreezeFrameBehaviour(&first);
  freeze().FreezeFrame(0.5f);
  freeze().AddFreezeFrameBehaviour(&first);
  freeze().FreezeFrame(0.5f);  // ends the one that runs
  freeze().AddFreezeFrameBehaviour(&second);
  EXPECT_EQ(engine::Clock::timeScale, 0);
  EXPECT_TRUE(replay().isPaused());
  Go(0.2f);
  // After 0.2 seconds the freeze still holds and after 0.3 it is over, although 0.5 was asked for;
  // at speed 2 that fits 0.5 / 2 = 0.25.
  EXPECT_TRUE(freeze().IsFrozen());
  PlayerPrefsEx::SetBattleSpeed(3);  // from the end of the freeze on
  EXPECT_EQ(engine::Clock::timeScale, 0);
  Go(0.1f);
  EXPECT_EQ(engine::Clock::timeScale, 3);
  EXPECT_FALSE(replay().isPaused());
  // Being added twice brings one call, not two. The 2 is the speed at the time of the freeze, not
  // the 3 set during it.
  EXPECT_EQ(first.calls, (std::vector<float>{2, 0}));
  EXPECT_EQ(second.calls, (std::vector<float>{2, 0}));
  using namespace Common;
  // The second freeze announces its own start, but the first one, cut short, sends no end.
  EXPECT_EQ(heard.ids, (std::vector<int>{GEFreezeFrameStart, GEFreezeFrameStart, GEFreezeFrameEnd}));
  freeze().ClearFreezeFrame();
  EXPECT_EQ(heard.ids.back(), GEFreezeFrameEnd);
  EXPECT_EQ(engine::Clock::timeScale, 3);
  // The speed is a setting outside the fixture and would reach later tests.
  PlayerPrefsEx::SetBattleSpeed(1);
}

TEST_F(FreezeFrames, AreDrawnPlainlyWhereTheScriptsWantIt) {
  auto& eye = engine::Scene::Create("eye").Add<engine::Camera>();
  Common::TPCamera::GetInstance().mainCamera = &eye;
  FreezeFrameConfig::BlockMSAA = true;
  freeze().FreezeFrame(0.2f);
  EXPECT_FALSE(eye.antiAliasing);
  Go(0.3f);
  EXPECT_TRUE(eye.antiAliasing);
  // A static switch, put back for the tests that follow.
  FreezeFrameConfig::BlockMSAA = false;
}

TEST_F(FreezeFrames, BelongToActionsThatSaySo) {
  Row("ConfAction", 70, "is_stop_tick_show = 1, stop_tick_show_time = 0.4, stop_tick_show_animationid = 3");
  Row("ConfActionStopTickAnimation", 3, "effect_type = 0");
  // Refused for want of a second number; the next one is refused because action 1 has no freeze in
  // its row.
  EXPECT_FALSE(Play(FIGHT_STOP_TICK_SHOW, {70}));
  EXPECT_FALSE(Play(FIGHT_STOP_TICK_SHOW, {1, 7}));
  EXPECT_FALSE(freeze().IsFrozen());
  EXPECT_TRUE(Play(FIGHT_STOP_TICK_SHOW, {70, 7}));
  EXPECT_TRUE(freeze().IsFrozen());
  // The game stands still, but the one who strikes keeps a time scale of its own above 0.
  EXPECT_GT(Character(1).simulateTimeScale(), 0);
}

}  // namespace
}  // namespace Game::Logic::Fight
