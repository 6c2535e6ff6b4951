/*
 * Compares an engine frame with 200 pooled effects to a plain loop over as many particle systems.
 * Both use the same constants for rate, lifetime, gravity, drag and turn. Both run 120 frames
 * before the clock starts, two seconds against a lifetime of one, so that births and deaths
 * balance. The first then has to empty the scene and the singletons, because the library may call
 * it again.
 */
#include <benchmark/benchmark.h>

#include <random>

#include "engine/scene/loop.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "tests/support/world.h"

/// 200 effects that play, each of two systems with some 30 particles.
namespace {

using namespace Game::Common;

constexpr int kEffects = 200, kSystems = 2;
constexpr float kFrame = 1.0f / 60, kRate = 30, kLifetime = 1, kGravity = 2, kDrag = 0.5f, kTurn = 90;

engine::SceneObject& MakeEffect() {
  engine::SceneObject& effect = engine::Scene::Create("effect");
  for (int i = 0; i < kSystems; ++i) {
    auto& system = effect.AddChild("balls").Add<engine::ParticleSystem>();
    system.rate = kRate;
    system.startLifetime = kLifetime;
    system.gravity = kGravity;
    system.drag = kDrag;
    system.rotationSpeed = kTurn;
  }
  effect.Add<EffectController>();
  return effect;
}

void Ours(benchmark::State& state) {
  const support::LogCapture log;  // it misses the rest of the game
  auto& pool = Game::Pool::PoolManager::GetInstance().GetPool(Game::Pool::EPoolType::Effect);
  // Set before the pool is filled, so that all 200 effects have room.
  pool.maxCount = kEffects;
  for (int i = 0; i < kEffects; ++i) {
    ParticleResMgr::GetInstance().AddCache("effect", &MakeEffect(), Game::Pool::EPoolType::Effect);
  }
  for (int i = 0; i < kEffects; ++i) {
    ParticleManager::GetInstance().GetParticleInstance("effect", EParticleType::Other)->SetDuration(1e6f);
  }
  for (int i = 0; i < 120; ++i) engine::Loop::Frame(kFrame);
  for (auto _ : state) engine::Loop::Frame(kFrame);
  engine::Scene::Clear();
  Singletons::DestroyAll();
  engine::Scene::Clear();
}
BENCHMARK(Ours)->Name("frame_of_200_effects/ours");

/// What the particles need, and nothing else.
class Bare {
 public:
  void Step() {
    for (std::size_t i = 0; i < particles_.size();) {
      Particle& particle = particles_[i];
      particle.age += kFrame;
      if (particle.age >= particle.lifetime) {
        // The last particle takes the place of the dead one and i stays, so that the moved one is
        // still stepped in this frame. The order of the particles is not kept.
        particle = particles_.back();
        particles_.pop_back();
        continue;
      }
      particle.velocity.y -= kGravity * kFrame;
      particle.velocity *= 1 - kDrag * kFrame;
      particle.position += particle.velocity * kFrame;
      particle.rotation += kTurn * kFrame;
      ++i;
    }
    // At 30 particles and 60 frames a second, due_ grows by about a half, so one is born every
    // second frame and the fraction is carried over. New ones first move in the next step.
    for (due_ += kRate * kFrame; due_ >= 1; --due_) Emit();
  }

 private:
  using Particle = engine::ParticleSystem::Particle;

  void Emit() {
    const float turn = chance_(dice_) * 6.2831853f, tilt = chance_(dice_) * 0.436f, aside = std::sin(tilt);
    Particle particle;
    // A direction of length 1, at most 0.436 radians or about 25 degrees from straight up: tilt
    // sets the angle, turn the side.
    particle.velocity = {-aside * std::cos(turn), std::cos(tilt), aside * std::sin(turn)};
    particle.lifetime = kLifetime;
    particles_.push_back(particle);
  }

  std::vector<Particle> particles_;
  std::minstd_rand dice_;
  std::uniform_real_distribution<float> chance_;
  float due_ = 0;
};

void PlainLoop(benchmark::State& state) {
  std::vector<Bare> systems(kEffects * kSystems);
  const auto step = [&] {
    for (Bare& system : systems) system.Step();
    // Makes the compiler treat the particles as read; otherwise it could drop the work.
    benchmark::ClobberMemory();
  };
  for (int i = 0; i < 120; ++i) step();
  for (auto _ : state) step();
}
BENCHMARK(PlainLoop)->Name("frame_of_200_effects/plain_loop");

}  // namespace
