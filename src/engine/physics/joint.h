#pragma once

#include <limits>
#include <memory>

#include "engine/physics/body.h"

namespace engine {

/// Ties the Body of its object to another one, or to the place where it is. An object may have several.
class Joint : public Moved<Joint> {
 public:
  static constexpr Systems::Place kPlace = Systems::kPhysics;
  static void StepAll() { Body::StepAll(); }

  Ptr<Body> connected;  // none: the world
  Vector3 anchor;       // local
  float breakForce = std::numeric_limits<float>::infinity();

  Joint();
  ~Joint() override;
  void OnDisable() override;

  Vector3 currentForce() const { return force_; }  // of the last step

  static void Fields(auto& self, auto&& field) {
    field("connected", self.connected);
    field("anchor", self.anchor);
    field("breakForce", self.breakForce);
  }

 private:
  friend class Body;
  friend struct Solid;
  struct Tie;

  static void FollowAll();
  static void ReportAll();  // what broke in the last step
  void Release(const Solid& solid);

  std::unique_ptr<Tie> tie_;
  Vector3 force_;
};

/// Holds both as they were to each other when it began.
class FixedJoint final : public Joint {};

/// Lets them turn about one axis.
class HingeJoint final : public Joint {
 public:
  Vector3 axis = kForward;                   // local
  bool useSpring = false;                    // back to the target
  float spring = 0, damper = 0, target = 0;  // the target in degrees

  static void Fields(auto& self, auto&& field) {
    Joint::Fields(self, field);
    field("axis", self.axis);
    field("useSpring", self.useSpring);
    field("spring", self.spring);
    field("damper", self.damper);
    field("target", self.target);
  }
};

/// Hears when a joint on its object broke; the joint goes at the end of the frame.
class JointListener {
 public:
  virtual ~JointListener() = default;
  virtual void OnJointBreak(float force) = 0;
};

}  // namespace engine
