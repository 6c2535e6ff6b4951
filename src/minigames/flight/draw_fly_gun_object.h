#pragma once

#include "minigames/flight/draw_fly_trap_object.h"

namespace Game::Common::SPhysics {
class Base3DCollider;
}

namespace Game::Logic::DrawFly {

/// Throws bullets upwards, as it is turned.
class DrawFlyGunObject final : public DrawFlyTrapObject {
 public:
  /// By itself; once the flight has begun, while something is in its sight; or when the space key is pressed.
  enum class TriggerType : int { Auto, Trigger, SpaceKey };

  engine::Ptr<engine::SceneObject> bullet;
  engine::Vector3 spawnOffset;      // in its own space
  engine::Vector3 force{0, 10, 0};  // units a second, in its own space
  float mass = 3;
  bool bulletUseGravity = false;
  TriggerType triggerType = TriggerType::Auto;
  float cd = 1;  // seconds between two shots
  bool isFllowTarget = false;
  engine::Ptr<engine::SceneObject> target;
  float fllowSpeed = 10;
  engine::Ptr<Common::SPhysics::Base3DCollider> trigger;  // its sight
  float curTime = 0;
  bool isEventTrigger = false, isEnterCollider = false;

  void SetTrigger() override { isEventTrigger = true; }
  void Fire();

  void OnStart() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    DrawFlyTrapObject::Fields(self, field);
    field("bullet", self.bullet);
    field("spawnOffset", self.spawnOffset);
    field("force", self.force);
    field("mass", self.mass);
    field("bulletUseGravity", self.bulletUseGravity);
    field("triggerType", self.triggerType);
    field("cd", self.cd);
    field("isFllowTarget", self.isFllowTarget);
    field("target", self.target);
    field("fllowSpeed", self.fllowSpeed);
    field("trigger", self.trigger);
  }

 protected:
  void OnTriggerEnter(const engine::SceneObject&) override {}

 private:
  void OnSightEnter(engine::Collider*) { isEnterCollider = true; }
  void OnSightExit(engine::Collider*) { isEnterCollider = false; }
  void Aim();
  void CoolDown();
};

/// What a gun throws.
class DrawFlyBulletObject final : public DrawFlyTrapObject {
 public:
  float autoDestroyTime = 3;  // seconds
  bool isColliderDestroy = true;
  float colliDestroyDelayTime = 1;  // seconds after it has hit something
  float curTime = 0;

  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    DrawFlyTrapObject::Fields(self, field);
    field("autoDestroyTime", self.autoDestroyTime);
    field("isColliderDestroy", self.isColliderDestroy);
    field("colliDestroyDelayTime", self.colliDestroyDelayTime);
  }

 protected:
  void OnCollisionEnter(const engine::SceneObject& other) override;
};

}  // namespace Game::Logic::DrawFly
