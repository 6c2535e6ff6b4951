#pragma once

#include <optional>

#include "engine/device/input.h"
#include "engine/scene/component.h"

namespace engine {
class Transform;
}

namespace Game::Logic::Exploration {

struct MapGame;

/// Lies on the ground of a map, beside its collider, and says which cell a finger taps. A finger that moves on, or is
/// joined by another one, moves the camera instead.
class MapTouch : public engine::Component {
 public:
  engine::Ptr<engine::Transform> coordinate;  // see MapLogic::Coordinate

  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) { field("coordinate", self.coordinate); }

 protected:
  explicit MapTouch(const MapGame& game) : game_(game) {}

  const MapGame& game_;

 private:
  struct Press {
    int finger;
    engine::Vector2 from;   // on the screen
    engine::Vector3 place;  // where it met the ground
    bool isDrag = false;
  };

  void Begin(const engine::Input::Touch& touch);
  void OnPointerClick(engine::Vector3 place);

  std::optional<Press> press_;
};

}  // namespace Game::Logic::Exploration
