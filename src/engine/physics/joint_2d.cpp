#include "engine/physics/joint_2d.h"

#include "engine/physics/limits.h"
#include "engine/physics/solid_2d.h"

namespace engine {
namespace {

b2Body& Ground() {  // what joints without a second body hold on to
  static b2Body& ground = []() -> b2Body& {
    const b2BodyDef still;
    return *Solid2D::World().CreateBody(&still);
  }();
  return ground;
}

b2Vec2 InWorld(const Transform& transform, Vector2 local) {
  const Vector3 place = Within(transform.ToWorld({local.x, local.y, 0}), Limits::kPlace);
  return {place.x, place.y};
}

}  // namespace

/// A joint as the library knows it.
struct Joint2D::Tie {
  ~Tie() { Solid2D::World().DestroyJoint(joint); }

  Settings settings;
  const Body2D* connected;
  b2Joint* joint;
};

Joint2D::Joint2D() = default;
Joint2D::~Joint2D() = default;
void Joint2D::OnDisable() {
  Moved::OnDisable();
  tie_ = nullptr;
}

void Joint2D::Release(const Solid2D& solid) {
  if (tie_ && (tie_->joint->GetBodyA() == solid.body || tie_->joint->GetBodyB() == solid.body)) tie_ = nullptr;
}

b2Joint* Joint2D::Make(b2Body& own, b2Body& other) const {
  const auto create = [](auto& definition) { return Solid2D::World().CreateJoint(&definition); };
  const b2Vec2 anchor = InWorld(transform(), settings.anchor);
  const b2Vec2 second =
      connected ? InWorld(connected->transform(), settings.connectedAnchor) : ToBox(settings.connectedAnchor);
  const Vector3 along = transform().rotation().Normalized() * Vector3{settings.axis.x, settings.axis.y, 0};
  const b2Vec2 axis{along.x, along.y};
  const Settings& s = settings;
  // The library measures how far the second body has gone from the first, which is the other one here.
  switch (s.kind) {
    case Kind::Hinge: {
      b2RevoluteJointDef hinge;
      hinge.Initialize(&other, &own, anchor);
      hinge.enableLimit = s.useLimits;
      hinge.lowerAngle = s.low * kDegreesToRadians;
      hinge.upperAngle = s.high * kDegreesToRadians;
      hinge.enableMotor = s.useMotor;
      hinge.motorSpeed = s.motorSpeed * kDegreesToRadians;
      hinge.maxMotorTorque = s.motorForce;
      return create(hinge);
    }
    case Kind::Distance:
    case Kind::Spring: {
      b2DistanceJointDef distance;
      distance.Initialize(&other, &own, second, anchor);
      if (s.kind == Kind::Spring) {
        distance.minLength = 0;
        distance.maxLength = 1e5f;
        b2LinearStiffness(distance.stiffness, distance.damping, s.frequency, s.damping, &other, &own);
      }
      return create(distance);
    }
    case Kind::Slider: {
      b2PrismaticJointDef slider;
      slider.Initialize(&other, &own, anchor, axis);
      slider.enableLimit = s.useLimits;
      slider.lowerTranslation = s.low;
      slider.upperTranslation = s.high;
      slider.enableMotor = s.useMotor;
      slider.motorSpeed = s.motorSpeed;
      slider.maxMotorForce = s.motorForce;
      return create(slider);
    }
    case Kind::Wheel: {
      b2WheelJointDef wheel;
      wheel.Initialize(&other, &own, anchor, axis);
      wheel.enableLimit = s.useLimits;
      wheel.lowerTranslation = s.low;
      wheel.upperTranslation = s.high;
      wheel.enableMotor = s.useMotor;
      wheel.motorSpeed = s.motorSpeed * kDegreesToRadians;
      wheel.maxMotorTorque = s.motorForce;
      b2LinearStiffness(wheel.stiffness, wheel.damping, s.frequency, s.damping, &other, &own);
      return create(wheel);
    }
    case Kind::Fixed: {
      b2WeldJointDef weld;
      weld.Initialize(&other, &own, anchor);
      return create(weld);
    }
    case Kind::Target: {
      b2MouseJointDef pull;
      pull.bodyA = &Ground();
      pull.bodyB = &own;
      pull.target = anchor;
      pull.maxForce = s.motorForce;
      b2LinearStiffness(pull.stiffness, pull.damping, s.frequency, s.damping, pull.bodyA, &own);
      return create(pull);
    }
  }
  return nullptr;
}

void Joint2D::FollowAll() {
  for (Joint2D* joint : all()) {
    const Body2D* const own = joint->object().Get<Body2D>();
    if (!own || !own->solid_ || own == joint->connected.get()) {
      joint->tie_ = nullptr;
      continue;
    }
    const bool both = joint->connected && joint->connected->solid_;
    const Body2D* const other = both ? joint->connected.get() : nullptr;  // it may be inactive until later
    if (!joint->tie_ || joint->tie_->settings != joint->settings || joint->tie_->connected != other) {
      joint->tie_ = nullptr;
      b2Joint* const made = joint->Make(*own->solid_->body, other ? *other->solid_->body : Ground());
      if (!made) continue;
      joint->tie_.reset(new Tie{joint->settings, other, made});
    }
    if (joint->settings.kind != Kind::Target) continue;
    auto& pull = static_cast<b2MouseJoint&>(*joint->tie_->joint);
    if (pull.GetTarget() != ToBox(joint->target)) pull.SetTarget(ToBox(joint->target));
  }
}

}  // namespace engine
