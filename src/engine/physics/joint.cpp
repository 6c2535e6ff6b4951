#include "engine/physics/joint.h"

#include "engine/physics/solid.h"

namespace engine {

/// A joint as the library knows it.
struct Joint::Tie {
  /// `a` and `b` are where the two have the joint, with the free axis as x.
  Tie(btRigidBody& first, btRigidBody& second, const btTransform& a, const btTransform& b, const HingeJoint* hinge)
      : constraint(first, second, a, b) {
    for (int axis = 0; axis < 6; ++axis) constraint.setLimit(axis, 0, 0);
    if (hinge) {
      constraint.setLimit(3, 1, -1);  // free
      constraint.enableSpring(3, hinge->useSpring);
      constraint.setStiffness(3, hinge->spring);
      constraint.setDamping(3, hinge->damper);
      constraint.setEquilibriumPoint(3, -hinge->target * kDegreesToRadians);
    }
    for (btVector3* force : {&feedback.m_appliedForceBodyA, &feedback.m_appliedTorqueBodyA,
                             &feedback.m_appliedForceBodyB, &feedback.m_appliedTorqueBodyB}) {
      force->setZero();  // the library measures only where it has something to hold
    }
    constraint.setJointFeedback(&feedback);
    Solid::World().addConstraint(&constraint, true);
  }
  ~Tie() { Solid::World().removeConstraint(&constraint); }

  btJointFeedback feedback;
  btGeneric6DofSpring2Constraint constraint;
};

Joint::Joint() = default;
Joint::~Joint() = default;
void Joint::OnDisable() {
  Moved::OnDisable();
  tie_ = nullptr;
}

void Joint::Release(const Solid& solid) {
  if (!tie_) return;
  const btRigidBody* const body = &*solid.body;
  if (&tie_->constraint.getRigidBodyA() == body || &tie_->constraint.getRigidBodyB() == body) tie_ = nullptr;
}

void Joint::FollowAll() {
  for (Joint* joint : all()) {
    const Body* const own = joint->object().Get<Body>();
    if (!own || !own->solid_ || own == joint->connected.get()) continue;
    const bool other = joint->connected && joint->connected->solid_;
    btRigidBody& first = *own->solid_->body;
    btRigidBody& second = other ? *joint->connected->solid_->body : btTypedConstraint::getFixedBody();
    if (joint->tie_ && &joint->tie_->constraint.getRigidBodyB() == &second) continue;
    const auto* const hinge = dynamic_cast<HingeJoint*>(joint);
    const Transform& transform = joint->transform();
    const Vector3 axis = hinge ? transform.rotation() * hinge->axis : kRight;
    const Vector3 side = std::abs(Dot(axis.Normalized(), kUp)) > 0.9f ? kRight : kUp;
    // Forward is the axis after LookRotation; the joint wants it as x.
    const Quaternion turn = Quaternion::LookRotation(axis, side) * Quaternion::Euler({0, -90, 0});
    const btTransform place(ToBullet(turn), ToBullet(transform.ToWorld(joint->anchor)));
    joint->tie_ = std::make_unique<Tie>(first, second, first.getWorldTransform().inverse() * place,
                                        second.getWorldTransform().inverse() * place, hinge);
  }
}

void Joint::ReportAll() {
  for (Joint* joint : std::vector(all())) {
    if (!joint->tie_) continue;
    joint->force_ = FromBullet(joint->tie_->feedback.m_appliedForceBodyA);
    const float force = joint->force_.Length();
    if (force <= joint->breakForce) continue;
    Systems::Tell<JointListener>(joint->object(), [=](JointListener& to) { to.OnJointBreak(force); });
    joint->tie_ = nullptr;
    joint->object().Destroy(*joint);
  }
}

}  // namespace engine
