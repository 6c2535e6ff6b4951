#pragma once

#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "exploration/node_maps.h"

namespace Game::Logic::Exploration {

/// Cells in the order in which they came, each once.
class Cells {
 public:
  bool Has(Location cell) const { return known_.contains(cell); }
  void Add(Location cell) {
    if (known_.insert(cell).second) list_.push_back(cell);
  }
  bool Remove(Location cell) {
    if (known_.erase(cell) == 0) return false;
    std::erase(list_, cell);
    return true;
  }
  void Clear() {
    list_.clear();
    known_.clear();
  }
  const std::vector<Location>& list() const { return list_; }

 private:
  std::vector<Location> list_;
  std::unordered_set<Location> known_;
};

/// Something else than its sheet says stands on a cell.
struct SpecialReplaceNodeData {
  int id = 0;  // of the cell
  int objectType = 0, objectId = 0;

  static void Fields(auto& self, auto&& field) {
    field("id", self.id);
    field("objectType", self.objectType);
    field("objectId", self.objectId);
  }
};

/// How far the player is on the present map: which cells are open, what is finished, and where the token stands.
/// Scripts say so, as the server told them; events tell the others. Cells are named by the ids of their nodes; an id
/// that names none is logged and left out.
class Progress {
 public:
  using Ids = std::vector<int>;

  explicit Progress(const MapGame& game) : game_(game) {}

  /// Forgets all that was to be shown; the map, and where the token stands, stay.
  void Clear();
  void InitCurNodeId(int nodeId) { curNodeId_ = nodeId; }
  void AdjustCurNodeId(int nodeId);
  void AddUnLockNode(const Ids& nodeIdList);
  void AddFinishedNode(const Ids& nodeIdList);
  void RemoveFinishedNode(int nodeId);
  void UpdateReplaceNodeData(int replaceId) const;

  // Nothing when there is none.
  std::optional<MapNode> GetCurPlayerNode() const { return GetNodeData(curNodeId_); }
  std::optional<MapNode> GetNodeData(int nodeId) const;
  std::optional<MapNode> GetNodeData(int x, int z) const;  // without a word in the log
  /// Returns the cells as the sheet has them, by their ids.
  std::unordered_map<int, MapNode> GetNodeMap() const;
  core::Value GetMapData() const { return game_.sheets.map(mapId_); }

  const std::vector<Location>& GetUnLockNodes() const { return unLockNodes_.list(); }
  bool IsUnLock(Location location) const { return unLockNodes_.Has(location); }
  bool IsFinished(Location location) const { return finishedNodes_.Has(location); }
  bool IsMapBound(Location location) const { return FindNode(location) != nullptr; }

  // Cells of the map, in the order of its sheet: those that are closed, those that are open, and those that something
  // stands in the way of.
  std::vector<Location> GetFogList() const;
  std::vector<Location> GetBoundList() const;
  std::vector<Location> GetBlockList() const;

  /// Returns from how many steps on the token jumps.
  int TransferMinDistance() const;

  /// Returns whether a map is there to be shown; whoever shows it clears this.
  bool IsInit() const { return isInit_; }
  void SetIsInit(bool isInit) { isInit_ = isInit; }
  int mapId() const { return mapId_; }
  void SetMapId(int mapId) { mapId_ = mapId; }
  Walker walker() const { return game_.sheets.walker(mapId_); }

 protected:
  void Begin(int mapId, const Ids& unLocked, const Ids& finished, const std::vector<SpecialReplaceNodeData>& replaced);
  void Replace(const SpecialReplaceNodeData& data) { replaced_[data.id] = data; }

 private:
  const std::vector<MapNode>& nodes() const { return game_.nodeMaps().GetNodeMapData(nodeMapId()); }
  virtual int nodeMapId() const = 0;
  const MapNode* FindNode(Location cell) const { return game_.nodeMaps().GetNodeData(nodeMapId(), cell); }
  MapNode WithReplacement(const MapNode& node) const;
  void Add(const Ids& nodeIdList, Cells& cells) const;

  const MapGame& game_;
  int mapId_ = 0;
  Cells unLockNodes_, finishedNodes_;
  std::unordered_map<int, SpecialReplaceNodeData> replaced_;  // by the ids of their cells
  bool isInit_ = false;
  int curNodeId_ = 1;
  mutable std::optional<int> transferMinDistance_;
};

}  // namespace Game::Logic::Exploration
