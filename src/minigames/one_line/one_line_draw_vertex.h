#pragma once

#include "engine/scene/component.h"

namespace engine {
class Collider;
class Renderer;
}  // namespace engine

namespace Game::Logic {

/// A dot of a figure.
class OneLineDrawVertex final : public engine::Component {
 public:
  engine::Ptr<engine::Renderer> dot;
  engine::Ptr<engine::Collider> box;  // a touch in it means the dot

  static void Fields(auto& self, auto&& field) {
    field("dot", self.dot);
    field("box", self.box);
  }
};

}  // namespace Game::Logic
