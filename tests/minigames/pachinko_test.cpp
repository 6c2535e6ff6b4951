/*
 * Lets balls fall through the pachinko board and the spring tube beside it, and checks where they
 * end. Drop puts a ball above a chosen slot and runs frames until none is active, after which the
 * ball knows its slot and the board has compared it with the expected one. Wait serves the tube,
 * whose throws depend on the timer manager: it moves the timers and the scene on together. Other
 * tests shoot many balls, or take balls and the tube away while they are still in use.
 */
#include "common/time/timer_manager.h"
#include "engine/random.h"
#include "minigames/pachinko/fake_pachinko_manager.h"
#include "minigames/pachinko/pachinko_ball.h"
#include "minigames/pachinko/pachinko_manager.h"
#include "tests/minigames/board.h"

namespace Game::Logic::Pachinko {
namespace {

/// The chestnut tree of the sample game.
class Pachinko : public support::Board {
 protected:
  // The members are ready before this body runs, so stage_ can be loaded from, though it is
  // declared last.
  Pachinko() {
    engine::SceneObject& scene = engine::Scene::Clone(stage_.Load<engine::SceneObject>());
    board = scene.GetBelow<PachinkoManager>(true);
    tube = scene.GetBelow<FakePachinkoManager>(true);
    Frames(1);
  }
  /// Right above a slot.
  PachinkoBall& Drop(int slot, const std::string& expected) {
    PachinkoBall& ball = *board->CreateBall();
    const auto* const basket = board->transform().Find("RewardBg/rewardbg_" + std::to_string(slot));
    ball.transform().SetPosition(basket->position() + Vector3{0, 0.6f, 0});
    // Expected slot first, then a comma and a text that goes along with it; it must be set before
    // the frames in which the ball lands.
    ball.DataStr = expected;
    FramesUntil([this] { return !board->HasActivitedBall(); });
    return ball;
  }

  static void Wait(int frames) {
    for (int i = 0; i < frames; ++i) {
      // Hands the timers 0.05 seconds for each frame, so Wait(40) moves them on by 2 seconds.
      Common::TimerManager::GetInstance().UpdateFrame(0.05f);
      Frames(1);
    }
  }

  engine::Ptr<PachinkoManager> board;
  engine::Ptr<FakePachinkoManager> tube;

