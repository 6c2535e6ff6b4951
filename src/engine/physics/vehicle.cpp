/*
 * Rolls vehicles on Bullet's raycast wheels, which are rays and springs rather than bodies.
 * FollowAll goes through all vehicles, builds or drops the Model of each, and turns its inputs
 * into wheel forces and an upright torque. The world then moves the body through the action that
 * the Model has registered. LeadAll afterwards copies the resulting wheel poses to the visible
 * shapes.
 */
#include "engine/physics/vehicle.h"

#include <BulletDynamics/Vehicle/btRaycastVehicle.h>

#include "engine/clock.h"
#include "engine/physics/solid.h"

namespace engine {
namespace {

/// The ground below a wheel: anything that holds, but for the vehicle itself.
class WheelRays final : public btVehicleRaycaster {
 public:
  explicit WheelRays(const btRigidBody& own) : own_(own) {}

  void* castRay(const btVector3& from, const btVector3& to, btVehicleRaycasterResult& result) override {
    struct Nearest final : btCollisionWorld::ClosestRayResultCallback {
      Nearest(const btVector3& from, const btVector3& to, const btRigidBody& own)
          : ClosestRayResultCallback(from, to), own(own) {}
      bool needsCollision(btBroadphaseProxy* proxy) const override {
        const auto* const other = static_cast<btCollisionObject*>(proxy->m_clientObject);
        // The ray starts within the vehicle, so its own body has to be left out. Things without
        // contact response, and layers that the vehicle's layer ignores, hold no wheel either.
        return other != &own && other->hasContactResponse() && !Solid::Layers().Ignores(LayerOf(own), LayerOf(*other));
      }
      static int LayerOf(const btCollisionObject& thing) {
        // Needs a Solid behind the user pointer of each object that a ray may meet.
        return static_cast<Solid*>(thing.getUserPointer())->kind.layer;
      }
      const btRigidBody& own;
    } nearest(from, to, own_);
    Solid::World().rayTest(from, to, nearest);
    if (!nearest.hasHit()) return nullptr;
    result.m_hitPointInWorld = nearest.m_hitPointWorld;
    result.m_hitNormalInWorld = nearest.m_hitNormalWorld.normalized();
    result.m_distFraction = nearest.m_closestHitFraction;
    // Bullet takes any non-null result as ground. For a collision object that is no rigid body the
    // upcast gives null, so the wheel hangs free there.
    return const_cast<btRigidBody*>(btRigidBody::upcast(nearest.m_collisionObject));
  }

 private:
  const btRigidBody& own_;
};

}  // namespace

/// As the library knows it.
struct Vehicle::Model {
  // Bullet keeps the addresses of `body` and `ground`, and the world that of `rolling`, so a Model
  // must stay where it was made. Grip, springs and wheel places are read here only; later changes
  // wait for the next Model.
  Model(btRigidBody& body, const Vehicle& vehicle, Vector3 middle)
      : body(body), ground(body), rolling(tuning, &body, &ground) {
    // Right is x, up is y, ahead is z; KeepUpright reads the columns of the basis in the same way.
    rolling.setCoordinateSystem(0, 1, 2);
    for (const Wheel& wheel : vehicle.wheels) {
      // The spring's upper end; it carries the vehicle about halfway down.
      const Vector3 top = Scale(wheel.place, vehicle.transform().scale()) - middle + kUp * vehicle.travel;
      // The spring's rest length equals `travel`, so an unpressed hub hangs `travel` below the
      // top, back at `wheel.place`.
      btWheelInfo& made =
          rolling.addWheel(ToBullet(top), {0, -1, 0}, {-1, 0, 0}, vehicle.travel, wheel.radius, tuning, wheel.steers);
      // Bullet wants centimetres here: a travel of 0.3 becomes 30.
      made.m_maxSuspensionTravelCm = vehicle.travel * 100;
      made.m_maxSuspensionForce = BT_LARGE_FLOAT;
      made.m_suspensionStiffness = vehicle.stiffness;
      made.m_wheelsDampingCompression = made.m_wheelsDampingRelaxation = vehicle.damping;
      made.m_frictionSlip = vehicle.grip;
      made.m_rollInfluence = 0.02f;
    }
    Solid::World().addAction(&rolling);
  }
  // The world holds a plain pointer to the action, which must go before the members do.
  ~Model() { Solid::World().removeAction(&rolling); }

