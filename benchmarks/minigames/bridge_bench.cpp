/*
 * Builds the same bridge twice and times simulated seconds of it, first through the engine's whole
 * frame, then by stepping only the physics world. Truss prepares everything in its constructor:
 * layers, scene, level, anchors and beams, then a frame, the start of the test and another frame.
 * Both benchmarks therefore begin at the same point, and Truss clears the scene when it goes.
 */
#include <benchmark/benchmark.h>

#include "assets/packaged.h"
#include "engine/physics/solid.h"
#include "engine/scene/loop.h"
#include "minigames/bridge/bridge.h"
#include "minigames/bridge/build_bridge_controller.h"
#include "minigames/bridge/snap_point.h"
#include "tests/support/world.h"

/// What the fair adds to its physics while a train runs over a bridge of 100 beams.
namespace {

using namespace Game::Logic::BuildBridge;
using engine::Scene;

constexpr int kSteps = 50;  // in a second
constexpr int kSeconds = 3;

class Truss {
 public:
  Truss() {
    for (const auto& [a, b] : {std::pair{12, 12}, {12, 31}, {31, 31}, {12, 0}, {31, 0}, {31, 8}}) {
      engine::Physics::IgnoreLayers(a, b);  // as the game's panel does
    }
    engine::SceneObject& scene = assets::LoadScene("scenes/levelexport/bridge");
    auto& game = *scene.GetBelow<BuildBridgeController>(true);
    const engine::Transform& level = *scene.transform().Find("game/levels/level1");
    Scene::Clone(level.object(), game.levelRoot.get()).SetActive(true);
    constexpr int kHalf = 12;
    for (const Cell end : {Cell{-kHalf, 0}, {kHalf, 0}, {-kHalf, -1}, {kHalf, -1}}) {
      SnapPoint& anchor = *game.CreatePoint(end);
      anchor.transform().SetParent(&game.levelRoot->transform());
      anchor.isAnchor = true;
      game.AddPoint(end, &anchor);
    }
    // The 24 columns from -12 to 11 get four beams each, 96 together; the four crossing ones in
    // the middle make 100.
    for (int x = -kHalf; x < kHalf; ++x) {
      game.InitBridge(0, {x, 0}, {x + 1, 0});
      game.InitBridge(2, {x, -1}, {x + 1, -1});
      game.InitBridge(2, {x, -1}, {x + 1, 0});
      game.InitBridge(2, {x, 0}, {x, -1});
    }
    for (int x = -2; x < 2; ++x) game.InitBridge(3, {x, 0}, {x + 1, -1});
    for (Bridge* const beam : game.bridgeParent->GetAllBelow<Bridge>(false)) {
      beam->maxForce = std::numeric_limits<float>::infinity();
    }
    engine::Loop::Frame(1.0f / kSteps);
    game.TestRoad();
    engine::Loop::Frame(1.0f / kSteps);
  }
  ~Truss() { Scene::Clear(); }

 private:
  // Built before the constructor's body and destroyed after the destructor's, so it is there for
  // loading and clearing alike.
  support::LogCapture log_;
};

void Ours(benchmark::State& state) {
  const Truss truss;
  for (auto _ : state) {
    for (int i = 0; i < kSteps; ++i) engine::Loop::Frame(1.0f / kSteps);
  }
}
BENCHMARK(Ours)->Name("second_of_a_bridge/ours")->Iterations(kSeconds);

void Bare(benchmark::State& state) {
  const Truss truss;
  for (auto _ : state) {
    // With 0 as the limit of substeps, Bullet takes exactly one step of the given length, so 50
    // calls make one second.
    for (int i = 0; i < kSteps; ++i) engine::Solid::World().stepSimulation(1.0f / kSteps, 0);
  }
}
BENCHMARK(Bare)->Name("second_of_a_bridge/bare_physics")->Iterations(kSeconds);

}  // namespace
