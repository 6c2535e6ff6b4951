#include "engine/ui/collider.h"

#include "engine/ui/area.h"

namespace engine::UI {

Vector4 ColliderSides(const BoxCollider& collider) {
  const Vector2 middle = collider.center, half = collider.size * 0.5f;
  const Area* const area = collider.size == Vector2() ? collider.object().Get<Area>() : nullptr;
  return area ? area->sides() : Vector4{middle.x - half.x, middle.y - half.y, middle.x + half.x, middle.y + half.y};
}

Bounds ColliderBounds(const BoxCollider& collider) {
  const Vector4 at = ColliderSides(collider);
  GrowingBounds bounds;
  for (const Vector3 corner : {Vector3{at.x, at.y, 0}, {at.x, at.w, 0}, {at.z, at.w, 0}, {at.z, at.y, 0}}) {
    bounds.Add(collider.transform().ToWorld(corner));
  }
  return bounds.result();
}

}  // namespace engine::UI
