/*
 * Reads the cells of each map from its Lua sheet on first request and answers lookups by node id
 * or by cell. Both lookups go through FindMap, which loads at need, then through an index that
 * leads to a place in one shared list. GetState is separate: it reads the sheet of a node's kind
 * to say how its thing looks before and after it is finished.
 */
#include "exploration/node_maps.h"

#include "common/log/game_debug_log.h"
#include "core/format_text.h"
#include "script/config/exploration_sheets.h"

namespace Game::Logic::Exploration {

using Common::GameDebugLog;
using core::FormatText;

const NodeMaps::Map& NodeMaps::FindMap(int mapId) {
  // Each Map sits behind its own pointer, so nodes handed out stay where they are when further
  // maps are loaded; Clear ends them.
  auto& map = maps_[mapId];
  if (map) return *map;
  map = std::make_unique<Map>();  // also for a module that cannot be read: once is enough
  const std::string module = FormatText(game_.sheets.nodeMaps, {mapId});
  engine::Guard("reading a map", [&] { Read(*map, module); });
  return *map;
}

void NodeMaps::Read(Map& map, const std::string& module) const {
  const script::DataHandle data = script::LuaDataManager::GetInstance().LoadLuaData(module);
  if (!data) return;
  for (int id : data->GetIntKeys()) {
    // The first row with an id wins; later ones are logged and skipped.
    if (map.byId.contains(id)) {
      GameDebugLog::LogError(FormatText("{0} conf error: key = {1} repeated!", {module, id}));
      continue;
    }
    script::Reference row = script::ReadTable(data->table(), id);
    if (!row.state()) {
      GameDebugLog::LogError(FormatText("{0} conf error: key = {1} has no row", {module, id}));
      continue;
    }
    Config::ExplorationNode columns;
    columns.InitData(std::move(row));
    const MapNode node{id,
                       columns.horizontal_ordinate(),
                       columns.vertical_ordinate(),
                       columns.object_type(),
                       columns.object_id(),
                       columns.cell_hide()};
    // Taken before push_back, so it is the index of the new node: after two accepted rows it is 2.
    // Skipped rows use up no place. Indexes stay right when the vector grows, where pointers would
    // not.
    const std::size_t place = map.nodes.size();
    map.nodes.push_back(node);
    map.byId.emplace(id, place);
    // When two cells share a hash, the first keeps the entry; the second is still in the list and
    // found by its id.
    if (!map.byCell.emplace(GetHashCode(node.X, node.Z), place).second) {
      GameDebugLog::LogError("please refactor method GetHashCode");
    }
  }
}

const MapNode* NodeMaps::GetNodeData(int mapId, int nodeId) {
  const Map& map = FindMap(mapId);
  const auto found = map.byId.find(nodeId);
  return found == map.byId.end() ? nullptr : &map.nodes[found->second];
}
const MapNode* NodeMaps::GetNodeData(int mapId, Location cell) {
  const Map& map = FindMap(mapId);
  const auto found = map.byCell.find(GetHashCode(cell));
  return found == map.byCell.end() ? nullptr : &map.nodes[found->second];
}

std::optional<ObjectState> NodeMaps::GetState(const MapNode& node) const {
  const Kind* const kind = game_.FindKind(node.ObjectType);
  if (!kind || !kind->sheet) {
    GameDebugLog::LogError(FormatText("[{0}]not supported yet where nodeType = {1}",
                                      {game_.stateOperation, game_.NameOf(node.ObjectType)}));
    return std::nullopt;
  }
  const script::DataHandle data = script::LuaDataManager::GetInstance().LoadLuaData(kind->sheet);
  int id = node.ObjectId;
  // A sheet that did not load gives an empty reference and so ends in the same error as a missing
  // row.
  script::Reference row = data ? script::ReadTable(data->table(), id) : script::Reference();
  if (!row.state()) {
    GameDebugLog::LogError(
        FormatText("[GetJourneyState] conf not find id where confName = {0}, id = {1}", {kind->sheet, node.ObjectId}));
    return std::nullopt;
  }
  Config::ExplorationObject columns;
  columns.InitData(std::move(row));
  ObjectState state{columns.originalphysicalstate(), {}};
  for (const auto& each : columns.state_list()) {
    // Empty entries are dropped, which matters because finished() takes the first one left: from
    // an empty entry followed by one with physical state 7 it returns 7.
    if (each) state.ConditionStateList.push_back({each->condition(), each->physicalstate()});
  }
  return state;
}

}  // namespace Game::Logic::Exploration
