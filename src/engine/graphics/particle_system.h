#pragma once

#include <random>
#include <span>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/graphics/renderer.h"
#include "engine/graphics/ribbon.h"

namespace engine {

/// Small pictures, or small meshes, that fly out of an object. The same seed gives the same flight. Systems below this
/// one play and stop with it.
class ParticleSystem final : public Renderer {
 public:
  struct Particle {
    Vector3 position, velocity;  // in the world, or in the object's space
    float rotation = 0;          // degrees about z, or about the line of sight
    float age = 0, lifetime = 1, size = 1;
  };

  float duration = 5;       // seconds in which new ones appear
  bool loop = true;         // again and again
  bool prewarm = false;     // begins as if it had played for its duration
  float startDelay = 0;     // seconds
  float startLifetime = 1;  // seconds
  float startSpeed = 1, startSize = 0.2f, startRotation = 0;
  float variation = 0;  // by which share lifetime, speed and size differ from one to the next, 0 to 1
  Color startColor{1, 1, 1, 1}, endColor{1, 1, 1, 0};
  Curve sizeOverLifetime;     // factors from 0 to 1, the end; none: as they began
  float rotationSpeed = 0;    // degrees a second
  float gravity = 0;          // units a second, faster each second
  float drag = 0;             // share of the speed lost each second
  float rate = 10;            // new ones a second
  int burst = 0;              // at the beginning of each round
  float spread = 25;          // degrees by which they leave the object's upward direction; 180: all around
  float radius = 0;           // around the object, where they appear
  float hollow = 0;           // share of the radius within which none appear, 0 to 1
  float stretch = 0;          // how many seconds of their way they are long
  bool flat = false;          // pictures lie on the ground instead of facing the camera
  int columns = 1, rows = 1;  // the pictures in the texture, shown one after the other over a lifetime
  Ptr<Mesh> particleMesh;     // instead of pictures
  int maxParticles = 1000;
  bool playOnAwake = true;     // one that does not loop plays again whenever its object comes back
  bool useWorldSpace = false;  // those that fly do not follow the object
  bool ignoreTimeScale = false;
  float speed = 1;  // of all that happens
  int seed = 0;     // 0: another one each time

  /// From the start, unless it was paused.
  void Play(bool children = true);
  void Pause(bool children = true);
  /// No new ones; the others end in their time, or at once.
  void Stop(bool clear = false, bool children = true);
  void Clear() {
    particles_.clear();
    first_ = 0;
  }
  void Emit(int count) { Add(count, 0); }
  /// Goes on by so much, this system alone.
  void Advance(float seconds);

  bool isPlaying() const { return state_ == State::Playing; }
  bool isPaused() const { return state_ == State::Paused; }
  bool isStopped() const { return state_ == State::Stopped; }
  /// Whether there are some, or will be.
  bool isAlive() const { return isPlaying() || !particles().empty(); }
  /// The oldest first.
  std::span<const Particle> particles() const { return std::span(particles_).subspan(first_); }

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;
  bool inWorld() const override { return useWorldSpace; }
  Bounds localBounds() const override;
  void OnWillDraw(const Camera& camera, const Matrix& place) override;

  static void Fields(auto& self, auto&& field) {
    Renderer::Fields(self, field);
    field("duration", self.duration);
    field("loop", self.loop);
    field("prewarm", self.prewarm);
    field("startDelay", self.startDelay);
    field("startLifetime", self.startLifetime);
    field("startSpeed", self.startSpeed);
    field("startSize", self.startSize);
    field("startRotation", self.startRotation);
    field("variation", self.variation);
    field("startColor", self.startColor);
    field("endColor", self.endColor);
    field("sizeOverLifetime", self.sizeOverLifetime);
    field("rotationSpeed", self.rotationSpeed);
    field("gravity", self.gravity);
    field("drag", self.drag);
    field("rate", self.rate);
    field("burst", self.burst);
    field("spread", self.spread);
    field("radius", self.radius);
    field("hollow", self.hollow);
    field("stretch", self.stretch);
    field("flat", self.flat);
    field("columns", self.columns);
    field("rows", self.rows);
    field("particleMesh", self.particleMesh);
    field("maxParticles", self.maxParticles);
    field("playOnAwake", self.playOnAwake);
    field("useWorldSpace", self.useWorldSpace);
    field("ignoreTimeScale", self.ignoreTimeScale);
    field("speed", self.speed);
    field("seed", self.seed);
  }

 private:
  enum class State { Stopped, Playing, Paused };

  template <class Call>
  void ForEachBelow(Call&& call);
  void Step(float seconds);
  void Move(float seconds);
  void Add(int count, float age);  // seconds
  float Chance(float low, float high);
  void AddPicture(Geometry& geometry, const Particle& particle, float size, Vector3 right, Vector3 up) const;
  void AddMesh(Geometry& geometry, const Particle& particle, float size) const;

  Mesh shown_;
  std::vector<Particle> particles_;
  std::size_t first_ = 0;  // of those that fly; the ones before it have ended
  std::minstd_rand dice_;
  State state_ = State::Stopped;
  float time_ = 0, due_ = 0;  // since the round began, or since Play before the first; parts of a new one
  float nextRound_ = -1;      // when, by that time; below 0 before the first
  bool wasAway_ = false;      // with its object
};

}  // namespace engine
