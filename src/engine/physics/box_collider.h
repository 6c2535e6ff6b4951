#pragma once

#include "engine/animation/systems.h"
#include "engine/math.h"

namespace engine {

/// Makes its object something that touches meet. Without a size of its own it is as large as the widget beside it,
/// or, beside none, as all that are below it.
class BoxCollider final : public Listed<BoxCollider> {
 public:
  Vector2 center, size;

  static void Fields(auto& self, auto&& field) {
    field("center", self.center);
    field("size", self.size);
  }
};

}  // namespace engine
