#pragma once

#include <memory>

#include "engine/animation/systems.h"

namespace engine {

struct Solid;

/// The numbers are those that scripts pass.
enum class ForceMode { Force = 0, Impulse = 1, VelocityChange = 2, Acceleration = 5 };

/// Moves its object as its mass and what it meets ask for. Its shape is that of all colliders on its object and below.
/// Every field, and the place of the object, may be written at any time.
class Body final : public Moved<Body> {
 public:
  static constexpr Systems::Place kPlace = Systems::kPhysics;
  static void StepAll();

  float mass = 1;
  bool gravity = true;
  bool kinematic = false;  // moved by game code alone, and pushes others
  bool freezePosition = false, freezeRotation = false;
  float drag = 0, angularDrag = 0.05f;  // the share of its speed that it loses in a second, roughly
  Vector3 velocity, spin;               // units and radians a second

  Body();
  ~Body() override;
  void OnDisable() override;

  /// A force or an acceleration acts during the next step, the others at once.
  void AddForce(Vector3 force, ForceMode mode = ForceMode::Force);
  /// Gets there in the next step and pushes what is in the way. To jump there, write the transform's position.
  void MovePosition(Vector3 position);
  bool asleep() const;

  static void Fields(auto& self, auto&& field) {
    field("mass", self.mass);
    field("gravity", self.gravity);
    field("kinematic", self.kinematic);
    field("freezePosition", self.freezePosition);
    field("freezeRotation", self.freezeRotation);
    field("drag", self.drag);
    field("angularDrag", self.angularDrag);
    field("velocity", self.velocity);
  }

 private:
  friend class Collider;
  friend class Joint;
  friend class Vehicle;
  friend struct Solid;

  std::unique_ptr<Solid> solid_;
  Vector3 force_, goal_;
  bool moving_ = false;  // to its goal
};

}  // namespace engine
