#pragma once

#include "common/pools/pooled.h"
#include "engine/animation/curve.h"
#include "engine/scene/scene_object.h"
#include "entity/skill/bullet.h"

namespace Game::Logic::Entity {

class CharacterEntity;

/// Moves the object of a bullet, once a frame of game time, and owns the bullet.
class BulletEntity : public engine::Component {
 public:
  using Vector3 = engine::Vector3;

  void Init(Common::Pooled<Skill::Bullet> bullet);
  /// Towards the bullet's target. One that has none ends at once.
  virtual void StartMove() = 0;
  void Bounce(int targetId);
  void Hit();
  /// Ends the flight and tells the bullet.
  void Finish();
  /// Removes the object, or lets its effect fade away, without telling the bullet.
  void Clear();
  void OnUpdate() override;

  int id() const { return id_; }
  bool isFinish() const { return isFinish_; }
  Skill::Bullet* bullet() const { return bullet_.get(); }

 protected:
  /// Moves it by `step` units.
  virtual void Move(float step) = 0;
  /// Hits when the point is no more than a step away.
  void Approach(Vector3 point, float step);
  void Go() { moving_ = true; }
  /// Returns where a character is hit; null for one without a view.
  static engine::Transform* AimPointOf(const CharacterEntity* character);
  CharacterEntity* Target() const;

 private:
  int id_ = 0, targetId_ = 0;
  Common::Pooled<Skill::Bullet> bullet_;
  bool moving_ = false;
  bool isFinish_ = false;
};

/// Flies straight on as far as it reaches, whoever is there.
class BulletMovePostion final : public BulletEntity {
 public:
  void StartMove() override;

 private:
  void Move(float step) override;

  Vector3 end_;
};

/// Follows its target, and flies on to where that was last.
class BulletMoveTarget final : public BulletEntity {
 public:
  void StartMove() override;

 private:
  void Move(float step) override;

  engine::Ptr<engine::Transform> aimPoint_;
  Vector3 targetPosition_;
};

/// Flies out, and back to whoever sent it.
class BulletMovePingPong final : public BulletEntity {
 public:
  void StartMove() override;

 private:
  void Move(float step) override;

  float secondsOut_ = 0;  // that are left of the way out
  Vector3 returnPoint_;
};

/// Leaves the straight way to its target along curves.
class BulletMoveCustomTrack final : public BulletEntity {
 public:
  void StartMove() override;
  /// Sets the curves, from 0 to 1; 1 is the straight way, and an empty curve, too.
  void SetCurve(engine::Curve horizontal, engine::Curve vertical, engine::Curve forward, bool realTimeTracking);

 private:
  void Move(float step) override;
  void Measure();

  engine::Ptr<engine::Transform> aimPoint_;
  Vector3 start_, targetPosition_, forward_;
  double startTime_ = 0;
  float distance_ = 0, duration_ = 0;
  engine::Curve horizontal_, vertical_, ahead_;
  bool realTimeTracking_ = false;
};

}  // namespace Game::Logic::Entity
