/*
 * Keeps a Box2D world in step with the 2D colliders and bodies. FollowAll compares the scene with
 * the Scenery noted last time; on a difference it describes everything anew and rebuilds the
 * solids whose Kind has changed. After that each Body2D passes on its place, settings and
 * velocity, and LeadAll brings back what Box2D made of them. Colliders without a Body2D are
 * fixtures in world coordinates on one shared ground body. LeadAll relies on the solids that
 * FollowAll has made, so it must come second.
 */
#include "engine/physics/solid_2d.h"

#include <algorithm>
#include <cstring>
#include <map>

#include "engine/physics/limits.h"
#include "engine/physics/triangles.h"
#include "engine/scene/named_layer.h"

namespace engine {
namespace {

// Layers are all it has to ask about: Box2D itself leaves out fixtures of one body and pairs in
// which neither body is dynamic. The collider comes from the fixture's user data, which must
// therefore be filled in when the fixture is created.
struct Filter final : b2ContactFilter {
  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override {
    const auto layer = [](const b2Fixture* of) { return NumberedLayer(Solid2D::ColliderOf(*of).object().layer); };
    return !Solid2D::Layers().Ignores(layer(a), layer(b));
  }
};

/// Where a part is to its body. Not by way of the world, whose rounding would make it seem to move.
Solid2D::Part Describe(Collider2D& collider, const Transform& top) {
  using Shape = Collider2D::Shape;
  const Vector2 half = collider.size * 0.5f, middle = collider.offset;
  const Vector3 scale = collider.transform().scale();
  Solid2D::Part part{&collider, collider.shape, {}, 0};
  if (collider.shape == Shape::Circle) {
    part.points = {middle};
    part.radius = Within(std::abs(collider.radius * scale.x), 0, Limits::kSize);
  } else if (collider.shape == Shape::Capsule) {
    // The longer side is the axis, and a tie stands upright. A size of (1, 3) gives thick 0.5 and
    // reach 1: ends 1 below and above the offset with a radius of 0.5, so 3 in all.
    const bool upright = half.y >= half.x;
    const float thick = std::min(half.x, half.y), reach = std::max(half.x, half.y) - thick;
    const Vector2 end = upright ? Vector2{0, reach} : Vector2{reach, 0};
    part.points = {middle - end, middle + end};
    part.radius = Within(std::abs(thick * (upright ? scale.x : scale.y)), 0, Limits::kSize);
  } else if (collider.shape == Shape::Box) {
    part.points = {middle - half, middle + Vector2{half.x, -half.y}, middle + half, middle + Vector2{-half.x, half.y}};
  } else {
    for (const Vector2 point : collider.points) part.points.push_back(middle + point);
  }
  for (Vector2& point : part.points) {
    Vector3 place{point.x, point.y, 0};
    // Takes the point up to `top`, which must be the collider's own transform or one above it.
    // Only the scale of `top` is applied, as the Box2D body or Placed adds its place and turn.
    // Depth counts on the way, since a tilted parent can turn it into the plane, and is dropped at
    // the end.
    for (const Transform* at = &collider.transform(); at != &top; at = at->parent()) {
      place = at->localPosition + at->localRotation * Scale(at->localScale, place);
    }
    place = Scale(top.scale(), place);
    point = Within(Vector2{place.x, place.y}, Limits::kSize);
  }
  return part;
}

// The direction of the right axis seen in the plane, from -pi to pi: a quarter turn about the
// forward axis gives pi / 2.
float AngleOf(Quaternion rotation) {
  const Vector3 right = rotation.Normalized() * kRight;
  return std::atan2(right.y, right.x);
}

/// A part that nobody moves: in the world.
Solid2D::Part Placed(Solid2D::Part part, const Transform& transform) {
  // The ground body stays at the origin, so the place goes into the points. A still collider that
  // moves therefore differs in kind and gets new fixtures.
  const Vector3 place = Within(transform.position(), Limits::kPlace);
  const b2Transform toWorld({place.x, place.y}, b2Rot(AngleOf(transform.rotation())));
  for (Vector2& point : part.points) point = FromBox(b2Mul(toWorld, ToBox(point)));
  return part;
}

/// What all that nobody moves is a part of, as the library looks at each body in every step. Joints hold on to another
/// one, since what they tie does not touch.
b2Body& Ground() {
  static b2Body& ground = []() -> b2Body& {
    const b2BodyDef still;
    return *Solid2D::World().CreateBody(&still);
  }();
  return ground;
}

/// Whether the library takes it for a polygon; it stops the program for one that is too thin.
bool IsThick(const b2Vec2* corners, int count) {
  float area = 0, length = 0;
  // Each triangle of the fan around corner 0 adds its cross product, so `area` is twice the real
  // one, with a sign for the winding. A strip of 1 by 0.004 gives 0.008 and, with a slop of 0.005,
  // would need about 0.01: too thin.
  for (int i = 1; i < count; ++i) {
    length = std::max(length, b2Distance(corners[0], corners[i]));
    if (i > 1) area += b2Cross(corners[i - 1] - corners[0], corners[i] - corners[0]);
  }
  return std::abs(area) >= 2 * b2_linearSlop * length && length > b2_linearSlop;
}

/// Whether the points of a collider say how it looks.
bool HasCorners(Collider2D::Shape shape) {
  return shape == Collider2D::Shape::Polygon || shape == Collider2D::Shape::Edge;
}

}  // namespace

b2World& Solid2D::World() {
  static Filter& filter = *new Filter;
  static b2World& world = *[] {  // outlives every collider
    auto* const made = new b2World({0, 0});
    made->SetContactFilter(&filter);
    made->SetAutoClearForces(false);  // there rarely are any
    return made;
  }();
  return world;
}
LayerPairs& Solid2D::Layers() {
  static LayerPairs pairs;
  return pairs;
}

Solid2D::Solid2D(Kind wanted) : kind(std::move(wanted)), body(nullptr) {
  // The body begins at the origin with no turn, just as position_ and rotation_ do, so FollowPlace
  // may return early for an object that stands there.
  b2BodyDef definition;
  if (kind.body) definition.type = kind.body->kinematic ? b2_kinematicBody : b2_dynamicBody;
  body = kind.body ? World().CreateBody(&definition) : &Ground();
  for (const Part& part : kind.parts) AddFixtures(part);
}
Solid2D::~Solid2D() {
  // The ground is shared, so only this solid's fixtures go. DestroyBody takes a body's fixtures
  // and joints along, hence the joints let go before it.
  if (!kind.body) {
    for (b2Fixture* fixture : fixtures_) body->DestroyFixture(fixture);
    return;
  }
  for (Joint2D* joint : Joint2D::all()) joint->Release(*this);
  World().DestroyBody(body);
}

void Solid2D::AddFixtures(const Part& part) {
  using Shape = Collider2D::Shape;
  b2FixtureDef definition;
  definition.density = 0;  // see SetMass
  definition.userData.pointer = reinterpret_cast<std::uintptr_t>(part.collider);
  // CreateFixture copies the shape, so the local ones below may end with their scope.
  const auto add = [&](const b2Shape& shape) {
    definition.shape = &shape;
    fixtures_.push_back(body->CreateFixture(&definition));
  };
  const auto addCorners = [&](const b2Vec2* corners, int count) {
    if (!IsThick(corners, count)) return;
    b2PolygonShape polygon;
    polygon.Set(corners, count);
    add(polygon);
  };
  if (part.shape == Shape::Circle || part.shape == Shape::Capsule) {
    for (const Vector2 end : part.points) {
      b2CircleShape circle;
      circle.m_p = ToBox(end);
      circle.m_radius = std::max(part.radius, b2_linearSlop);
      add(circle);
    }
  }
  // Joins the two round ends by a rectangle. `side` is the axis turned a quarter to the left: from
  // (0, -1) to (0, 1) with a radius of 0.5, the corners lie at x = -0.5 and x = 0.5. Ends that
  // nearly coincide need none.
  if (part.shape == Shape::Capsule) {
    const b2Vec2 from = ToBox(part.points[0]), to = ToBox(part.points[1]);
    b2Vec2 side = b2Cross(1.0f, to - from);
    side.Normalize();
    const b2Vec2 wide = part.radius * side;
    const b2Vec2 corners[] = {from + wide, from - wide, to - wide, to + wide};
    if (b2Distance(from, to) > b2_linearSlop) addCorners(corners, 4);
  }
  if (part.shape == Shape::Box) {
    b2Vec2 corners[4];
    std::ranges::transform(part.points, corners, ToBox);
    addCorners(corners, 4);
  }
  // Box2D polygons have to be convex and may have few corners, so an outline is cut up; triangles
  // that are too thin are left out.
  if (part.shape == Shape::Polygon) {
    for (const auto& triangle : CutIntoTriangles(part.points)) {
      const b2Vec2 corners[] = {ToBox(triangle[0]), ToBox(triangle[1]), ToBox(triangle[2])};
      addCorners(corners, 3);
    }
  }
  if (part.shape == Shape::Edge) {
    // Four points give three pieces; nothing joins the last to the first.
    for (std::size_t i = 1; i < part.points.size(); ++i) {
      const b2Vec2 from = ToBox(part.points[i - 1]), to = ToBox(part.points[i]);
      if (b2Distance(from, to) < b2_epsilon) continue;  // it could stop the program
      b2EdgeShape edge;
      edge.SetTwoSided(from, to);
      add(edge);
    }
  }
}

void Solid2D::Renew(std::unique_ptr<Solid2D>& solid, Kind wanted) {
  if (solid && solid->kind == wanted) return;
  // The old one goes first, so that its fixtures are gone before new ones stand in the same place.
  solid = nullptr;
  solid = std::make_unique<Solid2D>(std::move(wanted));
}

void Solid2D::FollowPlace(const Transform& transform) {
  // Noted even if the place turns out to be the same, as IsInPlace stays false while the seats are
  // empty.
  seats_.Clear();
  for (const Transform* at = &transform; at; at = at->parent()) seats_.Add(*at);
  const Vector3 position = transform.position();
  const Quaternion rotation = transform.rotation();
  if (position == position_ && rotation == rotation_) return;
  position_ = position;
  rotation_ = rotation;
  angle_ = AngleOf(rotation);
  const Vector3 place = Within(position, Limits::kPlace);
  body->SetTransform({place.x, place.y}, angle_);
  body->SetAwake(true);
}

// All of this can change in place, so it is not in the Kind and costs no rebuild.
void Solid2D::FollowMaterials() {
  for (b2Fixture* fixture : fixtures_) {
    const Collider2D& collider = ColliderOf(*fixture);
    if (fixture->IsSensor() != collider.trigger) fixture->SetSensor(collider.trigger);
    fixture->SetFriction(collider.friction);
    fixture->SetRestitution(collider.bounce);
  }
}

/// As if all its parts were of one material. The library's own sums stop the program where rounding eats what a small
/// part far from the middle adds.
void Solid2D::SetMass(float mass) {
  b2MassData all{0, {0, 0}, 0};
  // Adds up at density 1 and scales to `mass` afterwards. ComputeMass gives the inertia about the
  // body's origin, as SetMassData expects it. Two boxes of 1 by 1 at x = -1 and x = 3 with a mass
  // of 4 give a center of 1 and an inertia of 10.33 / 2 * 4 = 20.67.
  for (const b2Fixture* fixture : fixtures_) {
    b2MassData part;
    fixture->GetShape()->ComputeMass(&part, 1);
    all.mass += part.mass;
    all.center += part.mass * part.center;
    all.I += part.I;
  }
  // Edges have no area. With nothing else, the center stays at the origin and the inertia at 0.
  const float share = all.mass > 0 ? 1 / all.mass : 0;
  all.center *= share;
  const float least = mass * b2Dot(all.center, all.center);  // that of a point
  // SetMassData takes `least` off again to get the inertia about the center, and what is left must
  // be above 0.
  all.I = std::max(all.I * share * mass, least * 1.00001f);
  all.mass = mass;
  body->SetMassData(&all);
}

void Solid2D::FollowBody() {
  const Body2D& moved = *kind.body;
  if (body->IsEnabled() != moved.simulated) body->SetEnabled(moved.simulated);
  const b2BodyType type = moved.kinematic ? b2_kinematicBody : b2_dynamicBody;
  if (body->GetType() != type) body->SetType(type);
  if (body->IsFixedRotation() != moved.freezeRotation) body->SetFixedRotation(moved.freezeRotation);
  body->SetGravityScale(Within(moved.gravityScale, -Limits::kSpeed, Limits::kSpeed));
  body->SetLinearDamping(Within(moved.drag, 0, Limits::kSpeed));
  body->SetAngularDamping(Within(moved.angularDrag, 0, Limits::kSpeed));
  // Comes after SetType and SetFixedRotation, since both make Box2D work out the mass afresh from
  // fixtures whose density is 0.
  const float mass = Limits::Mass(moved.mass);
  if (!moved.kinematic && body->GetMass() != mass) SetMass(mass);
  if (moved.velocity == velocity_ && moved.spin == spin_) return;
  velocity_ = moved.velocity;
  spin_ = moved.spin;
  body->SetLinearVelocity(ToBox(Within(velocity_, Limits::kSpeed)));
  // Game code counts in degrees and Box2D in radians: 180 becomes pi. The limit applies to the
  // radians.
  body->SetAngularVelocity(Within(Vector2{spin_ * kDegreesToRadians, 0}, Limits::kSpeed).x);
  body->SetAwake(true);
}

/// How all colliders looked and stood when the library was last told. Little of that changes between two steps, so each
/// begins with a look at whether anything has.
struct Solid2D::Scenery {
  struct Outline {
    const Collider2D* collider;
    // A copy, because the points lie in memory of their own, outside the bytes that sizeof(Form2D)
    // covers.
    std::vector<Vector2> points = collider->points;

