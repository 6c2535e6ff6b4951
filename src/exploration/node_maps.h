#pragma once

#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

#include "exploration/map_game.h"

namespace Game::Logic::Exploration {

/// How a thing looks before the player has done with it, and afterwards.
struct ObjectState {
  struct ConditionState {
    int Condition;
    int PhysicalState;
  };
  int OriginalPhysicalState = 0;
  std::vector<ConditionState> ConditionStateList;

  /// Returns its look once it is finished; none when it has no such look.
  std::optional<int> finished() const {
    return ConditionStateList.empty() ? std::nullopt : std::optional(ConditionStateList.front().PhysicalState);
  }
};

/// The maps of a game, as their sheets have them. Each is read when it is first asked for, and then kept.
class NodeMaps {
 public:
  explicit NodeMaps(const MapGame& game) : game_(game) {}

  void InitConfig(int mapId) { FindMap(mapId); }
  /// Returns all cells, in the order of the sheet.
  const std::vector<MapNode>& GetNodeMapData(int mapId) { return FindMap(mapId).nodes; }
  // Null when there is none.
  const MapNode* GetNodeData(int mapId, int nodeId);
  const MapNode* GetNodeData(int mapId, Location cell);
  const MapNode* GetNodeData(int mapId, int x, int z) { return GetNodeData(mapId, Location(x, z)); }

  /// Returns none, and logs an error, for what has no looks.
  std::optional<ObjectState> GetState(const MapNode& node) const;

 protected:
  void Clear() { maps_.clear(); }

 private:
  struct Map {
    std::vector<MapNode> nodes;
    std::unordered_map<int, std::size_t> byId, byCell;  // places in the list; cells by their hash
  };
  const Map& FindMap(int mapId);
  void Read(Map& map, const std::string& module) const;

  const MapGame& game_;
  std::unordered_map<int, std::unique_ptr<Map>> maps_;
};

}  // namespace Game::Logic::Exploration
