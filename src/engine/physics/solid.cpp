/*
 * Carries the state of colliders and bodies into a Bullet world and the results back. FollowAll
 * describes what game code wants as Kinds, and Follow keeps, resizes or rebuilds the Solid behind
 * each; LeadAll then writes the places and velocities that Bullet worked out back to the bodies. A
 * Solid remembers the last place and velocity both sides agreed on, so that only changes by game
 * code are passed on. LeadAll needs a solid for every Body, so FollowAll has to come first.
 * CatchUp compares a snapshot and skips all this while nothing differs.
 */
#include "engine/physics/solid.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/physics/layer_pairs.h"
#include "engine/physics/limits.h"
#include "engine/physics/seats.h"
#include "engine/physics/vehicle.h"
#include "engine/scene/named_layer.h"

namespace engine {
namespace {

// Solids with the same body pointer never meet, which keeps a Body apart from its own triggers
// and, as both pointers are then null, two unmoved colliders apart from each other. The Solid is
// read through the user pointer, so that has to be set before the solid enters the world.
struct Filter final : btOverlapFilterCallback {
  bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override {
    const auto kind = [](const btBroadphaseProxy* proxy) -> const Solid::Kind& {
      return static_cast<Solid*>(static_cast<btCollisionObject*>(proxy->m_clientObject)->getUserPointer())->kind;
    };
    if (kind(a).parts.empty() || kind(b).parts.empty()) return false;  // it has no collider, and touches nobody
    return (kind(a).body || kind(b).body) && kind(a).body != kind(b).body &&
           !Solid::Layers().Ignores(kind(a).layer, kind(b).layer);
  }
};

struct Everything {
  Everything() {
    gCalculateCombinedRestitutionCallback = [](const btCollisionObject* a, const btCollisionObject* b) {
      return std::max(a->getRestitution(), b->getRestitution());
    };
    places.getOverlappingPairCache()->setOverlapFilterCallback(&filter);
  }

  Filter filter;
  btDefaultCollisionConfiguration rules;
  btCollisionDispatcher meetings{&rules};
  btDbvtBroadphase places;
  btSequentialImpulseConstraintSolver solver;
  btDiscreteDynamicsWorld world{&meetings, &places, &solver, &rules};
};

/// Where a part is to its Body. Not by way of the world, whose rounding would make it seem to move.
Solid::Part Describe(Collider& collider, const Transform& top) {
  Vector3 place = collider.center;
  Quaternion turn;
  // Climbs from the collider to `top`, which must be its own transform or one above it. A center
  // of (1, 0, 0) on an unturned object scaled by 2 and set at (0, 3, 0) becomes (2, 3, 0). The
  // scale of `top` follows below; its position and rotation stay out, as the solid's own transform
  // carries them.
  for (const Transform* at = &collider.transform(); at != &top; at = at->parent()) {
    place = at->localPosition + at->localRotation * Scale(at->localScale, place);
    turn = at->localRotation * turn;
  }
  return {&collider,
          collider.shape,
          Within(Scale(collider.size, collider.transform().scale()), Limits::kSize),
          collider.mesh.get(),
          Within(Scale(top.scale(), place), Limits::kPlace),
          turn.Normalized()};
}

}  // namespace

btDiscreteDynamicsWorld& Solid::World() {
  static Everything& everything = *new Everything;  // outlives every collider
  return everything.world;
}
LayerPairs& Solid::Layers() {
  static LayerPairs pairs;
  return pairs;
}

// A Mesh that has no mesh, or no whole triangle in it, falls through to the end and becomes a box
// of its size.
std::unique_ptr<btCollisionShape> Solid::MakeShape(const Part& part) {
  if (part.shape == Collider::Shape::Mesh && part.mesh) {
    const std::vector<Vertex>& vertices = part.mesh->geometry().vertices;
    const auto at = [&](std::uint32_t corner) { return ToBullet(Scale(vertices[corner].point, part.size)); };
    for (const auto& corners : part.mesh->geometry().parts) {
      for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
        triangles.addTriangle(at(corners[i]), at(corners[i + 1]), at(corners[i + 2]));
      }
    }
    // The shape reads its corners through this pointer, so `triangles` is a member, declared ahead
    // of `shapes` to outlive them.
    if (triangles.getNumTriangles() > 0) return std::make_unique<btBvhTriangleMeshShape>(&triangles, true);
  }
  const Vector3 size{std::abs(part.size.x), std::abs(part.size.y), std::abs(part.size.z)};
  if (part.shape == Collider::Shape::Ball) return std::make_unique<btSphereShape>(size.x / 2);
  if (part.shape == Collider::Shape::Capsule) {
    // Bullet wants the height between the centers of the round ends: size (1, 3, 1) gives a radius
    // of 0.5 and a height of 2, so 3 in all. One wider than tall becomes a ball.
    return std::make_unique<btCapsuleShape>(size.x / 2, std::max(size.y - size.x, 0.0f));
  }
  return std::make_unique<btBoxShape>(ToBullet(size / 2));
}

