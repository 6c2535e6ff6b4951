#include <benchmark/benchmark.h>

#include <functional>

#include "common/events/client_event_manager.h"

/// One event with one argument reaches ten handlers.
namespace {

using Game::Common::ClientEvent;
using Game::Common::ClientEventManager;

struct Listener : engine::Object {
  std::int64_t sum = 0;
  void Hear(const ClientEvent& event) { sum += event.eventId(); }
};

void Ours(benchmark::State& state) {
  auto& events = ClientEventManager::GetInstance();
  Listener listeners[10];
  for (Listener& listener : listeners) {
    events.RegisterEvent(5, ClientEventManager::EventDelegate::To<&Listener::Hear>(&listener));
  }
  for (auto _ : state) events.PushEvent(5);
  benchmark::DoNotOptimize(listeners[9].sum);
  ClientEventManager::DestroyInstance();
}
BENCHMARK(Ours)->Name("event_to_10_handlers/ours");

void Direct(benchmark::State& state) {
  Listener listeners[10];
  std::vector<std::function<void(const ClientEvent&)>> handlers;
  for (Listener& listener : listeners) {
    handlers.emplace_back([&listener](const ClientEvent& event) { listener.Hear(event); });
  }
  for (auto _ : state) {
    ClientEvent event;
    event.SetEvent(5, {});
    for (const auto& handler : handlers) handler(event);
  }
  benchmark::DoNotOptimize(listeners[9].sum);
}
BENCHMARK(Direct)->Name("event_to_10_handlers/std_function");

}  // namespace
