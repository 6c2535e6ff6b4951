#pragma once

#include "engine/scene/component.h"

namespace engine {
class Vehicle;
}

namespace Game::Logic::CrashCar {

/// Turns held keys and buttons into what the vehicle beside it does.
class BasicInput final : public engine::Component {
 public:
  float accel = 1, brake = 1, steer = 1;  // what a held key gives
  bool isEnabled = false;

  void OnStart() override;
  void OnFixedUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("accel", self.accel);
    field("brake", self.brake);
    field("steer", self.steer);
  }

 private:
  engine::Ptr<engine::Vehicle> vehicle_;
};

}  // namespace Game::Logic::CrashCar
