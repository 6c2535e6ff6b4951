#include <benchmark/benchmark.h>

#include <memory>
#include <vector>

#include "engine/scene/loop.h"
#include "engine/scene/scene.h"

/// A frame of 10,000 components with an update among 100,000 without one.
namespace {

struct Idle : engine::Component {
  int value = 0;
};
struct Busy : engine::Component {
  int value = 0;
  void OnUpdate() override { ++value; }
};

void Ours(benchmark::State& state) {
  for (int i = 0; i < 10'000; ++i) {
    engine::SceneObject& object = engine::Scene::Create("object");
    object.Add<Busy>();
    for (int k = 0; k < 10; ++k) object.Add<Idle>();
  }
  engine::Loop::Frame(0.01f);
  for (auto _ : state) engine::Loop::Frame(0.01f);
  engine::Scene::Clear();
}
BENCHMARK(Ours)->Name("frame_of_10000_updates/ours");

void Plain(benchmark::State& state) {
  std::vector<std::unique_ptr<engine::Component>> components;
  for (int i = 0; i < 10'000; ++i) {
    components.push_back(std::make_unique<Busy>());
    for (int k = 0; k < 10; ++k) components.push_back(std::make_unique<Idle>());
  }
  std::vector<engine::Component*> busy;
  for (std::size_t i = 0; i < components.size(); i += 11) busy.push_back(components[i].get());
  for (auto _ : state) {
    for (engine::Component* component : busy) component->OnUpdate();
    benchmark::ClobberMemory();
  }
}
BENCHMARK(Plain)->Name("frame_of_10000_updates/virtual_calls");

}  // namespace
