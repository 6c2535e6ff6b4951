#pragma once

#include <memory>
#include <optional>

#include "engine/math.h"

namespace Game::Config {
class ConfScene;
}

namespace Game::Common {

/// Where the player's camera finds the present map's fights.
struct CameraStage {
  /// Returns the present map's row; null when there is none.
  static std::shared_ptr<const Config::ConfScene> FindScene();
  /// Returns the middle between the places of heroes and monsters, if the map has both.
  static std::optional<engine::Vector3> MiddleOfFight();
};

}  // namespace Game::Common
