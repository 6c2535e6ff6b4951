#pragma once

#include <cstring>
#include <type_traits>

#include "engine/scene/transform.h"

namespace engine {

/// Bit for bit, which is quick to see.
template <class T>
bool Same(const T& known, const T& now) {
  static_assert(std::is_trivially_copyable_v<T>);
  return std::memcmp(&known, &now, sizeof(T)) == 0;
}

/// The place of a collider, or of something above it, when somebody looked.
struct Seat {
  const Transform* transform;
  const Transform* parent = transform->parent();
  Vector3 position = transform->localPosition, scale = transform->localScale;
  Quaternion rotation = transform->localRotation;

  bool IsSame() const {
    const Transform& now = *transform;
    return parent == now.parent() && Same(position, now.localPosition) && Same(scale, now.localScale) &&
           Same(rotation, now.localRotation);
  }
};

}  // namespace engine
