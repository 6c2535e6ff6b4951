#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "engine/math.h"

namespace Game::Config {
class ConfScene;
}

namespace Game::Common {

/// What the player's camera asks of fights. Each is set by who builds it.
struct CameraStage {
  /// Returns the present map's row; null when there is none.
  static std::shared_ptr<const Config::ConfScene> FindScene();
  /// Returns the middle between the places of heroes and monsters, if the map has both.
  static std::optional<engine::Vector3> MiddleOfFight();
  /// Returns whether the present fight is shown from the other side.
  static inline std::function<bool()> isReversed = [] { return false; };

  /// The opening of a fight, which leads the camera: its map has been loaded, and its fighters are there.
  static inline std::function<void()> initFight = [] {};
  static inline std::function<void()> executeFight = [] {};
};

}  // namespace Game::Common
