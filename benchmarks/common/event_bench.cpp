#include <benchmark/benchmark.h>

#include <functional>

#include "common/events/notice.h"

/// One event with one argument reaches ten handlers.
namespace {

using Game::Common::ClientEvent;
using Game::Common::ClientEventManager;

constexpr Game::Common::Notice<int> Counted{5};

struct Listener : engine::Object {
  std::int64_t sum = 0;
  void Hear(int count) { sum += count; }
};

void Ours(benchmark::State& state) {
  Listener listeners[10];
  for (Listener& listener : listeners) Counted.Hear<&Listener::Hear>(&listener);
  for (auto _ : state) Counted.Push(1);
  benchmark::DoNotOptimize(listeners[9].sum);
  ClientEventManager::DestroyInstance();
}
BENCHMARK(Ours)->Name("event_to_10_handlers/ours");

void Direct(benchmark::State& state) {
  Listener listeners[10];
  std::vector<std::function<void(const ClientEvent&)>> handlers;
  for (Listener& listener : listeners) {
    handlers.emplace_back([&listener](const ClientEvent& event) { listener.Hear(event.GetParameter<int>(0)); });
  }
  for (auto _ : state) {
    ClientEvent event;
    event.SetEvent(5, {1});
    for (const auto& handler : handlers) handler(event);
  }
  benchmark::DoNotOptimize(listeners[9].sum);
}
BENCHMARK(Direct)->Name("event_to_10_handlers/std_function");

}  // namespace
