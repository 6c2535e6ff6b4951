/*
 * Holds the player's progress on one map and tells listeners when it changes. Node ids that come
 * in are turned into cells through the map's sheet, and open and finished cells are kept as two
 * sets. Queries combine these sets with the sheet's nodes and, where it matters what stands on a
 * cell now, with the replacements. Changes are stored before their event is sent, because
 * listeners such as NodeObjects ask for the new state at once.
 */
#include "exploration/progress.h"

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "core/format_text.h"
#include "core/parse.h"
#include "script/config/general_sheets.h"

namespace Game::Logic::Exploration {

void Progress::Begin(int mapId, const Ids& unLocked, const Ids& finished,
                     const std::vector<SpecialReplaceNodeData>& replaced) {
  Clear();
  mapId_ = mapId;
  // Filling the sets directly sends no events, unlike AddUnLockNode and AddFinishedNode.
  Add(unLocked, unLockNodes_);
  Add(finished, finishedNodes_);
  for (const SpecialReplaceNodeData& each : replaced) Replace(each);
  // Set last, so IsInit is true only when everything is in place.
  isInit_ = true;
}

void Progress::Clear() {
  isInit_ = false;
  unLockNodes_.Clear();
  finishedNodes_.Clear();
  replaced_.clear();
}

void Progress::Add(const Ids& nodeIdList, Cells& cells) const {
  for (const int id : nodeIdList) {
    // The cells drop duplicates, so the same id may come more than once.
    if (const auto node = GetNodeData(id)) cells.Add(node->GetLocation());
  }
}

void Progress::AdjustCurNodeId(int nodeId) {
  curNodeId_ = nodeId;
  game_.events.adjustPlayerPosition.Push();
}
void Progress::AddUnLockNode(const Ids& nodeIdList) {
  Add(nodeIdList, unLockNodes_);
  // Listeners get the list as it came, with repeated and unknown ids, and must look each one up
  // themselves.
  game_.events.addUnLockNodes.Push(nodeIdList);
}
void Progress::AddFinishedNode(const Ids& nodeIdList) {
  Add(nodeIdList, finishedNodes_);
  game_.events.addFinishedNodes.Push(nodeIdList);
}
void Progress::RemoveFinishedNode(int nodeId) {
  const auto node = GetNodeData(nodeId);
  // No event is sent for a node that was not finished.
  if (!node || !finishedNodes_.Remove(node->GetLocation())) return;
  FinishedNodeRemoved.Push(nodeId);
}
void Progress::UpdateReplaceNodeData(int replaceId) const {
  // Only announces the change; the data itself comes in through Replace.
  NodeReplaced.Push(replaceId);
}

MapNode Progress::WithReplacement(const MapNode& node) const {
  const auto found = replaced_.find(node.Id);
  if (found == replaced_.end()) return node;
  // The result is a copy, so the sheet's node in NodeMaps stays as it was read.
  return node.DeepCopyWithSpecialNodeData(found->second.objectId, found->second.objectType);
}

std::optional<MapNode> Progress::GetNodeData(int nodeId) const {
  if (const MapNode* const node = game_.nodeMaps().GetNodeData(nodeMapId(), nodeId)) return WithReplacement(*node);
  Common::GameDebugLog::LogError(core::FormatText("[GetNodeData] not found nodeData where nodeId = {0}", {nodeId}));
  return std::nullopt;
}
std::optional<MapNode> Progress::GetNodeData(int x, int z) const {
  const MapNode* const node = FindNode({x, z});
  return node ? std::optional(WithReplacement(*node)) : std::nullopt;
}

std::unordered_map<int, MapNode> Progress::GetNodeMap() const {
  std::unordered_map<int, MapNode> map;
  for (const MapNode& node : nodes()) map.emplace(node.Id, node);
  return map;
}

std::vector<Location> Progress::GetFogList() const {
  std::vector<Location> list;
  for (const MapNode& node : nodes()) {
    // Together with GetBoundList this splits the map: each node's cell is in one of the two lists.
    if (!IsUnLock(node.GetLocation())) list.push_back(node.GetLocation());
  }
  return list;
}
std::vector<Location> Progress::GetBoundList() const {
  std::vector<Location> list;
  for (const MapNode& node : nodes()) {
    if (IsUnLock(node.GetLocation())) list.push_back(node.GetLocation());
  }
  return list;
}
std::vector<Location> Progress::GetBlockList() const {
  std::vector<Location> list;
  for (const MapNode& node : nodes()) {
    // What stands there now decides, not what the sheet says: a passable cell whose replacement is
    // impassable is listed.
    const MapNode present = WithReplacement(node);
    const PassableEnum passable = game_.GetPassable(&present);
    // A cell that is passable only on completion leaves the list once it is finished. Whether the
    // cell is unlocked is not asked.
    const bool isOpen = passable == PassableEnum::Passable ||
                        (passable == PassableEnum::PassableWhenInteractiveCompletion && IsFinished(node.GetLocation()));
    if (!isOpen) list.push_back(node.GetLocation());
  }
  return list;
}

int Progress::TransferMinDistance() const {
  constexpr int kRow = 500022;
  // The answer is kept after the first call, the fallback included, and Clear does not reset it. A
  // param1 of "8" gives 8; a missing row or text that is no number gives INT32_MAX.
  if (!transferMinDistance_) {
    const auto row = script::FindRow<Config::ConfCommonParam>(kRow);
    // Without a number the token always walks.
    transferMinDistance_ = row ? core::TryParseNumber<int>(row->param1()).value_or(INT32_MAX) : INT32_MAX;
  }
  return *transferMinDistance_;
}

}  // namespace Game::Logic::Exploration
