#include "rpc/task_thread_pool.h"

#include <semaphore>
#include <thread>

#include "tests/rpc/server.h"

namespace com::zemo::common {
namespace {

TEST(TaskThreadPool, RefusesCountsThatDoNotFit) {
  EXPECT_THROW(TaskThreadPool(-1, 1, 1, 0, 1, false), std::invalid_argument);
  EXPECT_THROW(TaskThreadPool(0, 0, 0, 0, 1, false), std::invalid_argument);
  EXPECT_THROW(TaskThreadPool(9, 8, 16, 0, 1, false), std::out_of_range);
  EXPECT_THROW(TaskThreadPool(1, 8, 7, 0, 1, false), std::out_of_range);
}

/// Starts tasks that hold their worker until they are let go; just as many must run at once.
void ExpectAtOnce(int wanted, TaskThreadPool& pool, int tasks) {
  std::counting_semaphore<64> go(0), running(0);
  std::atomic<int> left = tasks;
  for (int i = 0; i < tasks; ++i) {
    EXPECT_TRUE(pool.Wakeup([&] {
      running.release();
      go.acquire();
      --left;
    }));
  }
  for (int i = 0; i < wanted; ++i) EXPECT_TRUE(running.try_acquire_for(std::chrono::seconds(10)));
  if (wanted < tasks) {
    EXPECT_FALSE(running.try_acquire_for(std::chrono::milliseconds(100)));
  }
  go.release(tasks);
  support::Await([&] { return left == 0; });
}

TEST(TaskThreadPool, GrowsWithTheQueueUpToItsLimit) {
  TaskThreadPool pool(1, 8, 16, 0, 60, false);
  ExpectAtOnce(11, pool, 11);
  ExpectAtOnce(16, pool, 20);
}

TEST(TaskThreadPool, TemporaryWorkersLeaveAndComeBack) {
  TaskThreadPool pool(0, 1, 4, 0, 0, false);
  for (int round = 0; round < 3; ++round) ExpectAtOnce(4, pool, 4);
}

TEST(TaskThreadPool, AFullQueueRefuses) {
  TaskThreadPool pool(1, 1, 1, 2, 60, false);
  std::binary_semaphore started(0), go(0);
  pool.Wakeup([&] {
    started.release();
    go.acquire();
  });
  started.acquire();
  EXPECT_TRUE(pool.Wakeup([] {}));
  EXPECT_TRUE(pool.Wakeup([] {}));
  EXPECT_FALSE(pool.Wakeup([] {}));
  EXPECT_FALSE(pool.Wakeup(std::function<void()>()));
  go.release();
}

TEST(TaskThreadPool, CloseRunsOrDropsWhatIsQueued) {
  for (const bool drop : {false, true}) {
    std::atomic<int> queued = 0, done = 0;
    TaskThreadPool pool(1, 1, 1, 0, 60, false);
    pool.Wakeup([&] {  // holds the only worker until the pool is closed
      while (pool.Wakeup([&] { ++done; })) ++queued;
    });
    support::Await([&] { return queued >= 100; });
    pool.Close(drop);
    EXPECT_EQ(done, drop ? 0 : queued.load());
    EXPECT_FALSE(pool.Wakeup([] {}));
  }
}

TEST(TaskThreadPool, RecordsWhatATaskThrowsAndGoesOn) {
  const auto recorder = std::make_shared<support::Recorder>();
  TaskThreadPool pool(1, 1, 1, 0, 60, false);
  pool.SetErrorRecorder(recorder);
  pool.Wakeup([] { throw std::runtime_error("first"); });
  pool.Wakeup([] { throw 2; });
  pool.Wakeup([&] { recorder->RecordError("third"); });
  const auto lines = recorder->lines.Wait(3);
  ASSERT_EQ(lines.size(), 3u);
  EXPECT_EQ(lines[0], "first");
  EXPECT_EQ(lines[2], "third");
}

}  // namespace
}  // namespace com::zemo::common