Solid::Solid(Kind wanted) : kind(std::move(wanted)), first(kind.parts.empty() ? nullptr : kind.parts[0].collider) {
  // The origin goes to the average of the part places: parts at x = 0 and x = 4 give 2, and stand
  // at -2 and 2 in the compound.
  for (const Part& part : kind.parts) middle += part.place / static_cast<float>(kind.parts.size());
  for (const Part& part : kind.parts) {
    places.emplace_back(ToBullet(part.turn), ToBullet(part.place - middle));
    all.addChildShape(places.back(), shapes.emplace_back(MakeShape(part)).get());
  }
  if (kind.parts.empty()) shapes.push_back(std::make_unique<btEmptyShape>());
  // A lone part lies right at the middle, so if it is not turned either, its shape can serve
  // without the compound around it.
  const bool plain = shapes.size() == 1 && (kind.parts.empty() || kind.parts[0].turn == Quaternion());
  btCollisionShape* const shape = plain ? shapes[0].get() : &all;
  btVector3 inertia(0, 0, 0);
  if (kind.mass > 0 && !kind.parts.empty()) shape->calculateLocalInertia(kind.mass, inertia);
  if (kind.mass > 0 && kind.parts.empty()) inertia = btVector3(1, 1, 1) * (kind.mass * 0.1f);  // of a unit ball
  body.emplace(btRigidBody::btRigidBodyConstructionInfo(kind.mass, nullptr, shape, inertia));
  body->setUserPointer(this);
  // A Body with mass 0 is moved by game code alone, so it is kinematic and kept awake. A collider
  // without a Body stays static, as Bullet has it for mass 0.
  if (kind.body && kind.mass == 0) {
    body->setCollisionFlags(body->getCollisionFlags() | btCollisionObject::CF_KINEMATIC_OBJECT);
    body->setActivationState(DISABLE_DEACTIVATION);
  }
  if (kind.trigger) body->setCollisionFlags(body->getCollisionFlags() | btCollisionObject::CF_NO_CONTACT_RESPONSE);
  Place(object().transform().position(), object().transform().rotation());
  // Bullet derives a kinematic body's velocity from the way between these two transforms. Place
  // leaves the older one alone for mass 0, so without this line a new solid would seem to have
  // shot here from the origin.
  body->setInterpolationWorldTransform(body->getWorldTransform());
  World().addRigidBody(&*body);
}

// Joints and vehicles let go while the rigid body still exists, and it leaves the world before the
// shapes it points to are destroyed.
Solid::~Solid() {
  for (Joint* joint : Joint::all()) joint->Release(*this);
  for (Vehicle* vehicle : Vehicle::all()) vehicle->Release(*this);
  World().removeRigidBody(&*body);
}

// Bullet names a child of a compound as (-1, index), a triangle with a part from 0 up, and a
// simple shape as (-1, -1). So (-1, 2) is the third part, (0, 57) the first Mesh part, and
// whatever fits neither gives `first`.
Collider* Solid::ColliderAt(int part, int index) const {
  if (part < 0 && index >= 0 && index < static_cast<int>(kind.parts.size())) {
    return kind.parts[static_cast<std::size_t>(index)].collider;
  }
  const auto mesh = std::ranges::find(kind.parts, Collider::Shape::Mesh, &Part::shape);
  return part >= 0 && mesh != kind.parts.end() ? mesh->collider : first;
}

