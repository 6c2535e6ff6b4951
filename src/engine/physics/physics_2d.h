#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/physics/body.h"

namespace engine {

struct Solid2D;
class Collider2D;

/// Moves its object in the plane of x and y, turning about z. Its shape is that of all Collider2Ds on its object and
/// below. Every field, and the place of the object, may be written at any time.
class Body2D final : public Moved<Body2D> {
 public:
  static constexpr Systems::Place kPlace = Systems::kPhysics2D;
  static void StepAll();

  float mass = 1, gravityScale = 1;
  bool simulated = true;   // otherwise it neither moves nor touches
  bool kinematic = false;  // moved by game code alone, and pushes others
  bool freezeRotation = false;
  float drag = 0, angularDrag = 0.05f;
  Vector2 velocity;  // units a second
  float spin = 0;    // degrees a second

  Body2D();
  ~Body2D() override;
  void OnDisable() override;

  /// A force or an acceleration acts during the next step, the others at once.
  void AddForce(Vector2 force, ForceMode mode = ForceMode::Force);
  /// At rest; never before the first step after it was shown, moved or pushed.
  bool asleep() const;

  static void Fields(auto& self, auto&& field) {
    field("mass", self.mass);
    field("gravityScale", self.gravityScale);
    field("simulated", self.simulated);
    field("kinematic", self.kinematic);
    field("freezeRotation", self.freezeRotation);
    field("drag", self.drag);
    field("angularDrag", self.angularDrag);
    field("velocity", self.velocity);
    field("spin", self.spin);
  }

 private:
  friend class Joint2D;
  friend struct Solid2D;

  std::unique_ptr<Solid2D> solid_;
  Vector2 force_;
};

/// What a Collider2D is, but for its corners: side by side, since each step compares it as a whole.
struct alignas(32) Form2D {
  enum class Shape : std::uint8_t { Box, Circle, Capsule, Polygon, Edge };

  Shape shape = Shape::Box;
  bool trigger = false;        // lets everything through, and reports it
  std::uint16_t gap = 0;       // physics compares all bytes at once, so each has a value
  Vector2 offset, size{1, 1};  // local; a capsule is as long as its longer side, and round at the ends
  float radius = 0.5f;         // local, of a circle
  float friction = 0.4f, bounce = 0;
};

/// What others bump into and rays hit, in the plane of x and y.
class Collider2D final : public Moved<Collider2D>, public Form2D {
 public:
  static constexpr Systems::Place kPlace = Systems::kPhysics2D;
  static void StepAll() { Body2D::StepAll(); }

  std::vector<Vector2> points;  // local, of a polygon, in either direction, or of an open line

  Collider2D();
  ~Collider2D() override;
  void OnDisable() override;

  /// The Body2D that moves it, or null.
  Body2D* body() const;

  static void Fields(auto& self, auto&& field) {
    field("shape", self.shape);
    field("offset", self.offset);
    field("size", self.size);
    field("radius", self.radius);
    field("points", self.points);
    field("trigger", self.trigger);
    field("friction", self.friction);
    field("bounce", self.bounce);
  }

 private:
  friend struct Solid2D;

  std::unique_ptr<Solid2D> solid_;  // unless it is a part of its Body2D's
};

struct Contact2D {
  enum class Phase { Enter, Stay, Exit } phase;
  bool trigger;  // one of the two lets the other through
  Ptr<Collider2D> self, other;
  std::vector<Vector2> points;  // in the world, at most two; none for triggers
  Vector2 normal;               // away from the other
};
/// Hears, after each step, what the colliders of its object touch, and those of its Body2D. All contacts of a step are
/// reported, also when an earlier call deactivates the object.
class ContactListener2D {
 public:
  virtual ~ContactListener2D() = default;
  virtual void OnContact(const Contact2D& contact) = 0;
  /// Whether it also hears that contacts stay and end, not only that they begin.
  virtual bool hearsAll() const { return true; }
};

struct RayHit2D {
  Ptr<Collider2D> collider;
  Vector2 point, normal;
  Vector2 center;  // of a swept circle when it touches
  float distance = 0;
};

/// Questions about the colliders as they are now, and what holds for all. What a query begins in is hit at distance 0.
class Physics2D {
 public:
  static constexpr std::uint32_t kUsualLayers = ~(1u << 2);

  /// The nearest first. At length 0 it asks what covers the point.
  static std::vector<RayHit2D> CastAll(Vector2 origin, Vector2 direction, float distance = 1e5f,
                                       std::uint32_t layers = kUsualLayers);
  static std::optional<RayHit2D> Cast(Vector2 origin, Vector2 direction, float distance = 1e5f,
                                      std::uint32_t layers = kUsualLayers);
  static std::vector<RayHit2D> SweepCircle(Vector2 center, float radius, Vector2 direction, float distance = 1e5f,
                                           std::uint32_t layers = kUsualLayers);

  /// Whether things on the two layers pass through each other. Throws for a layer outside 0 to 31.
  static void IgnoreLayers(int a, int b, bool ignore = true);
  static bool Ignores(int a, int b);

  static inline Vector2 gravity{0, -9.81f};
};

}  // namespace engine
