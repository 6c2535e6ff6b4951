#pragma once

#include "engine/scene/component.h"
#include "engine/scene/scene_object.h"

namespace engine {

/// Moves its object like a person: an upright capsule that slides along what it meets and climbs low steps.
class CharacterController final : public Component {
 public:
  enum Sides { kNone = 0, kSides = 1, kAbove = 2, kBelow = 4 };

  float radius = 0.5f, height = 2;
  Vector3 center;
  float stepOffset = 0.3f, slopeLimit = 45;  // the highest step, and the steepest ground in degrees

  /// Says where it touched something.
  int Move(Vector3 motion);
  bool isGrounded() const { return grounded_; }  // after the last move

  static void Fields(auto& self, auto&& field) {
    field("radius", self.radius);
    field("height", self.height);
    field("center", self.center);
    field("stepOffset", self.stepOffset);
    field("slopeLimit", self.slopeLimit);
  }

 private:
  /// As far as it can go, sliding; returns what it touched.
  int Slide(Vector3 motion);

  bool grounded_ = false;
};

}  // namespace engine
