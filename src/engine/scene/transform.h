#pragma once

#include <cstddef>
#include <cstdint>
#include <cstring>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/math.h"
#include "engine/object.h"

namespace engine {

class SceneObject;

/// Where something stands in the space of its parent.
struct Placement {
  Vector3 localPosition, localScale = kOne;
  Quaternion localRotation;

  /// Bit for bit, which is quick to see.
  friend bool operator==(const Placement& a, const Placement& b) {
    std::uint64_t left[5], right[5];
    static_assert(sizeof left == sizeof a);
    std::memcpy(left, &a, sizeof a);
    std::memcpy(right, &b, sizeof b);
    const auto difference = [&](int i) { return left[i] ^ right[i]; };
    return (difference(0) | difference(1) | difference(2) | difference(3) | difference(4)) == 0;
  }
};

/// Where a scene object is, below which parent, and its children in order.
class Transform : public Object, public Placement {
 public:
  explicit Transform(SceneObject& object);
  ~Transform() override;

  SceneObject& object() const { return object_; }

  Vector3 position() const;
  void SetPosition(Vector3 position);
  Quaternion rotation() const;
  void SetRotation(Quaternion rotation);
  /// Exact while no ancestor combines a rotation with an uneven scale.
  Vector3 scale() const;
  Vector3 localEulerAngles() const { return localRotation.EulerAngles(); }
  void SetLocalEulerAngles(Vector3 degrees) { localRotation = Quaternion::Euler(degrees); }
  Vector3 eulerAngles() const { return rotation().EulerAngles(); }
  void SetEulerAngles(Vector3 degrees) { SetRotation(Quaternion::Euler(degrees)); }

  Vector3 forward() const { return rotation() * kForward; }
  Vector3 up() const { return rotation() * kUp; }
  Vector3 right() const { return rotation() * kRight; }
  void SetForward(Vector3 direction) { SetRotation(Quaternion::LookRotation(direction)); }
  void LookAt(Vector3 point, Vector3 above = kUp) { SetRotation(Quaternion::LookRotation(point - position(), above)); }

  Vector3 ToWorld(Vector3 localPoint) const;
  Vector3 ToLocal(Vector3 worldPoint) const;

  Transform* parent() const { return parent_; }
  /// Null makes it a root. Refused (throws) for a parent below this one, and while either is being destroyed.
  void SetParent(Transform* parent, bool keepWorldPlacement = true);
  std::size_t childCount() const { return children_.size(); }
  Transform& child(std::size_t index) const;  // throws std::out_of_range
  std::size_t siblingIndex() const;
  /// Clamped to the last place.
  void SetSiblingIndex(std::size_t index);
  /// A child by name, or a deeper one by "child/grandchild"; inactive ones too. Null when there is none.
  Transform* Find(std::string_view path) const;
  Transform& root();
  /// All children become roots.
  void DetachChildren();
  /// Destroys them immediately, the last first.
  void DestroyChildren();

  /// How often something active came below another parent, since the program started.
  static std::uint32_t regroupings() { return regroupings_; }

 private:
  friend class Scene;
  friend class Scenery;
  friend class SceneObject;

  std::vector<std::unique_ptr<SceneObject>>& Siblings() const;

  static inline std::uint32_t regroupings_ = 0;
  SceneObject& object_;
  Transform* parent_ = nullptr;
  mutable std::uint32_t seat_ = 0;  // in the scenery, if it is there
  std::vector<std::unique_ptr<SceneObject>> children_;
};

}  // namespace engine
