#pragma once

#include <functional>
#include <string>

namespace Game::Common {

/// What a change of maps asks of those who live on maps. Each is set by who builds it; without it there is nothing to
/// clear and nobody to wait for.
struct MapLife {
  /// Ends the life of the old map: entities go, fights end, the battle AI pauses.
  static inline std::function<void(int newSceneId)> leave = [](int) {};
  /// Ends an idle battle, before those who fight it go.
  static inline std::function<void(int newSceneId)> leaveIdleBattle = [](int) {};
  /// Removes the land that an idle battle has grown.
  static inline std::function<void()> clearLand = [] {};
  /// Lets the fighters of a fight's map take their places.
  static inline std::function<void()> prepareFight = [] {};
  /// Whether the idle battle's figures are all there.
  static inline std::function<bool()> isPeopled = [] { return true; };
  /// Lets the battle AI go on.
  static inline std::function<void()> wake = [] {};

  /// Places the camera for a map; the state's name comes from the map's row.
  static inline std::function<void(int newSceneId)> detachCamera = [](int) {};
  static inline std::function<void(const std::string& state)> placeCamera = [](const std::string&) {};
  /// Makes the camera that shows winners forget them; with `all` also what it had prepared.
  static inline std::function<void(bool all)> forgetVictory = [](bool) {};
};

}  // namespace Game::Common
