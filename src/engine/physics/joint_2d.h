#pragma once

#include <memory>

#include "engine/physics/physics_2d.h"

class b2Body;
class b2Joint;

namespace engine {

/// Ties the Body2D of its object to another one, or to the place where it is. An object may have several; everything
/// may be written at any time.
class Joint2D final : public Moved<Joint2D> {
 public:
  static constexpr Systems::Place kPlace = Systems::kPhysics2D;
  static void StepAll() { Body2D::StepAll(); }

  /// Turns about the anchor; keeps the distance; pulls towards the distance it began with; slides along the axis; the
  /// same with a spring, and turning; holds as it began; follows `target`.
  enum class Kind { Hinge, Distance, Spring, Slider, Wheel, Fixed, Target };

  /// What cannot be changed in place.
  struct Settings {
    Kind kind = Kind::Hinge;
    Vector2 anchor, connectedAnchor;      // local; the second counts for Distance and Spring
    Vector2 axis{1, 0};                   // local, of Slider and Wheel
    float frequency = 2, damping = 0.5f;  // of springs: turns a second, and 1 for none that swings
    bool useLimits = false;
    float low = 0, high = 0;  // degrees, or units along the axis
    bool useMotor = false;
    float motorSpeed = 0, motorForce = 1000;  // degrees or units a second

    bool operator==(const Settings&) const = default;
    static void Fields(auto& self, auto&& field) {
      field("kind", self.kind);
      field("anchor", self.anchor);
      field("connectedAnchor", self.connectedAnchor);
      field("axis", self.axis);
      field("frequency", self.frequency);
      field("damping", self.damping);
      field("useLimits", self.useLimits);
      field("low", self.low);
      field("high", self.high);
      field("useMotor", self.useMotor);
      field("motorSpeed", self.motorSpeed);
      field("motorForce", self.motorForce);
    }
  };

  Settings settings;
  Ptr<Body2D> connected;  // none: the world
  Vector2 target;         // in the world

  Joint2D();
  ~Joint2D() override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) {
    Settings::Fields(self.settings, field);
    field("connected", self.connected);
    field("target", self.target);
  }

 private:
  friend class Body2D;
  friend struct Solid2D;
  struct Tie;

  static void FollowAll();
  void Release(const Solid2D& solid);
  b2Joint* Make(b2Body& own, b2Body& other) const;

  std::unique_ptr<Tie> tie_;
};

}  // namespace engine
