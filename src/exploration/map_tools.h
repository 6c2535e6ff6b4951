#pragma once

#include <optional>

#include "exploration/map_game.h"

namespace engine {
class Transform;
}

namespace Game::Logic::Exploration {

/// Questions about a game's maps, for scripts. `coordinate` is the frame of a map in the world.
class MapTools {
 public:
  using Vector3 = engine::Vector3;

  static PassableEnum GetPassable(const MapGame& game, const std::optional<MapNode>& node) {
    return game.GetPassable(node ? &*node : nullptr);
  }
  static Vector3 GetGraphPostion(const engine::Transform* coordinate, Vector3 worldPosition);
  /// Returns (1, 1, 1) without a frame.
  static Vector3 GetPositionFromLocation(const engine::Transform* coordinate, Location cell);
  /// Returns zero, and logs an error, for a cell that the map does not have.
  static Vector3 GetPositionFromNodeId(const MapGame& game, const engine::Transform* coordinate, int mapId, int nodeId);
};

}  // namespace Game::Logic::Exploration