 private:
  assets::PackagedArchive stage_{"prefab/avatarscene/pachinko"};
};

TEST_F(Pachinko, ComparesWhereBallsLandWithWhatWasExpected) {
  // Expected in 3 and landed in 5: the number before the comma is replaced and the rest is kept,
  // so "3,abc" leads to "5,abc".
  EXPECT_EQ(Drop(5, "3,abc").CollisionIndex, 5);
  EXPECT_EQ(board->erroDic, (std::map<std::string, std::string>{{"3,abc", "5,abc"}}));
  Drop(6, "3,abc");
  EXPECT_EQ(board->erroDic["3,abc"], "5,abc") << "only the first time";
  // Without a comma the whole text is kept behind the slot, which gives "2,4".
  Drop(2, "4");
  EXPECT_EQ(board->erroDic["4"], "2,4");
  // A ball that lands as expected leaves no entry, and neither does a text that names no slot, so
  // two entries remain.
  Drop(4, "4,x");
  Drop(1, "");
  Drop(1, "somewhere");
  EXPECT_EQ(board->erroDic.size(), 2u);
}

TEST_F(Pachinko, TheFirstPrizeOfASlotCounts) {
  // The three lists give their slots the values 4, 3 and 1. Slot 4 stands in the first two and
  // keeps the 4 of the first; slot 9 is reported and left out.
  board->ResetHolePos({4}, {4, 2, 9}, {1});
  EXPECT_EQ(board->rewardPosDic, (std::map<int, int>{{1, 1}, {2, 3}, {4, 4}}));
  EXPECT_TRUE(log.Has("the pachinko board has no slot 9"));
}

/// Each ball comes to rest in a slot, and the frames make no difference to where.
TEST_F(Pachinko, EveryBallLands) {
  std::vector<std::vector<int>> slots;
  for (const int rate : {60, 30}) {
    // Seeded anew for each rate, so both runs shoot with the same strengths.
    engine::Random::Seed(4);
    slots.emplace_back();
    for (int i = 0; i < 40; ++i) {
      PachinkoBall& ball = *board->CreateBall();
      ball.ResetBall();
      ball.transform().SetRotation({});
      board->Shoot(&ball, i % 5, engine::Random::Range(200.0f, 700.0f));
      // Gives each ball 20 seconds whatever the rate: 1200 frames at 60, and 600 at 30.
      for (int frame = 0; frame < 20 * rate && board->HasActivitedBall(); ++frame) {
        Frames(1, 1.0f / static_cast<float>(rate));
      }
      ASSERT_FALSE(board->HasActivitedBall())
          << "it is stuck at " << ball.transform().position().x << ", " << ball.transform().position().y;
      slots.back().push_back(ball.CollisionIndex);
      ASSERT_GE(ball.CollisionIndex, 1);
    }
  }
  EXPECT_EQ(slots[0], slots[1]);
}

/// Ends all balls when its own rests.
struct Ending final : engine::Component {
  // Called while the ball is being switched off, so the board's balls change under whoever is
  // doing that.
  void OnDisable() override { object().GetInParents<PachinkoManager>()->DestroyBalls(); }
};

TEST_F(Pachinko, WhoeverHearsThatABallRestsMayTakeAllAway) {
  // Made before the template gets Ending. As this ball stays active, the wait in Drop can end only
  // if DestroyBalls has really been called.
  board->CreateBall()->rd = nullptr;  // it never rests
  board->templateBall->Add<Ending>();
  Drop(5, "");
}

TEST_F(Pachinko, NoneRestsBetweenTwoSlots) {
  for (int slot = 1; slot < 7; ++slot) {
    PachinkoBall& ball = *board->CreateBall();
    ball.ResetBall();
    const auto* const basket = board->transform().Find("RewardBg/rewardbg_" + std::to_string(slot));
    // Begins near the wall between two slots, a little further right each time: for slot 3 it is
    // 1.23 to the right, and the ball has to end in slot 4.
    ball.transform().SetPosition(basket->position() + Vector3{1.2f + 0.01f * static_cast<float>(slot), 1.5f, 0});
    FramesUntil([this] { return !board->HasActivitedBall(); });
    EXPECT_EQ(ball.CollisionIndex, slot + 1);
  }
}

TEST_F(Pachinko, TheSpringThrowsWhatHasSettled) {
  tube->GreneraBall(3);
  // Too early: the balls are not at rest yet. After the wait they sleep and none has reached the
  // top, so this pull has thrown nothing.
  tube->ShootFakeBall(1);
  EXPECT_FALSE(tube->GetAllFakeBallIsSleeping());
  Wait(40);
  EXPECT_TRUE(tube->GetAllFakeBallIsSleeping());
  EXPECT_FALSE(tube->GetAllFakeBallIsArriveToTop());
  // Strengths outside 0 to 2 must do no harm.
  tube->ShootFakeBall(7);
  tube->ShootFakeBall(-1);
  for (int strength = 0; strength < 3; ++strength) {
    tube->GreneraBall(3);
    Wait(40);
    tube->ShootFakeBall(strength);
    Wait(80);
    EXPECT_TRUE(tube->GetAllFakeBallIsArriveToTop()) << "pull " << strength;
  }
  for (const int frames : {2, 11, 14}) {  // before the spring throws them, and on their way up
    tube->GreneraBall(3);
    Wait(40);
    tube->ShootFakeBall(2);
    Wait(frames);
    // New balls come while a throw is still going on. What remains of that throw must neither take
    // them along nor leave old ones in the list.
    tube->GreneraBall(3);
    Wait(60);
    EXPECT_EQ(tube->activitedBallList.size(), 3u) << "new ones lie on the spring, after " << frames;
  }
  tube->ShootFakeBall(2);
  // The tube goes right after a pull; the wait then lets timers run that must not reach it any
  // more.
  tube->object().DestroyNow();
  Wait(20);
}

}  // namespace
}  // namespace Game::Logic::Pachinko
