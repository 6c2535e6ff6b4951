/*
 * Sets up two scenes through the client's own managers and measures frames of them. A crowd of 200
 * figures is added from entity records, awaited and put into running or standing, so the two crowd
 * benchmarks differ only in that state. The pinball table is launched anew for each simulated
 * second. Its counterpart copies the table's Box2D bodies into a separate world and repeats the
 * launch there with a bare step loop and a small imitation of the swaying monsters.
 */
#include <benchmark/benchmark.h>

#include "assets/packaged.h"
#include "benchmarks/started_client.h"
#include "engine/graphics/light.h"
#include "engine/physics/solid_2d.h"
#include "engine/random.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_manager.h"
#include "minigames/pinball/pinball_manager.h"
#include "minigames/pinball/pinball_object.h"
#include "net/proto/scene_messages.h"

/// Games of the fair: what it costs that a crowd runs instead of standing there, and what a pinball table adds to its
/// physics.
namespace {

using namespace Game::Logic;
using Entity::FSM::CharacterStateID;

// The client is the base class, so it is constructed before the body below asks for the entity
// manager.
class Crowd : StartedClient {
 public:
  explicit Crowd(bool runs) {
    constexpr int kCount = 200;
    auto& entities = Entity::EntityManager::GetInstance();
    for (int i = 0; i < kCount; ++i) {
      PBProto::PBEntity record;
      record.entity_id = i + 1;
      record.template_id = 1001 + i % 5;
      record.fight_group = static_cast<int>(Game::Common::EFightGroup::ATTACKER);
      record.hp = record.max_hp = 1000;
      record.scale = 1;
      record.run_speed = 3;
      record.state = 3;
      // Integer division spreads the crowd over a grid of 20 by 10, one unit apart: i = 37 stands
      // at x 3, z 7.
      record.position = PBProto::PBPosition{{}, static_cast<float>(i / 10), 0, static_cast<float>(i % 10)};
      entities.AddEntity(record, false, true, false);
    }
    Await("the runners do not come", [&] {
      return std::ranges::all_of(entities.entityList(), [](const auto* each) { return each->IsPrepared(); });
    });
    for (int i = 0; i < kCount; ++i) {
      auto& runner = *entities.GetEntity<Entity::CharacterEntity>(i + 1);
      runner.characterStateManager().SetCurrentID(runs ? CharacterStateID::RUN : CharacterStateID::SIMPLE_STAND, true);
      if (!runs) continue;
      // The goal lies 100,000 units ahead, so that nobody arrives while frames are measured.
      runner.characterStateManager().GetCurrentState()->MoveByDir(runner.position + engine::Vector3{1e5f, 0, 0},
                                                                  engine::kRight);
    }
    const float start = entities.GetEntity<Entity::CharacterEntity>(1)->position.x;
    for (int i = 0; i < 60; ++i) engine::Loop::Frame(kFrame);
    const float way = entities.GetEntity<Entity::CharacterEntity>(1)->position.x - start;
    // Within 60 frames the first figure must get at least 2 units along x if it runs; the
    // threshold of 0 lets one that stays in its place pass.
    if (way < (runs ? 2 : 0)) throw std::runtime_error("nobody runs");
  }
};

void Runners(benchmark::State& state) {
  const Crowd crowd(true);
  for (auto _ : state) engine::Loop::Frame(StartedClient::kFrame);
}
BENCHMARK(Runners)->Name("frame_of_200_runners/ours")->Iterations(1000);
void Standing(benchmark::State& state) {
  const Crowd crowd(false);
  for (auto _ : state) engine::Loop::Frame(StartedClient::kFrame);
}
BENCHMARK(Standing)->Name("frame_of_200_runners/figures_that_stand")->Iterations(1000);

// In a second. The client draws as often, and its physics take steps of their own length.
constexpr int kFrames = 30, kSteps = 50;

constexpr engine::Vector2 kLaunch{6, 19};  // units a second

/// 50 monsters that cannot fall, and a ball that does not slow down; it is launched anew each second, or it would soon
/// come to rest in a corner. There are neither sounds nor effects, and nobody looks, so the sun casts no shadows.
class Table {
 public:
  Table() {
    engine::Random::Seed(1);
    game_ = assets::LoadScene("scenes/levelexport/pinball").GetBelow<PinballManager>(true);
    game_->randomLayout = true;
    if (auto* const shadows = engine::Scene::FindComponent<engine::ShadowMap>()) shadows->SetEnabled(false);
    game_->enableCollidSpeedLoss = game_->enableAudio = false;
    game_->psObjTmpl = game_->psWallTmpl = nullptr;
    for (int i = 0; i < 4; ++i) engine::Loop::Frame(0.1f);
    std::vector<PinballManager::XYIndex> layout;
    // Ten to a row: i = 37 gives column 7 in row 3.
    for (int i = 0; i < 50; ++i) layout.push_back({static_cast<float>(i % 10), static_cast<float>(i / 10), 1, i});
    game_->SetEnemyLayout(layout);
    for (const auto& monster : game_->ballEnemyList) monster->SetParam(1e9f);
    game_->SetBullet(0);
    game_->bulletNow->phaseList.clear();
    engine::Loop::Frame(0.02f);
  }
  ~Table() { engine::Scene::Clear(); }