    bool IsSame() const { return points == collider->points; }
  };
  struct Mover {
    Body2D* body;
    Vector3 scale = body->transform().scale();
    std::vector<Collider2D*> parts = {};

    void Renew() const;
    void Follow();
  };

  Watched<sizeof(Form2D)> forms;
  std::vector<Outline> outlines;  // of those that have corners
  Seats seats;                    // up to the bodies, each before the one above it: whoever is a parent exists
  std::vector<Mover> movers;
  std::vector<Collider2D*> still;  // nobody moves them
  bool isWhole = false;            // the library knows all of it, and nobody has left

  static Scenery& Get() {
    static Scenery& scenery = *new Scenery;  // outlives every collider
    return scenery;
  }
  bool IsSame() {
    const auto isSame = [](const auto& each) { return each.IsSame(); };
    // isWhole is asked first, since the rest follows pointers to colliders and transforms that may
    // have left.
    return isWhole && forms.size() == Collider2D::all().size() && movers.size() == Body2D::all().size() &&
           seats.IsSame() && forms.IsSame() && std::ranges::all_of(outlines, isSame);
  }
  void LookAround();
};

void Solid2D::Scenery::Mover::Renew() const {
  Kind kind{{}, body};
  for (Collider2D* collider : parts) {
    // A collider that a body moves has no solid of its own, and MoverOf goes by that.
    collider->solid_ = nullptr;
    kind.parts.push_back(Describe(*collider, body->transform()));
  }
  Solid2D::Renew(body->solid_, std::move(kind));
  body->solid_->FollowMaterials();
}
void Solid2D::Scenery::Mover::Follow() {
  if (!body->solid_->IsInPlace()) {
    // Parts hold points that are already scaled, so a new scale needs new fixtures. Renew may
    // replace the solid, which is why it is fetched again below and placed only then.
    const Vector3 before = std::exchange(scale, body->transform().scale());
    if (scale != before) Renew();
    body->solid_->FollowPlace(body->transform());
  }
  body->solid_->FollowBody();
}

void Solid2D::Scenery::LookAround() {
  forms.Clear();
  outlines.clear();
  seats.Clear();
  movers.clear();
  still.clear();
  for (Body2D* body : Body2D::all()) movers.push_back({body});
  // Points into `movers`, which must not grow from here on.
  std::map<const Transform*, Mover*> places;
  for (Mover& mover : movers) places.emplace(&mover.body->transform(), &mover);
  const Transform* above = nullptr;  // most colliders stand beside others
  for (Collider2D* collider : Collider2D::all()) {
    forms.Add(static_cast<const Form2D*>(collider));
    if (HasCorners(collider->shape)) outlines.push_back({collider});
    // Climbs to the nearest transform with a Body2D. A collider on C, under B, under a body on A,
    // adds the seats C and B and joins the parts of A, whose own solid watches A and all above it.
    // If the climb finds no body, the collider is still.
    const Transform* at = &collider->transform();
    auto mover = places.find(at);
    if (mover == places.end()) seats.Add(*at);
    // The parents of a sibling just before are noted already, but the climb still has to find the
    // mover.
    const bool isNew = mover == places.end() && std::exchange(above, at->parent()) != at->parent();
    while (mover == places.end() && (at = at->parent())) {
      mover = places.find(at);
      if (isNew && mover == places.end()) seats.Add(*at);
    }
    (mover == places.end() ? still : mover->second->parts).push_back(collider);
  }
}
void Solid2D::LookAgain() {
  Scenery::Get().isWhole = false;
}

void Solid2D::FollowAll() {
  static int filtered = 0;
  Scenery& scenery = Scenery::Get();
  if (!scenery.IsSame()) {
    scenery.LookAround();
    for (Collider2D* collider : scenery.still) {
      const Transform& transform = collider->transform();
      Renew(collider->solid_, {{Placed(Describe(*collider, transform), transform)}});
      collider->solid_->FollowMaterials();
    }
    for (const Scenery::Mover& mover : scenery.movers) mover.Renew();
    // Set last, as only now does the library know all that LookAround noted.
    scenery.isWhole = true;
  }
  for (Scenery::Mover& mover : scenery.movers) mover.Follow();
  // Box2D does not ask the filter again by itself about contacts it already has, so a new version
  // of the layer pairs refilters every fixture.
  if (std::exchange(filtered, Layers().version()) == Layers().version()) return;
  for (b2Body* body = World().GetBodyList(); body; body = body->GetNext()) {
    for (b2Fixture* fixture = body->GetFixtureList(); fixture; fixture = fixture->GetNext()) fixture->Refilter();
  }
}

void Solid2D::LeadAll() {
  bool hasLed = false;
  for (Body2D* moved : Body2D::all()) {
    Solid2D& solid = *moved->solid_;
    const b2Body& body = *solid.body;
    if (!body.IsEnabled()) continue;
    solid.velocity_ = moved->velocity = FromBox(body.GetLinearVelocity());
    solid.spin_ = moved->spin = body.GetAngularVelocity() * kRadiansToDegrees;
    // Only what stands where game code says goes along with one above it that has just moved.
    if (moved->kinematic && solid.velocity_ == Vector2() && solid.spin_ == 0) continue;
    // Something above it was led earlier in this loop and took it along, so even a sleeping body
    // has to be put back where Box2D has it.
    const bool isCarried = hasLed && !solid.IsInPlace();
    if (!isCarried && !body.IsAwake()) continue;
    solid.Lead(moved->transform(), isCarried);
    hasLed = true;
  }
}

void Solid2D::Lead(Transform& transform, bool turns) {
  // Box2D knows no depth, so z stays as game code left it.
  position_ = {body->GetPosition().x, body->GetPosition().y, position_.z};
  transform.SetPosition(position_);
  // Only the change of angle is laid on rotation_, which keeps a tilt out of the plane. angle_
  // lies within half a turn of 0, while Box2D counts on: 7 against 0.717 differ by a full turn,
  // the remainder is about 0, and the rotation is left alone.
  const float turned = body->GetAngle() - angle_;
  if (turns || std::abs(std::remainder(turned, 2 * b2_pi)) > 1e-6f) {
    transform.SetRotation(Quaternion::AngleAxis(turned * kRadiansToDegrees, kForward) * rotation_);
    rotation_ = transform.rotation();
    angle_ = AngleOf(rotation_);
  }
  // This move is the library's own, and IsInPlace must not take it for one by game code.
  seats_.LookAgain();
}

}  // namespace engine
