/*
 * Plays the pinball table, partly by touch and partly by calling its rules directly. The fixture
 * shows the table with a random layout and a fixed seed; Place sets a single thing on it, Ball
 * chooses the ball, and Shoot pulls and lets go. Where touches are used, the manager has to be in
 * WaitingAim first, then goes through Running and Finished and comes round again, so tests rest
 * some frames before they shoot. Long runs check that each game ends, that the frame rate does not
 * matter and that the table may vanish during its own events.
 */
#include "minigames/pinball/pinball_manager.h"

#include "common/events/client_event_manager.h"
#include "engine/audio/audio.h"
#include "engine/graphics/renderer.h"
#include "engine/random.h"
#include "minigames/pinball/pinball_fight_control.h"
#include "tests/minigames/board.h"

namespace Game::Logic {
namespace {

using State = PinballManager::State;

/// The table of the sample game, which plays by itself.
class Pinball : public support::Board {
 protected:
  Pinball() {
    engine::SceneObject& scene = Show("pinball");
    game = scene.GetBelow<PinballManager>(true);
    // Must be set before the first frames run, in which the table is set out.
    game->randomLayout = true;
    engine::Random::Seed(7);
    // Drops what loading has logged, so that tests find their own messages.
    log.lines.clear();
  }

  PinballObject& Place(int kind, engine::Vector3 at) {
    // Kinds count from 0 here, while SetEnemyLayout counts them from 1 and refuses 0.
    game->layoutEnemy = {{at.x, at.y, kind, 0}};
    game->ApplyEnemyLayout();
    return *game->ballEnemyList.back();
  }
  PinballBullet& Ball(int kind) {
    game->SetBullet(kind);
    return *game->bulletNow;
  }
  /// Pulls back and lets go; the ball flies the other way.
  void Shoot(engine::Vector3 pull) {
    // The place from which the ball is pulled. A pull of {0, -1.2} ends below it, and the ball
    // flies straight up.
    const Vector3 start{0, -2.5f, 0};
    Press(start);
    Move(start + pull);
    Release(start + pull);
  }

