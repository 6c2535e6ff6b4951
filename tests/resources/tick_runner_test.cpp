/*
 * Drives TickRunner by hand: the test clock is moved on and one pass is run, so every delay is
 * exact and no real time passes. Tickers and the timers built on them are added, removed and
 * destroyed from inside their own callbacks, as these are the cases where a pass could go wrong. A
 * last test checks the folders that asset names are put under.
 */
#include "resources/tick_runner.h"

#include "resources/assets/loader_path_manager.h"
#include "resources/enter_frame_timer.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

class Ticks : public support::World {
 protected:
  /// One frame of so many milliseconds, then a pass.
  static void Pass(int milliseconds) {
    engine::Clock::Advance(static_cast<float>(milliseconds) / 1000);
    TickRunner::GetInstance().Update();
  }

  struct Ticker final : ITicker {
    void OnTick() override {
      ++ticks;
      // The function is taken out before it is called, so it runs once and may itself set a new
      // one.
      if (then) std::exchange(then, nullptr)();
    }
    int ticks = 0;
    std::function<void()> then;
  };
};

TEST_F(Ticks, ComeInEveryPassOrAfterTheirDelay) {
  TickRunner& runner = TickRunner::GetInstance();
  Ticker every, slow, late;
  auto shortLived = std::make_unique<Ticker>();
  runner.AddTicker(&every, -1);
  runner.AddTicker(&slow, 1);
  runner.AddTicker(&slow, 500);  // the same entry with another delay
  runner.AddTicker(shortLived.get(), -1);
  // Both happen in the middle of a pass. The new ticker gets its tick in that same pass, hence the
  // sum of 2, and the destroyed one must not be called any more.
  every.then = [&] {
    runner.AddTicker(&late, -1);
    shortLived = nullptr;
  };
  Pass(300);
  EXPECT_EQ(every.ticks + late.ticks, 2);
  EXPECT_EQ(slow.ticks, 0);
  // With a delay of 500, the passes at 300, 600, 900 and 1200 milliseconds make slow tick at 600
  // and at 1200.
  Pass(300);
  EXPECT_EQ(slow.ticks, 1);
  // Removing itself during its third tick leaves the count at 3 in the pass after.
  every.then = [&] { runner.RemoveTicker(&every); };
  Pass(300);
  Pass(300);
  EXPECT_EQ(every.ticks, 3);
  EXPECT_FALSE(runner.HasTicker(&every));
  EXPECT_EQ(slow.ticks, 2);
}

TEST_F(Ticks, TimersMakeUpForWhatTheyMissed) {
  // At ten million seconds a float moves in steps of a whole second, so a timer that kept its
  // times in one would lose these milliseconds.
  engine::Clock::Advance(10'000'000);  // also after days
  int fired = 0, completed = 0;
  EnterFrameTimer timer(100, 3);
  timer.onTimer = [&] { ++fired; };
  timer.onComplete = [&] { ++completed; };
  timer.Start();
  // At 251 two intervals of 100 have passed and both are made up in one pass. At 281 nothing is
  // due; at 311 the third fires and completes the timer.
  Pass(251);
  EXPECT_EQ(fired, 2);
  Pass(30);
  EXPECT_EQ(fired, 2);
  Pass(30);
  EXPECT_EQ(fired + completed, 4);
  EXPECT_FALSE(timer.Running());

  timer.RepeatCount = 1;
  timer.onComplete = [&] { timer.Start(); };
  fired = 0;
  timer.Start();
  // Five intervals have gone by, but the restart from onComplete counts from now and takes over
  // none of them.
  Pass(500);
  EXPECT_EQ(fired, 1);  // it begins anew
}

TEST_F(Ticks, ATimeOutMayStartTheNextOne) {
  int calls = 0;
  std::unique_ptr<EnterFrameTimer> timer;
  std::function<void()> again = [&] {
    ++calls;
    // Assigning destroys the timer whose callback is running. A delay of 0 waits for the next
    // pass, otherwise this would never end.
    timer = EnterFrameTimer::SetTimeOut(0, again);
  };
  again();
  Pass(10);
  EXPECT_EQ(calls, 2);  // once in each pass
  Pass(10);
  EXPECT_EQ(calls, 3);
}

TEST_F(Ticks, AssetsAreNamedUnderTheirFolders) {
  const support::LogCapture log;
  LoaderPathManager::Init();
  LoaderPathManager::Register(EResourceType::UIPanel, "other/");
  // The second registration is refused with a message and the first folder stays in force.
  EXPECT_TRUE(log.Has("重复注册无效：UIPanel"));
  EXPECT_EQ(LoaderPathManager::GetAssetPath("xyz", EResourceType::UIPanel), "UI/Panel/xyz");
  // A type without a folder gives the bare name.
  EXPECT_EQ(LoaderPathManager::GetAssetPath("xyz", EResourceType::Material), "xyz");
}

}  // namespace
}  // namespace Game::Common
