#pragma once

#include "engine/physics/physics.h"

class EffectController;
namespace engine {
class Animator;
}
namespace Game::Common::SPhysics {
class Base3DCollision;
}

namespace Game::Logic::BuildBridge {

/// The train that tries a bridge. Event 1714 tells when it has stopped, or meets a beam that is too steep. Outside test
/// runs it can glide somewhere, and event 1713 tells when it is there.
class TrainController final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;
  /// What event 1714 begins with; the angle in degrees or the speed follows.
  enum Reason { Steep = 1, Stalled = 2 };

  Vector3 force{10, 0, 0};  // for scripts
  engine::Ptr<engine::Body> train, wheelbody;
  engine::Ptr<Common::SPhysics::Base3DCollision> wheel;
  float moveSpeed = 1;                        // shares of the way that it glides in a second
  float minSpeed = 0.01f, duration = 1;       // units a second below which it has stopped, after so many seconds
  float angleLimit = 45, angleMaxLimit = 90;  // degrees of what is too steep
  engine::Ptr<engine::Animator> anim;         // plays while it moves
  engine::Ptr<EffectController> carEffect;

  void Run();
  void ResetToSetup();
  void Clear();
  void SetMove(Vector3 target);
  void SetTrainPosImmediately(Vector3 place);
  void SetPhysical(bool isKinematic);
  void SetVisible(bool visible);
  void SetAnim(bool plays);
  void PlayCarEffect();
  void StopCarEffect();
  bool IsTrainStarted() const { return isWorking_; }

  void OnStart() override;
  void OnUpdate() override;
  void OnFixedUpdate() override;
  void OnWheelCollisionEnter(engine::Contact contact);

  static void Fields(auto& self, auto&& field) {
    field("force", self.force);
    field("train", self.train);
    field("wheelbody", self.wheelbody);
    field("wheel", self.wheel);
    field("moveSpeed", self.moveSpeed);
    field("minSpeed", self.minSpeed);
    field("duration", self.duration);
    field("angleLimit", self.angleLimit);
    field("angleMaxLimit", self.angleMaxLimit);
    field("anim", self.anim);
    field("carEffect", self.carEffect);
  }

 private:
  void Report(Reason reason, float value);

  bool isWorking_ = false;  // a test run is on
  float stalled_ = 0;       // seconds
  Vector3 start_, target_;  // of the glide
  float moved_ = 0;         // seconds since it began
  bool canMove_ = false;
};

/// What a train runs by: pushes the Body beside it along x while that is slower than it should be.
class TrainDrive final : public engine::Component {
 public:
  float force = 10, speed = 2;  // units a second

  void OnFixedUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("force", self.force);
    field("speed", self.speed);
  }
};

}  // namespace Game::Logic::BuildBridge