  engine::Ptr<PinballManager> game;
};

TEST_F(Pinball, CountsCellsFromTheTopWhereScriptsDo) {
  game->gridNum = {11, 5};
  PinballObject& toad = *game->objEnemyTmplList[1];
  ASSERT_EQ(toad.gridSize.x, 2);
  toad.gridSize = {2, 2};
  // With 5 rows, the toad of two by two cells in the upper left corner covers rows 3 and 4 from
  // below and columns 0 and 1, so its middle is at 0.5 and 3.5. The second one stands in row 4
  // from the top, which is 0 from below.
  game->SetEnemyLayout({{0, 0, 2, 41}, {10, 4, 1, 42}});
  ASSERT_EQ(game->layoutEnemy.size(), 2u);
  EXPECT_EQ(game->layoutEnemy[0].x, 0.5f);
  EXPECT_EQ(game->layoutEnemy[0].y, 3.5f);
  EXPECT_EQ(game->layoutEnemy[1].y, 0);
  EXPECT_EQ(game->ballEnemyList[1]->unitId, 42);

  // In turn: kinds that do not exist, a toad two cells wide in the last of 11 columns, a row below
  // the last, a column before the first, and numbers that are no cell at all.
  for (const PinballManager::XYIndex wrong : {PinballManager::XYIndex{0, 0, 0, 0},
                                              {0, 0, 7, 0},
                                              {10, 0, 2, 0},
                                              {0, 5, 1, 0},
                                              {-1, 0, 1, 0},
                                              {NAN, 0, 1, 0},
                                              {1e30f, 0, 1, 0}}) {
    game->SetEnemyLayout({wrong});
    EXPECT_TRUE(game->ballEnemyList.empty());
    EXPECT_TRUE(log.Has("nothing can stand on the pinball table"));
    log.lines.clear();
  }
}

TEST_F(Pinball, TakesStrengthAndSpeedAsTheTablesOfLossesSay) {
  // Calls the rule for a hit directly, without physics in between, and returns the speed that is
  // left.
  const auto hit = [&](PinballBullet& ball, PinballObject& thing, float speed) {
    ball.rigid->velocity = {0, speed};
    game->OnCilid(&ball, &thing, nullptr);
    return ball.rigid->velocity.y;
  };
  // Rows are found by the type of the thing that is hit: the mossling reads row 1 and the mushroom
  // row 5. A negative loss makes the ball faster.
  game->speedLossRatio.assign(15, {0, 0, 0, 0});
  game->speedLossRatio[1] = {0.5f, 0, 0, 0};
  game->speedLossRatio[5] = {-0.1f, 0, 0, 0};
  // Used instead of the other table when the hit destroys the thing: 10 becomes 9.
  game->speedLossRatioDestroy.assign(15, 0.1f);
  PinballBullet& ball = Ball(0);
  int destroyed = 0;
  // Adds 1 just for things that are still active, so the event has to come before the thing is
  // switched off.
  Common::ClientEventManager::GetInstance().RegisterEvent(
      Common::GEOnPinballObjectDestroy,
      [&](const Common::ClientEvent& event) { destroyed += event.GetParameter<PinballObject*>(0)->object().active(); });

  PinballObject& mossling = Place(0, {1, 1, 0});
  mossling.SetParam(2);
  // Makes a trigger of whatever the next hit would destroy. With two points left the mossling
  // stays solid for now.
  game->CheckWillDieOnHit();
  EXPECT_FALSE(mossling.collid->trigger);
  EXPECT_FLOAT_EQ(hit(ball, mossling, 10), 5);
  EXPECT_TRUE(mossling.collid->trigger) << "the next hit passes through";
  EXPECT_EQ(mossling.mr->sharedMaterial(), mossling.matHalfHP.get());
  EXPECT_FLOAT_EQ(hit(ball, mossling, 10), 9);
  EXPECT_EQ(destroyed, 1);
  EXPECT_FALSE(mossling.object().active());
  EXPECT_FLOAT_EQ(hit(ball, mossling, 10), 10) << "it was destroyed in this very step";
  EXPECT_TRUE(log.Has("collid after destroy"));

  PinballObject& mushroom = Place(4, {1, 1, 0});
  // A tenth more than 58 would be 63.8, which is cut to 60.
  EXPECT_FLOAT_EQ(hit(ball, mushroom, 58), 60) << "the limit";
  // Enough points to outlast the hits that follow.
  mushroom.SetParam(100);
  mushroom.typeID = 2;
  // The limit holds for a speed that a hit raises; a ball that is already faster is not slowed
  // down to it.
  EXPECT_FLOAT_EQ(hit(ball, mushroom, 80), 80) << "nothing is lost, whatever the speed";
  mushroom.typeID = 99;
  EXPECT_FLOAT_EQ(hit(ball, mushroom, 10), 10) << "a type that the tables do not have";
  game->audioColid->SetTime(0.1f);  // the last hit is still heard
  hit(ball, mushroom, 10);
  EXPECT_EQ(game->audioColid->time(), 0) << "the next one is silent";
}

TEST_F(Pinball, ABallHitsOnceHoweverSlowItIs) {
  Rest(3);  // until the table is set out
  for (const float speed : {0.5f, 0.8f, 3.0f}) {
    // With two points the mossling survives one hit and turns into a trigger, so a slow ball still
    // lies over it afterwards. A second count would destroy it.
    const PinballObject& mossling = Place(0, {5, 2, 0});
    ASSERT_EQ(mossling.hp, 2);
    PinballBullet& ball = Ball(0);
    ball.transform().SetPosition(mossling.transform().position() - Vector3{0, 1, 0});
    // Sets the speed again before each step, since the ball would brake and might not arrive;
    // stops as soon as a point is lost.
    for (int i = 0; i < 200 && mossling.hp == 2; ++i) ball.rigid->velocity = {0, speed}, Rest(1);
    // Time enough for a second hit, which must not come.
    Rest(30);
    EXPECT_EQ(mossling.hp, 1) << "at " << speed;
  }
}

TEST_F(Pinball, BrakesByPhases) {
  PinballBullet& ball = Ball(0);
  // Pairs of a share of the launch speed and the friction above it. With a launch at 10 the bounds
  // are 3 and 6, and a speed right at a bound takes the lower phase: 6 brakes with 2 and not with
  // 4.
  ball.phaseList = {{0, 1}, {0.3f, 2}, {0.6f, 4}};
  ball.Launch_Speed = 10;
  for (const auto& [speed, friction] : {std::pair{10.0f, 4.0f}, {6.0f, 2.0f}, {3.0f, 1.0f}, {0.01f, 1.0f}}) {
    ball.rigid->velocity = {speed, 0};
    ball.OnFixedUpdate();
    // One step takes friction times 0.02 away, and 0.01 ends at 0 instead of turning round.
    EXPECT_FLOAT_EQ(ball.speed(), std::max(speed - friction * 0.02f, 0.0f)) << "at " << speed;
  }
}

TEST_F(Pinball, ABallMayBeAPartOfItself) {
  PinballBullet& ball = Ball(PinballBullet::kSplit);
  // The ball is in its own list, so passing strength or speed on to the parts must not go round
  // for ever.
  ball.subList = {&ball};
  ball.SetParam({.atk = 7, .phaseList = {}});
  ball.FireBullet({0, 1, 0}, 5);
  EXPECT_EQ(ball.atk, 7);
  EXPECT_FLOAT_EQ(ball.speed(), 5);
}

TEST_F(Pinball, TheAimTurnsAtWhatThrowsBack) {
  Rest(3);  // until the table is set out
  game->ClearEnemy();
  Frames(1);
  AimLine& aim = *game->aimLineList[0];
  aim.object().SetActive(true);
  const float wall = -4.75f;  // the lower edge of the board
  // The middle starts 1.25 above the wall and the ball has a radius of 0.25, so it touches after
  // 1. Of the length of 3, 2 remain for the way back, and a third part is not needed.
  aim.SetPosRotLength(3, {0, wall + 1.25f, 0}, {0, -1, 0}, 3, 0.25f, 1);
  EXPECT_NEAR(aim.hitLen, 1, 0.02f);
  EXPECT_TRUE(aim.lineT[1]->object().active());
  EXPECT_FALSE(aim.lineT[2]->object().active());
  const float tile = aim.lineR[0]->transform().localScale.x;
  // A part is drawn in whole tiles, so its length is rounded down to a multiple of one tile.
  EXPECT_NEAR(aim.lineT[0]->localScale.y, std::floor(1 / tile) * tile, 1e-3f);
  // One tile more or less is allowed, because the small error of the first part can tip the
  // rounding here.
  EXPECT_NEAR(aim.lineT[1]->localScale.y, std::floor(2 / tile) * tile, tile + 1e-3f);

  PinballObject& mossling = Place(0, {5, 2, 0});  // in the middle, above the launch point
  // The last argument is the strength of the ball. With all points of the mossling it goes through
  // and the line does not turn; with half of them the mossling stays and throws it back.
  aim.SetPosRotLength(3, {0, -2, 0}, {0, 1, 0}, 4, 0.25f, mossling.hp);
  EXPECT_FALSE(aim.lineT[1]->object().active()) << "the hit would destroy it";
  aim.SetPosRotLength(3, {0, -2, 0}, {0, 1, 0}, 4, 0.25f, mossling.hp / 2);
  EXPECT_TRUE(aim.lineT[1]->object().active());
}

TEST_F(Pinball, APullShootsAndAShortOneDoesNot) {
  int fired = 0;
  Common::ClientEventManager::GetInstance().RegisterEvent(Common::GEOnPinballFireValidating,
                                                          [&](const auto&) { ++fired; });
  Rest(3);
  ASSERT_EQ(game->state, State::WaitingAim);
  // A pull of 0.1 is too short, and the table keeps waiting.
  Shoot({0, -0.1f, 0});
  EXPECT_EQ(game->state, State::WaitingAim);
  EXPECT_EQ(fired, 0);
  Press({0, 3, 0});
  EXPECT_EQ(game->state, State::WaitingAim) << "among the monsters";
  Release({0, 3, 0});

  const PinballBullet& ball = *game->bulletNow;
  // A pull of 1.2 lies halfway, so the speed is the mean of the least and the greatest.
  Shoot({0, -1.2f, 0});
  EXPECT_EQ(fired, 1);
  EXPECT_NEAR(game->bulletInitSpeed, (ball.Velocity_Min + ball.Velocity_Max) / 2, 0.2f);
  EXPECT_NEAR(game->bulletDir.y, 1, 1e-3f);
  Rest(1);
  EXPECT_EQ(game->state, State::Running);

  // Puts the table back by hand rather than waiting for the game to end.
  game->SetState(static_cast<int>(State::WaitingAim));
  Shoot({0, -20, 0});  // far out of the window
  EXPECT_NEAR(game->bulletDir.y, 1, 1e-3f);
}

/// The ball's way depends on the touches alone, and not on how often they are seen.
TEST_F(Pinball, IsTheSameGameAtAnyFrameRate) {
  std::vector<std::string> ends;
  for (const int rate : {60, 30}) {
    game->SetState(static_cast<int>(State::Init));
    frameSeconds = 0.1f;  // until it waits
    Rest(4);
    // Seeded after the table has been set out, so that both rates begin the shot with the same
    // numbers.
    engine::Random::Seed(3);
    std::vector<PinballManager::XYIndex> layout;
    // Two rows of ten with a free row between them: number 13 stands in column 3 and row 13 / 10 *
    // 2 = 2.
    for (int i = 0; i < 20; ++i) layout.push_back({static_cast<float>(i % 10), static_cast<float>(i / 10 * 2), 1, i});
    game->SetEnemyLayout(layout);
    frameSeconds = 1.0f / static_cast<float>(rate);
    Shoot({0.5f, -1.5f, 0});
    // Two seconds at either rate, after which both tables must look alike.
    Rest(rate * 2);
    std::string left;
    // One entry for each thing: its points, or a dash if it is gone.
    for (const auto& thing : game->ballEnemyList) left += thing->object().active() ? std::to_string(thing->hp) : "-";
    ends.push_back(left);
    for (int i = 0; i < rate * 60 && game->state != State::Init; ++i) Rest(1);
  }
  EXPECT_EQ(ends[0], ends[1]);
}

TEST_F(Pinball, EveryGameEndsAndNothingLeavesTheTable) {
  frameSeconds = 0.05f;
  for (int round = 0; round < 1000; ++round) {
    SCOPED_TRACE(round);
    for (int i = 0; i < 20 && game->state != State::WaitingAim; ++i) Rest(1);
    ASSERT_EQ(game->state, State::WaitingAim);
    Shoot({engine::Random::Range(-2.0f, 2.0f), engine::Random::Range(-2.0f, 0.5f), 0});
    // Some of these pulls are too short or go the wrong way and shoot nothing; the round is over
    // then.
    if (game->state == State::WaitingAim) continue;
    // 1200 frames of 0.05 seconds give the ball a minute to come to rest.
    for (int i = 0; i < 1200 && game->state != State::Finished; ++i) {
      Rest(1);
      const Vector3 at = game->bulletNow->transform().position();
      // Checked after every step, because a ball that leaves the table and comes back would not be
      // noticed at the end.
      ASSERT_TRUE(std::abs(at.x) < 6.5f && at.y > -4.9f && at.y < 3.7f) << at.x << " " << at.y;
    }
    ASSERT_EQ(game->state, State::Finished)
        << "it rolls for ever at " << game->bulletNow->transform().position().x << ", "
        << game->bulletNow->transform().position().y << " with " << game->bulletNow->speed();
    Rest(25);
  }
}

TEST_F(Pinball, ScriptsChangeHowFiguresOfTheShowFly) {
  const auto& stage = *game->transform().root().object().GetBelow<PinballFightControl>(true);
  // Lets the script reach the very object that is checked below.
  PinballFightControl::instance = const_cast<PinballFightControl*>(&stage);
  Run(R"(
    local stage = Game.Logic.PinballFightControl.instance
    stage.heroFlyTime = 3
    stage.flySpeedCurve = {Engine.Key(), stage.heorFlySpeedCurve[2]})");
  EXPECT_EQ(stage.GetActorFlyTime(PinBallActor::kHero), 3);
  // The hero's time has changed, and the other actor keeps its own.
  EXPECT_EQ(stage.GetActorFlyTime(2), 1.2f);
  EXPECT_EQ(stage.GetActorSpeedCurve(2).size(), 2u);
}

TEST_F(Pinball, MayBeClosedInAnyOfItsEvents) {
  for (const int event :
       {Common::GEOnPinballFireValidating, Common::GEOnPinballObjectDestroy, Common::GEOnPinballFinish}) {
    SCOPED_TRACE(event);
    engine::SceneObject& scene = Show("pinball");
    game = scene.GetBelow<PinballManager>(true);
    game->randomLayout = true;
    bool isClosed = false;
    Common::ClientEventManager::GetInstance().RegisterEvent(event, [&](const auto&) {
      isClosed = true;
      // The event may come again after the table has gone, and then there is nothing left to
      // destroy.
      if (game) game->transform().root().object().DestroyNow();
    });
    frameSeconds = 0.05f;
    for (int round = 0; round < 20 && !isClosed; ++round) {
      Rest(30);
      // The rest above may have closed the table already.
      if (game) Shoot({engine::Random::Range(-1.0f, 1.0f), -2, 0});
      // isClosed has to be asked first, since game points to nothing once the table is closed.
      for (int i = 0; i < 400 && !isClosed && game->state != State::Init; ++i) Rest(1);
    }
    EXPECT_TRUE(isClosed);
    EXPECT_FALSE(game);
    EXPECT_FALSE(PinballManager::instance);
    // Frames after the end, in which nothing may still reach for the table.
    Frames(3);
  }
}

}  // namespace
}  // namespace Game::Logic
