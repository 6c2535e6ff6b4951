#pragma once

#include <box2d/b2_distance.h>
#include <box2d/box2d.h>

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/physics/joint_2d.h"
#include "engine/physics/layer_pairs.h"
#include "engine/physics/physics_2d.h"
#include "engine/physics/seats.h"

namespace engine {

inline b2Vec2 ToBox(Vector2 v) {
  return {v.x, v.y};
}
inline Vector2 FromBox(b2Vec2 v) {
  return {v.x, v.y};
}

/// One thing as the library knows it: a Body2D with its colliders, or a collider that none moves.
struct Solid2D {
  struct Part {
    Collider2D* collider;
    Collider2D::Shape shape;
    std::vector<Vector2> points;  // its corners, middle or ends, to the body that moves it, else in the world
    float radius;

    bool operator==(const Part&) const = default;
  };
  /// What cannot be changed in place.
  struct Kind {
    std::vector<Part> parts;
    Body2D* body = nullptr;

    bool operator==(const Kind&) const = default;
  };

  explicit Solid2D(Kind wanted);
  ~Solid2D();

  static b2World& World();
  static LayerPairs& Layers();
  static Collider2D& ColliderOf(const b2Fixture& fixture) {
    return *reinterpret_cast<Collider2D*>(const_cast<b2Fixture&>(fixture).GetUserData().pointer);
  }
  /// Brings all in line with what game code has written.
  static void FollowAll();
  static void LeadAll();
  /// A collider or a body has left.
  static void LookAgain();
  /// What moves the collider, or null; right after FollowAll only.
  static const Body2D* MoverOf(const Collider2D& collider) { return collider.solid_ ? nullptr : collider.body(); }
  /// Ends the body's solid if the collider is a part of it.
  static void Forget(Body2D& body, const Collider2D& collider) {
    const Solid2D* const solid = body.solid_.get();
    if (solid && std::ranges::find(solid->kind.parts, &collider, &Part::collider) != solid->kind.parts.end()) {
      body.solid_ = nullptr;
    }
  }

  const Kind kind;
  b2Body* body;

 private:
  friend class Body2D;

  struct Scenery;

  /// A new one, unless it is of that kind.
  static void Renew(std::unique_ptr<Solid2D>& solid, Kind wanted);
  /// Whether nobody but the library has moved its object, or one above it.
  bool IsInPlace() { return !seats_.empty() && seats_.IsSame(); }
  void FollowPlace(const Transform& transform);
  /// `turns` when it may point elsewhere than the library has it.
  void Lead(Transform& transform, bool turns);
  void FollowMaterials();
  void AddFixtures(const Part& part);
  void FollowBody();
  void SetMass(float mass);

  std::vector<b2Fixture*> fixtures_;

  // Of a Body2D:
  Seats seats_;       // of its object and of all above it
  Vector3 position_;  // as game code last saw them
  Quaternion rotation_;
  float angle_ = 0;  // the same in the plane, in radians
  Vector2 velocity_;
  float spin_ = 0;
};

}  // namespace engine
