#include "engine/physics/body.h"

#include <algorithm>
#include <map>

#include "engine/clock.h"
#include "engine/physics/limits.h"
#include "engine/physics/solid.h"
#include "engine/physics/vehicle.h"

namespace engine {
namespace {

/// Two colliders that met in the last step, when somebody listens.
struct Touch {
  Ptr<Collider> a, b;
  bool trigger;
  Vector3 point, normal;

  void Tell(Contact::Phase phase) const {
    const auto tell = [](const Contact& contact) {
      if (!contact.self) return;
      const auto call = [=](ContactListener& to) { to.OnContact(contact); };
      Systems::Tell<ContactListener>(contact.self->object(), call);
      const Body* const body = contact.self->body();
      if (body && &body->object() != &contact.self->object()) Systems::Tell<ContactListener>(body->object(), call);
    };
    tell({phase, trigger, a, b, point, normal});
    tell({phase, trigger, b, a, point, -normal});
  }
};
std::map<std::pair<Collider*, Collider*>, Touch> touching;

void ReportTouches() {
  auto before = std::exchange(touching, {});
  btDispatcher& meetings = *Solid::World().getDispatcher();
  for (int i = 0; i < meetings.getNumManifolds(); ++i) {
    const btPersistentManifold& meeting = *meetings.getManifoldByIndexInternal(i);
    const Solid& a = *static_cast<Solid*>(meeting.getBody0()->getUserPointer());
    const Solid& b = *static_cast<Solid*>(meeting.getBody1()->getUserPointer());
    if (!a.listens && !b.listens) continue;
    for (int k = 0; k < meeting.getNumContacts(); ++k) {
      const btManifoldPoint& point = meeting.getContactPoint(k);
      Collider* const first = a.ColliderAt(point.m_partId0, point.m_index0);
      Collider* const second = b.ColliderAt(point.m_partId1, point.m_index1);
      const std::pair<Collider*, Collider*> pair = std::minmax({first, second});  // the solids come in any order
      if (!first || !second || touching.contains(pair)) continue;
      const Touch touch{first, second, a.kind.trigger || b.kind.trigger, FromBullet(point.getPositionWorldOnB()),
                        FromBullet(point.m_normalWorldOnB)};
      const auto known = before.find(pair);
      const bool stays =
          known != before.end() && known->second.a && known->second.b && known->second.trigger == touch.trigger;
      if (known != before.end()) {
        if (!stays) known->second.Tell(Contact::Phase::Exit);  // before it comes back as what it is now
        before.erase(known);
      }
      touching.emplace(pair, touch);
      touch.Tell(stays ? Contact::Phase::Stay : Contact::Phase::Enter);
    }
  }
  for (const auto& [pair, touch] : before) touch.Tell(Contact::Phase::Exit);
}

}  // namespace

Body::Body() = default;
Body::~Body() = default;
void Body::OnDisable() {
  Moved::OnDisable();
  solid_ = nullptr;
  Solid::LookAgain();
}

void Body::AddForce(Vector3 force, ForceMode mode) {
  if (mode == ForceMode::VelocityChange) velocity += force;
  if (mode == ForceMode::Impulse) velocity += force / Limits::Mass(mass);
  if (mode == ForceMode::Force) force_ += force;
  if (mode == ForceMode::Acceleration) force_ += force * mass;
}
void Body::MovePosition(Vector3 position) {
  goal_ = position;
  moving_ = true;
}
bool Body::asleep() const {
  return solid_ && !solid_->body->isActive();
}

void Body::StepAll() {
  if (all().empty() && Joint::all().empty() && touching.empty())
    return;  // nothing moves; questions look for themselves
  btDiscreteDynamicsWorld& world = Solid::World();
  for (Body* body : all()) {
    if (body->kinematic && std::exchange(body->moving_, false)) body->transform().SetPosition(body->goal_);
  }
  Solid::FollowAll();
  Joint::FollowAll();
  Vehicle::FollowAll();
  world.getSolverInfo().m_numIterations = Physics::solverIterations;
  for (Body* body : all()) {
    btRigidBody& solid = *body->solid_->body;
    if (const Vector3 force = std::exchange(body->force_, {}); force != Vector3()) {
      solid.activate();
      solid.applyCentralForce(ToBullet(Within(force, Limits::kSpeed * Limits::Mass(body->mass))));
    }
    if (!body->moving_) continue;
    solid.activate();
    const Vector3 way = body->goal_ - body->transform().position();
    solid.setLinearVelocity(ToBullet(Within(way, Limits::kPlace) / Clock::kFixedStep));
  }
  world.stepSimulation(Clock::kFixedStep, 0);
  for (Body* body : all()) {
    if (std::exchange(body->moving_, false)) body->solid_->body->setLinearVelocity(ToBullet(body->velocity));
  }
  Solid::LeadAll();
  Vehicle::LeadAll();
  Joint::ReportAll();
  ReportTouches();
}

}  // namespace engine
