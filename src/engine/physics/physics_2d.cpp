#include "engine/physics/physics_2d.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/physics/limits.h"
#include "engine/physics/solid_2d.h"

namespace engine {
namespace {

/// Whether its object does, or that of the body that moves it.
bool Listens(const Collider2D& collider) {
  if (collider.object().Get<ContactListener2D>()) return true;
  const Body2D* const body = Solid2D::MoverOf(collider);
  return body && body->object().Get<ContactListener2D>();
}

/// Two colliders that touch, when somebody listens.
struct Touch {
  using Phase = Contact2D::Phase;
  enum class Seen { No, Within, AtEnd };  // in the present step: a fast thing may be gone again at its end

  std::pair<Collider2D*, Collider2D*> pair;
  Ptr<Collider2D> a = pair.first, b = pair.second;
  bool trigger = false;
  bool known = false;  // since an earlier step
  Seen seen = Seen::No;
  int points = 0;
  b2WorldManifold where = {};  // the normal leads from a to b

  void Tell(Phase phase) const {
    Tell(phase, a, b, -1);
    Tell(phase, b, a, 1);
  }

 private:
  void Tell(Phase phase, const Ptr<Collider2D>& self, const Ptr<Collider2D>& other, float side) const {
    if (!self) return;
    const auto tell = [&](const SceneObject& object) {
      for (const auto& component : object.components()) {
        auto* const listener = component->activeAndEnabled() ? As<ContactListener2D>(component.get()) : nullptr;
        if (!listener || (phase != Phase::Enter && !listener->hearsAll())) continue;
        Contact2D contact{phase, trigger, self, other, {}, FromBox(side * where.normal)};
        for (int i = 0; i < points; ++i) contact.points.push_back(FromBox(where.points[i]));
        Systems::Later(*component, [listener, contact = std::move(contact)] { listener->OnContact(contact); });
      }
    };
    tell(self->object());
    const Body2D* const body = Solid2D::MoverOf(*self);
    if (body && &body->object() != &self->object()) tell(body->object());
  }
};
std::vector<Touch> touches;  // sorted by their pairs

void Note(b2Contact& contact, Touch::Seen seen) {
  const b2Fixture &a = *contact.GetFixtureA(), &b = *contact.GetFixtureB();
  Collider2D* const first = &Solid2D::ColliderOf(a);
  const std::pair<Collider2D*, Collider2D*> pair = std::minmax({first, &Solid2D::ColliderOf(b)});
  auto touch = std::ranges::lower_bound(touches, pair, {}, &Touch::pair);
  if (touch == touches.end() || touch->pair != pair) {
    if (!Listens(*pair.first) && !Listens(*pair.second)) return;
    touch = touches.insert(touch, {pair});
  }
  const bool trigger = a.IsSensor() || b.IsSensor();
  if (touch->trigger != trigger || !touch->a || !touch->b) {
    if (touch->known) touch->Tell(Touch::Phase::Exit);
    *touch = {.pair = pair, .trigger = trigger};
  }
  if (std::exchange(touch->seen, seen) == seen || trigger) return;  // another part of them has said where
  contact.GetWorldManifold(&touch->where);
  if (pair.first != first) touch->where.normal = -touch->where.normal;  // the parts come in any order
  touch->points = contact.GetManifold()->pointCount;
}

struct Begun final : b2ContactListener {
  void BeginContact(b2Contact* contact) override { Note(*contact, Touch::Seen::Within); }
} begun;

void ReportTouches() {
  for (b2Contact* contact = Solid2D::World().GetContactList(); contact; contact = contact->GetNext()) {
    if (contact->IsTouching()) Note(*contact, Touch::Seen::AtEnd);
  }
  std::erase_if(touches, [](const Touch& touch) {
    const bool isOver = touch.seen == Touch::Seen::No;
    if (isOver) touch.Tell(Touch::Phase::Exit);
    return isOver;
  });
  for (Touch& touch : touches) {
    touch.Tell(std::exchange(touch.known, true) ? Touch::Phase::Stay : Touch::Phase::Enter);
    touch.seen = Touch::Seen::No;
  }
}

/// Calls with each fixture on the layers near the box; those of disabled bodies are not in the world's tree.
template <class Call>
void ForEachFixture(b2Vec2 low, b2Vec2 high, std::uint32_t layers, Call call) {
  struct Found final : b2QueryCallback {
    std::vector<b2Fixture*> fixtures;
    bool ReportFixture(b2Fixture* fixture) override {
      if (std::ranges::find(fixtures, fixture) == fixtures.end()) fixtures.push_back(fixture);
      return true;
    }
  } found;
  Solid2D::World().QueryAABB(&found, {low, high});
  for (b2Fixture* fixture : found.fixtures) {
    if (layers >> Solid2D::ColliderOf(*fixture).object().layer & 1) call(*fixture);
  }
}

/// Of several hits on one collider, the nearest.
std::vector<RayHit2D> Sorted(std::vector<RayHit2D> hits) {
  std::ranges::stable_sort(hits, {}, &RayHit2D::distance);
  std::vector<RayHit2D> each;
  for (RayHit2D& hit : hits) {
    if (std::ranges::find(each, hit.collider, &RayHit2D::collider) == each.end()) each.push_back(std::move(hit));
  }
  return each;
}

Vector2 Along(Vector2 direction, float distance) {
  const float length = direction.Length();
  return length > 0 ? direction * (std::min(distance, 1e5f) / length) : Vector2();
}

}  // namespace

Body2D::Body2D() = default;
Body2D::~Body2D() = default;
void Body2D::OnDisable() {
  Moved::OnDisable();
  Solid2D::LookAgain();
  solid_ = nullptr;
}

void Body2D::AddForce(Vector2 force, ForceMode mode) {
  if (mode == ForceMode::VelocityChange) velocity = velocity + force;
  if (mode == ForceMode::Impulse) velocity = velocity + force * (1 / Limits::Mass(mass));
  if (mode == ForceMode::Force) force_ = force_ + force;
  if (mode == ForceMode::Acceleration) force_ = force_ + force * mass;
}
bool Body2D::asleep() const {
  return solid_ && simulated && !solid_->body->IsAwake() && solid_->IsInPlace() && velocity == solid_->velocity_ &&
         force_ == Vector2();
}

void Body2D::StepAll() {
  b2World& world = Solid2D::World();
  world.SetContactListener(&begun);
  world.SetGravity(ToBox(Within(Physics2D::gravity, Limits::kSpeed)));
  Solid2D::FollowAll();
  Joint2D::FollowAll();
  bool isPushed = false;
  for (Body2D* body : all()) {
    if (const Vector2 force = std::exchange(body->force_, {}); force != Vector2()) {
      const Vector2 within = Within(force, Limits::kSpeed * Limits::Mass(body->mass));
      body->solid_->body->ApplyForceToCenter(ToBox(within), true);
      isPushed = true;
    }
  }
  world.Step(Clock::kFixedStep, 8, 3);
  if (isPushed) world.ClearForces();
  Solid2D::LeadAll();
  ReportTouches();
}

Collider2D::Collider2D() = default;
Collider2D::~Collider2D() = default;
void Collider2D::OnDisable() {
  Moved::OnDisable();
  Solid2D::LookAgain();
  solid_ = nullptr;
  for (Body2D* body : Body2D::all()) Solid2D::Forget(*body, *this);  // it may have been moved since it became a part
}

Body2D* Collider2D::body() const {
  for (const Transform* at = &transform(); at; at = at->parent()) {
    Body2D* const found = at->object().Get<Body2D>();
    if (found && found->activeAndEnabled()) return found;
  }
  return nullptr;
}

std::vector<RayHit2D> Physics2D::CastAll(Vector2 origin, Vector2 direction, float distance, std::uint32_t layers) {
  Solid2D::FollowAll();
  const Vector2 way = Along(direction, distance);
  const b2Vec2 from = ToBox(origin), to = ToBox(origin + way);
  std::vector<RayHit2D> hits;
  ForEachFixture(b2Min(from, to), b2Max(from, to), layers, [&](b2Fixture& fixture) {
    Collider2D* const collider = &Solid2D::ColliderOf(fixture);
    b2RayCastOutput found;
    if (fixture.TestPoint(from)) {
      hits.push_back({collider, origin, Along(way, -1), origin, 0});
    } else if (way != Vector2() && fixture.RayCast(&found, {from, to, 1}, 0)) {
      const Vector2 point = origin + way * found.fraction;
      hits.push_back({collider, point, FromBox(found.normal), point, way.Length() * found.fraction});
    }
  });
  return Sorted(std::move(hits));
}

std::optional<RayHit2D> Physics2D::Cast(Vector2 origin, Vector2 direction, float distance, std::uint32_t layers) {
  std::vector<RayHit2D> hits = CastAll(origin, direction, distance, layers);
  return hits.empty() ? std::nullopt : std::optional(std::move(hits.front()));
}

std::vector<RayHit2D> Physics2D::SweepCircle(Vector2 center, float radius, Vector2 direction, float distance,
                                             std::uint32_t layers) {
  Solid2D::FollowAll();
  const Vector2 way = Along(direction, distance);
  const b2Vec2 from = ToBox(center), to = ToBox(center + way), wide{radius, radius};
  b2CircleShape circle;
  circle.m_radius = radius;
  b2Transform place;
  place.Set(from, 0);
  std::vector<RayHit2D> hits;
  ForEachFixture(b2Min(from, to) - wide, b2Max(from, to) + wide, layers, [&](b2Fixture& fixture) {
    Collider2D* const collider = &Solid2D::ColliderOf(fixture);
    const b2Transform& other = fixture.GetBody()->GetTransform();
    if (b2TestOverlap(fixture.GetShape(), 0, &circle, 0, other, place)) {
      hits.push_back({collider, center, Along(way, -1), center, 0});
      return;
    }
    b2ShapeCastInput input;
    input.proxyA.Set(fixture.GetShape(), 0);
    input.proxyB.Set(&circle, 0);
    input.transformA = other;
    input.transformB = place;
    input.translationB = ToBox(way);
    b2ShapeCastOutput found;
    if (way == Vector2() || !b2ShapeCast(&found, &input)) return;
    const Vector2 at = center + way * found.lambda, normal = FromBox(found.normal);
    const float side = normal.x * way.x + normal.y * way.y > 0 ? -1.0f : 1.0f;  // against the way
    hits.push_back({collider, FromBox(found.point), normal * side, at, way.Length() * found.lambda});
  });
  return Sorted(std::move(hits));
}

void Physics2D::IgnoreLayers(int a, int b, bool ignore) {
  Solid2D::Layers().Ignore(a, b, ignore);
}
bool Physics2D::Ignores(int a, int b) {
  return Solid2D::Layers().Ignores(a, b);
}

}  // namespace engine
