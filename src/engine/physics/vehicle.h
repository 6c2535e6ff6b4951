#pragma once

#include <memory>
#include <vector>

#include "engine/physics/body.h"

namespace engine {

/// Lets the Body of its object roll on sprung wheels. Whoever drives writes the inputs, at any time.
class Vehicle final : public Moved<Vehicle> {
 public:
  static constexpr Systems::Place kPlace = Systems::kPhysics;
  static void StepAll() { Body::StepAll(); }

  struct Wheel {
    Vector3 place;  // of its hub, local, when nothing presses on it
    float radius = 0.4f;
    bool steers = false, drives = true;
    Ptr<Transform> shape;  // rolls and turns with it

    static void Fields(auto& self, auto&& field) {
      field("place", self.place);
      field("radius", self.radius);
      field("steers", self.steers);
      field("drives", self.drives);
      field("shape", self.shape);
    }
  };
  std::vector<Wheel> wheels;

  float acceleration = 6, braking = 9;  // units a second, each second
  float steering = 28;                  // degrees to each side, less at speed
  float grip = 2;                       // how much a wheel holds before it slides
  float travel = 0.3f;                  // units that a spring may be pressed
  float stiffness = 40, damping = 4;    // of the springs, for a mass of 1
  float balance = 0;                    // how hard it keeps upright by itself; two wheels need that

  // From -1 to 1.
  float accelInput = 0, brakeInput = 0, steerInput = 0;
  bool accelAxisIsBrake = false;  // for whoever turns keys into inputs: accelerating backwards is braking

  Vehicle();
  ~Vehicle() override;
  void OnDisable() override;

  void SetAccel(float value) { accelInput = value; }
  float velMag() const { return std::sqrt(sqrVelMag()); }
  float sqrVelMag() const;
  /// It lies on its side, or worse.
  bool fallen() const;
  /// Of the wheels, in the last step.
  int wheelsOnGround() const;

  static void Fields(auto& self, auto&& field) {
    field("wheels", self.wheels);
    field("acceleration", self.acceleration);
    field("braking", self.braking);
    field("steering", self.steering);
    field("grip", self.grip);
    field("travel", self.travel);
    field("stiffness", self.stiffness);
    field("damping", self.damping);
    field("balance", self.balance);
    field("accelAxisIsBrake", self.accelAxisIsBrake);
  }

 private:
  friend class Body;
  friend struct Solid;
  struct Model;

  static void FollowAll();
  static void LeadAll();
  void Release(const Solid& solid);
  void Drive();
  void KeepUpright() const;

  std::unique_ptr<Model> model_;  // none while nothing can push it
};

}  // namespace engine