void Solid::Place(Vector3 position, Quaternion rotation) {
  // Kept as game code wrote them, neither limited nor normalized: Follow compares them with the
  // transform, and an object beyond the limit would otherwise seem to move each time.
  position_ = position;
  rotation_ = rotation;
  rotation = rotation.Normalized();
  const btTransform place(ToBullet(rotation), ToBullet(Within(position, Limits::kPlace) + rotation * middle));
  body->setWorldTransform(place);
  if (kind.mass > 0) body->setInterpolationWorldTransform(place);
}

bool Solid::Resize(const Kind& wanted) {
  Kind resized = wanted;
  // Puts the old size into every box that has one above 0 on each axis; if the kinds are equal
  // after that, only box sizes differ. Zero is ruled out because the new scale is a ratio: going
  // from 2 to 3 multiplies by 1.5.
  for (std::size_t i = 0; i < std::min(resized.parts.size(), kind.parts.size()); ++i) {
    const Part& part = kind.parts[i];
    const bool isBox = part.shape == Collider::Shape::Box && part.size.x > 0 && part.size.y > 0 && part.size.z > 0;
    if (isBox) resized.parts[i].size = part.size;
  }
  if (resized != kind) return false;
  for (std::size_t i = 0; i < wanted.parts.size(); ++i) {
    const Vector3 now = wanted.parts[i].size, before = kind.parts[i].size;
    if (now == before) continue;
    const btVector3 scale = shapes[i]->getLocalScaling();
    shapes[i]->setLocalScaling(scale * btVector3(now.x / before.x, now.y / before.y, now.z / before.z).absolute());
    // The compound keeps bounds of its children, and setting the same place again makes it work
    // them out anew.
    all.updateChildTransform(static_cast<int>(i), places[i]);
    kind.parts[i].size = now;
  }
  World().updateSingleAabb(&*body);
  return true;
}

void Solid::Follow(std::unique_ptr<Solid>& solid, Kind& kind) {
  if (!solid || (solid->kind != kind && !solid->Resize(kind))) {
    // The old solid has to leave the world before the new one enters it at the same place.
    solid = nullptr;
    solid = std::make_unique<Solid>(kind);
  }
  btRigidBody& body = *solid->body;
  const Transform& transform = solid->object().transform();
  // A rigid body has one friction and one bounce, so the first collider speaks for all the parts.
  if (solid->first) {
    body.setFriction(solid->first->friction);
    body.setRestitution(solid->first->bounce);
  }
  if (transform.position() != solid->position_ || transform.rotation() != solid->rotation_) {
    solid->Place(transform.position(), transform.rotation());
    body.activate();
    World().updateSingleAabb(&body);
  }
  if (kind.mass > 0) solid->FollowBody();
}

void Solid::FollowBody() {
  const Body& moved = *kind.body;
  body->setGravity(moved.gravity ? ToBullet(Within(Physics::gravity, Limits::kSpeed)) : btVector3(0, 0, 0));
  body->setDamping(Clamp01(moved.drag), Clamp01(moved.angularDrag));
  body->setLinearFactor(btVector3(1, 1, 1) * (moved.freezePosition ? 0.0f : 1.0f));
  body->setAngularFactor(moved.freezeRotation ? 0.0f : 1.0f);
  // Lead leaves both sides equal, so a difference means that game code has written. Without this
  // return, the activate below would keep bodies from ever falling asleep.
  if (moved.velocity == velocity_ && moved.spin == spin_) return;
  velocity_ = moved.velocity;
  spin_ = moved.spin;
  body->setLinearVelocity(ToBullet(Within(velocity_, Limits::kSpeed)));
  body->setAngularVelocity(ToBullet(Within(spin_, Limits::kSpeed)));
  body->activate();
}

