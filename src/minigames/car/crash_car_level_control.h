#pragma once

#include <string>

#include "engine/physics/physics.h"
#include "engine/scene/component.h"

class EffectController;
namespace Game::Common::SPhysics {
class Base3DCollider;
}

namespace Game::Logic::CrashCar {

/// Where a level begins and ends.
class CrashCarLevelControl final : public engine::Component {
 public:
  using Part = engine::Ptr<engine::SceneObject>;

  static inline engine::Ptr<CrashCarLevelControl> instance;

  engine::Ptr<Common::SPhysics::Base3DCollider> winTrigger;
  float loseY = -10;                   // the height at which one has fallen off
  int carIndex = 0, type = 0;          // the vehicle, and the controller's mode
  engine::Vector3 initPos, initAngel;  // of the vehicle, in degrees
  engine::Vector3 cameraInitPos, cameraInitAngle;
  Part winRoot;
  engine::Ptr<EffectController> winControl;
  Part endCamera;  // for scripts

  /// Plays a copy of the effect below that object.
  static void PlayEffectController(EffectController* effect, engine::SceneObject* parent);
  void PlayWinEffect() { PlayEffectController(winControl.get(), winRoot.get()); }

  void OnCreate() override { instance = this; }

  static void Fields(auto& self, auto&& field) {
    field("winTrigger", self.winTrigger);
    field("loseY", self.loseY);
    field("carIndex", self.carIndex);
    field("type", self.type);
    field("initPos", self.initPos);
    field("initAngel", self.initAngel);
    field("cameraInitPos", self.cameraInitPos);
    field("cameraInitAngle", self.cameraInitAngle);
    field("winRoot", self.winRoot);
    field("winControl", self.winControl);
    field("endCamera", self.endCamera);
  }
};

/// Sounds when its vehicle bumps into something, once it has started.
class CarCrashSound final : public engine::Component, public engine::ContactListener {
 public:
  std::string soundName;  // a ConfSoundInfo id

  static void PlaySound(const std::string& name);
  static void StopSound(const std::string& name);

  void OnContact(const engine::Contact& contact) override;

  static void Fields(auto& self, auto&& field) { field("soundName", self.soundName); }
};

}  // namespace Game::Logic::CrashCar