  engine::Vector3 start() const { return game_->bulletOrigin->position(); }
  // Place and velocity are reset together, so each measured second starts with the same launch
  // wherever the last one left the ball.
  void Launch() {
    game_->bulletNow->transform().SetPosition(start());
    game_->bulletNow->rigid->velocity = kLaunch;
  }

 private:
  support::LogCapture log_;
  engine::Ptr<PinballManager> game_;
};

void Pinball(benchmark::State& state) {
  Table table;
  for (auto _ : state) {
    table.Launch();
    for (int i = 0; i < kFrames; ++i) engine::Loop::Frame(1.0f / kFrames);
  }
}
BENCHMARK(Pinball)->Name("second_of_pinball/ours");

/// How a monster sways, without a scene: the same way, and as smoothly.
struct Sway {
  float duration = 0.84f, time = 0;
  bool isUp = true;
  engine::Vector3 place;

  void Step(float seconds) {
    // time runs from 0 to 1 and back. A step past an end is mirrored there and turns the
    // direction: 0.98 plus 0.04 gives 1.02, which becomes 0.98 on the way down. One mirroring is
    // enough as long as seconds is no more than duration.
    time += (isUp ? seconds : -seconds) / duration;
    if (time < 0 || time > 1) {
      time = isUp ? 2 - time : -time;
      isUp = !isUp;
    }
    constexpr float kRound = 6.2831853f;
    // Subtracting the sine makes the slope 0 at both ends, so the turns are soft. A time of 0.25
    // becomes about 0.09, and 0.5 stays 0.5, which is a height of 0.01.
    place = engine::Lerp(engine::Vector3{0, -0.03f, 0}, engine::Vector3{0, 0.05f, 0},
                         time - std::sin(time * kRound) / kRound);
  }
};

/// The bodies of the table in a world of their own; returns the ball.
b2Body* CopyBodies(b2World& world) {
  // Stays null if no body is both dynamic and enabled; of several, the last in Box2D's list is
  // returned.
  b2Body* ball = nullptr;
  for (b2Body* body = engine::Solid2D::World().GetBodyList(); body; body = body->GetNext()) {
    b2BodyDef definition;
    definition.type = body->GetType();
    definition.position = body->GetPosition();
    definition.angle = body->GetAngle();
    definition.linearVelocity = body->GetLinearVelocity();
    definition.fixedRotation = true;
    definition.bullet = body->IsBullet();
    definition.enabled = body->IsEnabled();
    b2Body* const copy = world.CreateBody(&definition);
    if (definition.type == b2_dynamicBody && definition.enabled) ball = copy;
    for (b2Fixture* fixture = body->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
      b2FixtureDef part;
      part.shape = fixture->GetShape();
      part.friction = fixture->GetFriction();
      part.restitution = fixture->GetRestitution();
      part.isSensor = fixture->IsSensor();
      part.density = 1;
      // Box2D clones the shape, so the copy does not depend on the table's fixture.
      copy->CreateFixture(&part);
    }
  }
  return ball;
}

void Bodies(benchmark::State& state) {
  const Table table;
  b2World world({0, 0});
  b2Body* const ball = CopyBodies(world);
  std::vector<Sway> monsters(50);
  for (auto _ : state) {
    ball->SetTransform({table.start().x, table.start().y}, 0);
    ball->SetLinearVelocity({kLaunch.x, kLaunch.y});
    ball->SetAwake(true);
    for (int i = 0, step = 0; i < kFrames; ++i) {
      // Whole numbers decide how many steps a frame gets: step * 30 must stay below 50, then 100,
      // then 150. That gives 2, 2 and 1 steps in turn and exactly 50 after 30 frames, without
      // drift from rounding.
      for (; step * kFrames < (i + 1) * kSteps; ++step) world.Step(1.0f / kSteps, 8, 3);
      for (Sway& monster : monsters) monster.Step(1.0f / kFrames);
    }
    benchmark::DoNotOptimize(monsters.data());
  }
}
BENCHMARK(Bodies)->Name("second_of_pinball/bare_physics");

}  // namespace
