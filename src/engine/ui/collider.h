#pragma once

#include "engine/bounds.h"
#include "engine/physics/box_collider.h"
#include "engine/scene/scene_object.h"

namespace engine::UI {

/// Returns where touches meet it, in the space of its object: left, bottom, right, top. Unless it has a size of its
/// own, it is as large as the widget beside it.
Vector4 ColliderSides(const BoxCollider& collider);
/// Returns the same box in the world.
Bounds ColliderBounds(const BoxCollider& collider);

}  // namespace engine::UI
