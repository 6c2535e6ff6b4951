#pragma once

#include <btBulletDynamicsCommon.h>

#include <algorithm>
#include <memory>
#include <optional>
#include <vector>

#include "engine/physics/joint.h"
#include "engine/physics/layer_pairs.h"
#include "engine/physics/physics.h"

namespace engine {

inline btVector3 ToBullet(Vector3 v) {
  return {v.x, v.y, v.z};
}
inline btQuaternion ToBullet(Quaternion q) {
  return {q.x, q.y, q.z, q.w};
}
inline Vector3 FromBullet(const btVector3& v) {
  return {v.x(), v.y(), v.z()};
}

/// One thing as the library knows it: a Body with its colliders, or a collider that no Body moves. Triggers always
/// stand for themselves, since the library lets either all of a thing through or nothing.
struct Solid {
  struct Part {
    Collider* collider;
    Collider::Shape shape;
    Vector3 size;
    const Mesh* mesh;
    Vector3 place;  // from the object's position, in its rotation
    Quaternion turn;

    bool operator==(const Part&) const = default;
  };
  /// What cannot be changed in place.
  struct Kind {
    std::vector<Part> parts;
    Body* body = nullptr;  // that moves it
    bool trigger = false;
    float mass = 0;  // 0: nothing pushes it
    int layer = 0, pairs = 0;

    bool operator==(const Kind&) const = default;
  };

  explicit Solid(Kind wanted);
  ~Solid();

  static btDiscreteDynamicsWorld& World();
  static LayerPairs& Layers();
  /// Brings all in line with what game code has written.
  static void FollowAll();
  /// Does the same for questions about shapes and places, of which many come at a time: nothing while all is where it
  /// was.
  static void CatchUp();
  /// The next question must not believe what the last one saw: something has left, or the library knows newer places.
  static void LookAgain();
  static void LeadAll();
  /// Ends the body's solid if the collider is a part of it.
  static void Forget(Body& body, const Collider& collider) {
    const Solid* const solid = body.solid_.get();
    if (solid && std::ranges::find(solid->kind.parts, &collider, &Part::collider) != solid->kind.parts.end()) {
      body.solid_ = nullptr;
    }
  }

  SceneObject& object() const { return kind.body && !kind.trigger ? kind.body->object() : first->object(); }
  btTransform PlaceOf(std::size_t part) const { return body->getWorldTransform() * places[part]; }
  /// The collider that a contact's numbers mean.
  Collider* ColliderAt(int part, int index) const;

  Kind kind;
  Collider* const first;
  Vector3 middle;  // of the parts: where the library has its origin
  btTriangleMesh triangles;
  std::vector<std::unique_ptr<btCollisionShape>> shapes;
  std::vector<btTransform> places;
  btCompoundShape all;
  std::optional<btRigidBody> body;
  bool listens = false;

 private:
  static void Follow(std::unique_ptr<Solid>& solid, Kind& kind);
  std::unique_ptr<btCollisionShape> MakeShape(const Part& part);
  /// Follows boxes that only grow or shrink, and keeps joints and contacts; false when more is different.
  bool Resize(const Kind& wanted);
  void Place(Vector3 position, Quaternion rotation);
  void FollowBody();
  void Lead();

  Vector3 position_, velocity_, spin_;  // as game code last saw them
  Quaternion rotation_;
};

}  // namespace engine