void Solid::FollowAll() {
  LookAgain();  // or things that go back to where the last question saw them would not be told
  static std::vector<std::pair<Body*, Collider*>> parts;
  static Kind kind;
  parts.clear();
  for (Collider* collider : Collider::all()) {
    Body* const body = collider->body();
    if (body && !collider->trigger) {
      parts.emplace_back(body, collider);
      collider->solid_ = nullptr;
      continue;
    }
    // The version of the layer pairs is part of the kind, so a change of which layers ignore each
    // other rebuilds the solids and sends them through the filter again.
    kind = {{}, body, collider->trigger, 0, NumberedLayer(collider->object().layer), Layers().version()};
    kind.parts.push_back(Describe(*collider, collider->transform()));
    Follow(collider->solid_, kind);
    collider->solid_->listens =
        collider->object().Get<ContactListener>() || (body && body->solid_ && body->solid_->listens);
  }
  // equal_range below needs the order by Body. It has to be stable: parts that swapped places
  // would make the kind differ and rebuild the solid for nothing.
  std::ranges::stable_sort(parts, {}, &std::pair<Body*, Collider*>::first);
  for (Body* body : Body::all()) {
    const float mass = body->kinematic ? 0 : Limits::Mass(body->mass);
    kind = {{}, body, false, mass, NumberedLayer(body->object().layer), Layers().version()};
    bool listens = body->object().Get<ContactListener>() != nullptr;
    for (const auto& [owner, collider] :
         std::ranges::equal_range(parts, body, {}, &std::pair<Body*, Collider*>::first)) {
      kind.parts.push_back(Describe(*collider, body->transform()));
      // Bullet's triangle mesh shapes are made for things that nothing pushes.
      if (collider->shape == Collider::Shape::Mesh) kind.mass = 0;
      if (&collider->object() != &body->object()) listens |= collider->object().Get<ContactListener>() != nullptr;
    }
    Follow(body->solid_, kind);
    body->solid_->listens = listens;
  }
}

namespace {

/// What the last question saw. It outlives every collider.
struct LastView {
  // The default initializers read the collider's present values, so a fresh Look compared with a
  // stored one shows any change.
  struct Look {
    const Collider* collider;
    Collider::Shape shape = collider->shape;
    Vector3 center = collider->center, size = collider->size;
    const Mesh* mesh = collider->mesh.get();
    bool trigger = collider->trigger;

    bool operator==(const Look&) const = default;
    bool IsSame() const { return *this == Look{collider}; }
  };

  std::vector<Look> looks;
  std::vector<Body*> bodies;
  Seats seats;           // each before the one above it: whoever is a parent exists
  bool isWhole = false;  // nobody has left since then

  bool IsSame() {
    const auto isSame = [](const auto& each) { return each.IsSame(); };
    // isWhole is asked first, as the looks and seats lead to objects that may no longer exist once
    // something has left.
    return isWhole && looks.size() == Collider::all().size() && bodies == Body::all() && seats.IsSame() &&
           std::ranges::all_of(looks, isSame);
  }
  void LookAround() {
    looks.clear();
    seats.Clear();
    bodies = Body::all();
    const Transform* above = nullptr;  // most colliders stand beside others
    for (const Collider* collider : Collider::all()) {
      looks.push_back({collider});
      const Transform& transform = collider->transform();
      seats.Add(transform);
      // Siblings in a row share all that is above them, so only the first of them adds the chain
      // of parents.
      if (std::exchange(above, transform.parent()) == transform.parent()) continue;
      for (const Transform* at = above; at; at = at->parent()) seats.Add(*at);
    }
    isWhole = true;
  }
}& lastView = *new LastView;

}  // namespace

void Solid::CatchUp() {
  if (lastView.IsSame()) return;
  FollowAll();
  // Has to come after FollowAll, which begins by marking the view as stale.
  lastView.LookAround();
}
void Solid::LookAgain() {
  lastView.isWhole = false;
}

void Solid::LeadAll() {
  for (Body* body : Body::all()) {
    if (body->solid_->kind.mass > 0 && body->solid_->body->isActive()) body->solid_->Lead();
  }
}

void Solid::Lead() {
  Body& moved = *kind.body;
  const btTransform& place = body->getWorldTransform();
  const btQuaternion turn = place.getRotation();
  const Quaternion rotation{turn.x(), turn.y(), turn.z(), turn.w()};
  Transform& transform = moved.transform();
  transform.SetRotation(rotation);
  // The reverse of Place, which put Bullet's origin at position + rotation * middle.
  transform.SetPosition(FromBullet(place.getOrigin()) - rotation * middle);
  // Read back from the transform, whose rounding may alter them; Follow would take the difference
  // for a move by game code.
  position_ = transform.position();
  rotation_ = transform.rotation();
  velocity_ = moved.velocity = Within(FromBullet(body->getLinearVelocity()), Limits::kSpeed);
  spin_ = moved.spin = Within(FromBullet(body->getAngularVelocity()), Limits::kSpeed);
  body->setLinearVelocity(ToBullet(velocity_));
  body->setAngularVelocity(ToBullet(spin_));
}

}  // namespace engine
