/*
 * Decides whether a point is inside a volume: a global one holds every point, another needs a
 * collider on its own object.
 */
#include "render/post/post_process_volume.h"

#include "engine/physics/physics.h"

bool PostProcessVolume::Holds(engine::Vector3 eye) const {
  if (isGlobal) return true;
  return std::ranges::any_of(object().components(), [&](const auto& component) {
    const auto* const collider = dynamic_cast<const engine::Collider*>(component.get());
    if (!collider) return false;
    // Tests the bounds, not the shape, so the corners around a sphere count too.
    const engine::Bounds box = collider->bounds();
    const engine::Vector3 away = eye - box.center;
    return std::abs(away.x) <= box.extents.x && std::abs(away.y) <= box.extents.y && std::abs(away.z) <= box.extents.z;
  });
}