  btRigidBody& body;
  WheelRays ground;
  btRaycastVehicle::btVehicleTuning tuning;
  btRaycastVehicle rolling;
};

Vehicle::Vehicle() = default;
Vehicle::~Vehicle() = default;
void Vehicle::OnDisable() {
  Moved::OnDisable();
  model_ = nullptr;
}

void Vehicle::Release(const Solid& solid) {
  // The Model refers to the body, so it may not outlive it.
  if (model_ && &model_->body == &*solid.body) model_ = nullptr;
}

void Vehicle::FollowAll() {
  for (Vehicle* const vehicle : all()) {
    const Body* const own = vehicle->object().Get<Body>();
    // Drive divides by the inverse mass, which is zero for a body without mass.
    const bool moves = own && own->solid_ && own->solid_->kind.mass > 0;
    if (!moves) {
      vehicle->model_ = nullptr;
      continue;
    }
    if (!vehicle->model_) {
      vehicle->model_ = std::make_unique<Model>(*own->solid_->body, *vehicle, own->solid_->middle);
    }
    vehicle->Drive();
    vehicle->KeepUpright();
  }
}

void Vehicle::Drive() {
  const float mass = 1 / model_->body.getInvMass();
  const auto share = static_cast<float>(std::max<std::size_t>(wheels.size(), 1));
  // Bullet takes the brake as an impulse for one step, hence the factor kFixedStep, but the engine
  // as a force.
  const float hold = Within(brakeInput, 0, 1) * braking * mass / share * Clock::kFixedStep;
  const float push = hold > 0 ? 0 : Within(accelInput, -1, 1) * acceleration * mass / share;  // or no brake would help
  // Halves at a speed of 20: 28 degrees become 28 / (1 + 0.05 * 20) = 14.
  const float turn = Within(steerInput, -1, 1) * steering / (1 + 0.05f * velMag());
  // The list may have changed since the Model was built, so only wheels that both know are
  // touched.
  const int count = std::min(model_->rolling.getNumWheels(), static_cast<int>(wheels.size()));
  for (int i = 0; i < count; ++i) {
    const Wheel& wheel = wheels[static_cast<std::size_t>(i)];
    model_->rolling.applyEngineForce(wheel.drives ? push : 0, i);
    model_->rolling.setBrake(hold, i);
    model_->rolling.setSteeringValue(wheel.steers ? turn * kDegreesToRadians : 0, i);
  }
  // A body at rest may have fallen asleep, and forces alone would not wake it.
  if (push != 0 || turn != 0) model_->body.activate();
}

/// Leans into bends, and lands on both wheels. Nobody holds a vehicle that lies already.
void Vehicle::KeepUpright() const {
  if (balance <= 0 || fallen()) return;
  btRigidBody& body = model_->body;
  const btMatrix3x3& turned = body.getWorldTransform().getBasis();
  const btVector3 ahead = turned.getColumn(2), up = turned.getColumn(1);
  // Grows with speed up to 12, where full steering gives 12 * 0.02 = 0.24, a lean of about 13
  // degrees.
  const float lean = Within(steerInput, -1, 1) * std::min(velMag(), 12.0f) * 0.02f;
  const btVector3 wanted = (btVector3(0, 1, 0) + turned.getColumn(0) * lean).normalized();
  // The cross product's part along `ahead` grows with the sine of the missing angle, and its sign
  // tells which way to turn.
  const float roll = up.cross(wanted).dot(ahead), rolling = body.getAngularVelocity().dot(ahead);
  // The floor avoids a division by zero when the body cannot turn about this axis.
  const float inertia = 1 / std::max(body.getInvInertiaDiagLocal().z(), btScalar(1e-6f));
  // A damped spring: multiplied by the inertia, the same `balance` turns light and heavy vehicles
  // equally fast, and the 0.2 keeps them from swinging.
  body.applyTorque(ahead * (inertia * balance * (roll - 0.2f * rolling)));
  // On the ground the wheels decide the pitch, so that it can follow a slope; only in the air is
  // it levelled, and more gently than the roll.
  if (wheelsOnGround() > 0) return;
  const btVector3 aside = turned.getColumn(0);
  const float pitch = up.cross(btVector3(0, 1, 0)).dot(aside), pitching = body.getAngularVelocity().dot(aside);
  const float weight = 1 / std::max(body.getInvInertiaDiagLocal().x(), btScalar(1e-6f));
  body.applyTorque(aside * (weight * balance * (0.3f * pitch - 0.1f * pitching)));
}

void Vehicle::LeadAll() {
  for (const Vehicle* const vehicle : all()) {
    if (!vehicle->model_) continue;
    btRaycastVehicle& rolling = vehicle->model_->rolling;
    const int count = std::min(rolling.getNumWheels(), static_cast<int>(vehicle->wheels.size()));
    for (int i = 0; i < count; ++i) {
      const auto& shape = vehicle->wheels[static_cast<std::size_t>(i)].shape;
      if (!shape) continue;
      // False takes the body's own transform instead of the interpolated one.
      rolling.updateWheelTransform(i, false);
      const btTransform& place = rolling.getWheelTransformWS(i);
      const btQuaternion turn = place.getRotation();
      shape->SetPosition(FromBullet(place.getOrigin()));
      shape->SetRotation({turn.x(), turn.y(), turn.z(), turn.w()});
    }
  }
}

float Vehicle::sqrVelMag() const {
  const Body* const own = object().Get<Body>();
  return own ? own->velocity.SquaredLength() : 0;
}
bool Vehicle::fallen() const {
  constexpr float kLying = 0.42f;  // 65 degrees
  // The y of the up vector is the cosine of the tilt, and cos 65° is about 0.42.
  return transform().up().y < kLying;
}
int Vehicle::wheelsOnGround() const {
  int count = 0;
  // Without a Model the loop ends at once and the count is 0.
  for (int i = 0; model_ && i < model_->rolling.getNumWheels(); ++i) {
    count += model_->rolling.getWheelInfo(i).m_raycastInfo.m_isInContact;
  }
  return count;
}

}  // namespace engine
