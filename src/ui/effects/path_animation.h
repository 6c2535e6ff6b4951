#pragma once

#include <vector>

#include "common/events/delegates.h"
#include "engine/scene/scene_object.h"

/// Moves its object along a smooth curve through points.
class PathAnimation final : public engine::Component {
 public:
  /// Moves along the points. Several moves may run at once; the first that ends calls the `onComplete` of the last
  /// call.
  void DoPath(std::vector<engine::Vector3> wayPoints, float duration, Game::Common::VoidDelegate onComplete);
  void DoLocalPath(std::vector<engine::Vector3> wayPoints, float duration, Game::Common::VoidDelegate onComplete);
  /// Ends all moves of its object; `complete` puts it at their end first.
  void Kill(bool complete);

 private:
  void Run(bool inWorld, std::vector<engine::Vector3> wayPoints, float duration, Game::Common::VoidDelegate onComplete);

  Game::Common::VoidDelegate completeAction_;
};
