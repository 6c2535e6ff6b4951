#pragma once

#include "engine/graphics/particle_system.h"

/// The part of the world that a picture of a map covers.
struct MapArea {
  float offsetX = 0, offsetZ = 0, width = 256, height = 256;
};

/// Rain or snow: after a dry time it begins, stays and ends, again and again. Curtains of drops or flakes hang around
/// the camera, particles below the player; what shaders show as wet or white is up to its kind.
class Shower {
 public:
  enum class Status { None, Begin, Doing, End };

  explicit Shower(const MapArea& map) : map_(map) {}
  Shower(const Shower&) = delete;

  bool enabled = false;
  bool isAuto = true;                               // again and again
  float strength = 1, baseStrength = 1;             // on everything, on the ground
  float spaceTime = 150, time = 60;                 // seconds: dry, and with it
  float transitBeginTime = 8, transitEndTime = 20;  // in which it comes and goes
  engine::Ptr<engine::Texture> wightMapTex;         // where it falls
  engine::Ptr<engine::SceneObject> cone;            // the curtain
  engine::Ptr<engine::Material> material;           // of its drops or flakes
  engine::Ptr<engine::ParticleSystem> particles;

  Status status() const { return status_; }
  /// Returns how strong it is now: on the ground, and on everything.
  engine::Vector2 strengthData() const { return strengthData_; }

  /// Goes to where it would be if it had gone on since the start of the game.
  void Place();
  void Advance();
  /// Starts a cycle `passTime` seconds after its dry time.
  void Begin(float weatherTime, float drySeconds, float passTime);
  /// Lets it pass from now on.
  void FadeOut() { passTime_ = spaceTime + time - transitEndTime; }
  /// Ends it, and it does not come back.
  void Stop();
  /// Hides it; it goes on as soon as it advances again.
  void Pause();
  void Play(bool on);

  void FitTimes();
  /// Takes the curtain that has arrived.
  void Hang(engine::SceneObject& curtain);
  void Destroy() const;

 protected:
  ~Shower() = default;

  virtual void Switch(bool on) = 0;
  virtual void Enter(Status status) = 0;
  /// Shows how much of it there is, from 0 to 1, while it comes or goes.
  virtual void Fade(Status status, float ratio) = 0;
  virtual void SetDrops(float intensity);

  void PlayParticles(bool on) const;
  /// What the curtain sounds like comes and goes with it, as loud as the player likes.
  void FitLoudness() const;
  float secondsLeft() const { return spaceTime + time - passTime_; }

 private:
  void EnterUpTo(Status status);
  void Show(Status status, float ratio);
  void Reset(float passTime);

  const MapArea& map_;
  float passTime_ = 0;      // seconds since its dry time began
  bool isFalling_ = false;  // it rains or snows
  Status status_ = Status::None;
  engine::Vector2 strengthData_;
};
