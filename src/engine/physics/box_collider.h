#pragma once

#include "engine/scene/component.h"

namespace engine {

/// Makes its object something that touches meet; it is as large as the widget beside it.
class BoxCollider final : public Component {
 public:
  static void Fields(auto&, auto&&) {}
};

}  // namespace engine
