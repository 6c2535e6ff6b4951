/*
 * Drives the timer manager and its wheel with simulated frames and records when callbacks come. A
 * timer has an interval, a total time (0 runs without end) and three callbacks, called on adding,
 * at each firing and at the end. Later tests call back into the manager from callbacks and from
 * destructors of what these hold, which must leave it usable.
 */
#include "common/time/timer_manager.h"

#include "engine/scene/graveyard.h"
#include "tests/support/world.h"

namespace Game::Common {
namespace {

struct Timers : support::World {
  TimerManager& manager = TimerManager::GetInstance();
  double now = 0;
  std::vector<double> calls;

  VoidDelegateWithObj Note() {
    return [this](const core::Value&) { calls.push_back(std::round(now * 100) / 100); };
  }
  void Run(double until, float frame = 0.05f) {
    while (now < until - 1e-6) {
      // Advanced before the update, so callbacks record the end of their frame. The tolerance in
      // the loop keeps rounding of the summed frames from adding one more.
      now += frame;
      manager.UpdateFrame(frame);
    }
  }
};

using Moments = std::vector<double>;

TEST_F(Timers, FireWhenTheirTimeHasPassed) {
  struct Case {
    float interval;
    double total;
    double until;
    Moments expected;
  };
  // Firing waits for a full step of 50 ms, so 0.12 s comes at 0.15. A total that is no multiple of
  // the interval ends with a shorter wait, from 3 to 3.5 s.
  const Case cases[] = {
      {0.1f, 0.1, 5, {0.1}},
      {0.12f, 0.12, 5, {0.15}},
      {0.02f, 0.02, 1, {0.05}},
      {1, 3.5, 10, {1, 2, 3, 3.5}},
      {1.5f, 0, 7, {1.5, 3, 4.5, 6}},
      {2.25f, 0, 10, {2.25, 4.5, 6.75, 9}},
      {8.15f, 8.15, 10, {8.15}},  // which are 8149 ms as a float
      {90, 0, 400, {90, 180, 270, 360}},
      {3600, 7200, 8000, {3600, 7200}},
  };
  for (const Case& c : cases) {
    HierarchicalTimerWheel fresh;
    now = 0;
    calls.clear();
    TimerTask* const task = ClassObjPool<TimerTask>::Get();
    task->Init(c.interval, c.total, nullptr, Note(), nullptr, {});
    ASSERT_TRUE(fresh.AddTimerTask(*task));
    while (now < c.until - 1e-6) {
      now += 0.05;
      fresh.OnUpdate(0.05f);
    }
    // Fatal, because the loop below indexes expected by the number of calls.
    ASSERT_EQ(calls.size(), c.expected.size()) << c.interval;
    for (std::size_t i = 0; i < calls.size(); ++i) EXPECT_NEAR(calls[i], c.expected[i], 0.051) << c.interval;
  }
}

TEST_F(Timers, ASecondAddedWithinASecondKeepsToTheWheelAfterwards) {
  manager.AddTimerTask(100, 0, nullptr, nullptr, nullptr);  // lets the time pass
  Run(0.5);
  // Added at 0.5 s, it first fires after a full second, at 1.5, and from then on at the wheel's
  // whole seconds, so the second wait is only 0.5 s.
  manager.AddTimerTask(1, 0, nullptr, Note(), nullptr);
  Run(4.2);
  EXPECT_EQ(calls, (Moments{1.5, 2, 3, 4}));
}

TEST_F(Timers, ALongFrameMakesThemLateButNotAFewAtOnce) {
  manager.AddTimerTask(0.05f, 0, nullptr, Note(), nullptr);
  manager.AddTimerTask(0.5f, 0.5, nullptr, Note(), nullptr);
  // One frame of 1 s spans 20 intervals of the short timer yet brings one call. Ten frames of 0.1
  // s then bring ten, and the 0.5 s timer one.
  Run(1, 1);
  EXPECT_EQ(calls.size(), 1u);
  Run(2, 0.1f);
  EXPECT_EQ(calls.size(), 1u + 10 + 1);
}

TEST_F(Timers, TimeWithoutTasksDoesNotCollect) {
  Run(100);
  manager.AddTimerTask(0.5f, 0.5, nullptr, Note(), nullptr);
  Run(101);
  EXPECT_EQ(calls, Moments{100.5});
}

TEST_F(Timers, WaitForDays) {
  manager.AddTimerTask(20 * 86400.0f, 20 * 86400.0, nullptr, Note(), nullptr);
  manager.AddTimerTask(1, 0, nullptr, nullptr, nullptr);
  Run(20 * 86400.0 + 1, 0.15f);
  ASSERT_EQ(calls.size(), 1u);
  EXPECT_NEAR(calls[0], 20 * 86400.0, 0.5);
}

TEST_F(Timers, RefuseTimesThatMakeNoTimer) {
  const support::LogCapture log;
  // Half a millisecond is refused just as zero is. Refused timers call nothing, so the one call
  // counted is the start callback of the 30-day timer.
  for (const float interval : {0.0f, -1.0f, 0.0005f, 30 * 86400.0f, std::numeric_limits<float>::quiet_NaN()}) {
    EXPECT_EQ(static_cast<bool>(manager.AddTimerTask(interval, 1, Note(), Note(), Note())),
              interval == 30 * 86400.0f)
        << interval;  // 24.8 days is the longest interval there is
  }
  EXPECT_TRUE(log.Has("AddTimerTask failed.totalTime = 1000,interalTime = -1000,leftInMS = 1000"));
  EXPECT_EQ(calls.size(), 1u);
}

TEST_F(Timers, ACallbackMayRemoveItselfOthersOfItsTurnAndAll) {
  TimerManager::Info self, other, later;
  int count = 0;
  self = manager.AddTimerTask(
      0.1f, 0, nullptr,
      [&](const core::Value&) {
        ++count;
        // Removing a timer of the current turn reports false but still stops it: count stays 1 and
        // calls stays empty.
        EXPECT_FALSE(manager.RemoveTimerTask(self));
        EXPECT_FALSE(manager.RemoveTimerTask(other));  // due in this very turn
        EXPECT_TRUE(manager.RemoveTimerTask(later));
      },
      nullptr);
  other = manager.AddTimerTask(0.1f, 0, nullptr, Note(), nullptr);
  later = manager.AddTimerTask(0.3f, 0, nullptr, Note(), nullptr);
  Run(2);
  EXPECT_EQ(count, 1);
  EXPECT_EQ(calls, Moments{});
  EXPECT_FALSE(self);
  EXPECT_FALSE(manager.RemoveTimerTask(self));

  manager.AddTimerTask(
      0.1f, 0, nullptr, [&](const core::Value&) { manager.Clear(); }, nullptr);
  for (int i = 0; i < 3; ++i) manager.AddTimerTask(0.1f, 0, nullptr, Note(), nullptr);
  Run(4);
  EXPECT_EQ(calls, Moments{});
  manager.AddTimerTask(
      0.1f, 0.1, nullptr, [&](const core::Value&) { TimerManager::DestroyInstance(); }, nullptr);
  Run(4.2);
  EXPECT_FALSE(TimerManager::HasInstance());
  // Run goes on using the manager reference after DestroyInstance, so the graveyard is cleared
  // only here.
  engine::Graveyard::Clear();
}

TEST_F(Timers, WhatATimerHoldsMayUseTheTimersAsItGoes) {
  struct Owner {
    TimerManager& manager;
    TimerManager::Info timer;
    VoidDelegateWithObj last;
    // The callback holds the last reference to its Owner, so this runs while the manager is
    // dropping the timer. Removing that timer again must do no harm, and the one added here must
    // survive, even during Clear.
    ~Owner() {
      manager.RemoveTimerTask(timer);
      manager.AddTimerTask(0.1f, 0.1, nullptr, last, nullptr);
    }
  };
  const auto add = [&] {
    const std::shared_ptr<Owner> owner(new Owner{manager, nullptr, Note()});
    return owner->timer = manager.AddTimerTask(
               0.1f, 0.1, nullptr, [owner](const core::Value&) {}, nullptr);
  };
  manager.AddTimerTask(0.1f, 0.1, nullptr, Note(), nullptr);
  EXPECT_TRUE(manager.RemoveTimerTask(add()));
  Run(0.2);
  EXPECT_EQ(calls, (Moments{0.1, 0.1}));
  add();
  manager.Clear();
  Run(0.4);
  EXPECT_EQ(calls.size(), 3u);
  add();
  Run(0.7);
  EXPECT_EQ(calls.size(), 4u);

  std::string heard;
  // As a start callback it runs within AddTimerTask and clears its own timer, then still reads its
  // captures and data, which must live until it returns. 50 characters keep the text on the heap.
  const auto clear = [&, text = std::string(50, 'x')](const core::Value& data) {
    manager.Clear();
    heard = text;
    heard += data.text();
  };
  EXPECT_FALSE(manager.AddTimerTask(0.1f, 0.1, clear, Note(), nullptr, "y"));
  EXPECT_THAT(heard, testing::EndsWith("xy"));
}

TEST_F(Timers, PassTheirDataAndOutliveAFailingCallback) {
  const support::LogCapture log;
  std::string heard;
  const auto hear = [&](const core::Value& data) { heard += data.text(); };
  // It gives x on adding and x at the end, although the throw between them is logged; the second
  // timer is not held up and gives y.
  manager.AddTimerTask(
      0.1f, 0.1, hear, [](const core::Value&) { throw std::runtime_error("tick"); }, hear, "x");
  manager.AddTimerTask(0.1f, 0.1, nullptr, hear, nullptr, "y");
  Run(1);
  EXPECT_EQ(heard, "xxy");
  EXPECT_TRUE(log.Has("tick"));
}

}  // namespace
}  // namespace Game::Common
