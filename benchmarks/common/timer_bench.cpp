#include <benchmark/benchmark.h>

#include <boost/asio.hpp>
#include <queue>
#include <random>

#include "common/time/timer_wheel.h"

/// One timer is added and fires while 100,000 others wait.
namespace {

constexpr int kWaiting = 100'000;

void Ours(benchmark::State& state) {
  using namespace Game::Common;
  HierarchicalTimerWheel wheel;
  std::mt19937 random(1);
  const auto add = [&](float seconds, VoidDelegateWithObj call) {
    TimerTask* const task = ClassObjPool<TimerTask>::Get();
    task->Init(seconds, seconds, nullptr, std::move(call), nullptr, {});
    wheel.AddTimerTask(*task);
  };
  for (int i = 0; i < kWaiting; ++i) add(static_cast<float>(100'000 + random() % 1'000'000), nullptr);
  std::int64_t fired = 0;
  for (auto _ : state) {
    add(0.05f, [&](const core::Value&) { ++fired; });
    wheel.OnUpdate(0.05f);
  }
  if (fired != static_cast<std::int64_t>(state.iterations())) state.SkipWithError("a timer did not fire");
}
BENCHMARK(Ours)->Name("timer_among_100000/ours");

void Asio(benchmark::State& state) {
  boost::asio::io_context context;
  std::mt19937 random(1);
  std::vector<std::unique_ptr<boost::asio::steady_timer>> waiting;
  for (int i = 0; i < kWaiting; ++i) {
    waiting.push_back(
        std::make_unique<boost::asio::steady_timer>(context, std::chrono::seconds(100'000 + random() % 1'000'000)));
    waiting.back()->async_wait([](const boost::system::error_code&) {});
  }
  std::int64_t fired = 0;
  for (auto _ : state) {
    boost::asio::steady_timer timer(context, std::chrono::nanoseconds(0));
    timer.async_wait([&](const boost::system::error_code&) { ++fired; });
    context.run_one();
  }
  if (fired != static_cast<std::int64_t>(state.iterations())) state.SkipWithError("a timer did not fire");
}
BENCHMARK(Asio)->Name("timer_among_100000/asio_steady_timer");

void Queue(benchmark::State& state) {
  struct Timer {
    std::int64_t due;
    std::function<void()> call;
    bool operator<(const Timer& other) const { return due > other.due; }
  };
  std::priority_queue<Timer> queue;
  std::mt19937 random(1);
  for (int i = 0; i < kWaiting; ++i)
    queue.push({100'000'000 + static_cast<std::int64_t>(random() % 1'000'000'000), [] {}});
  std::int64_t now = 0, fired = 0;
  for (auto _ : state) {
    queue.push({now, [&fired] { ++fired; }});
    while (queue.top().due <= now) {
      const Timer timer = queue.top();
      queue.pop();
      timer.call();
    }
  }
  benchmark::DoNotOptimize(fired);
}
BENCHMARK(Queue)->Name("timer_among_100000/priority_queue");

}  // namespace
