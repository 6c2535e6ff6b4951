/*
 * Converts between world points and the cells or nodes of a map, with the map's transform as the
 * frame.
 */
#include "exploration/map_tools.h"

#include "common/log/game_debug_log.h"
#include "core/format_text.h"
#include "engine/scene/transform.h"
#include "exploration/node_maps.h"

namespace Game::Logic::Exploration {

engine::Vector3 MapTools::GetGraphPostion(const engine::Transform* coordinate, Vector3 worldPosition) {
  return coordinate ? coordinate->ToLocal(worldPosition) : worldPosition;
}

engine::Vector3 MapTools::GetPositionFromLocation(const engine::Transform* coordinate, Location cell) {
  // The cell first becomes a point in the map's own frame, and ToWorld then places it in the
  // world.
  return coordinate ? coordinate->ToWorld(Location::HexToPixel(cell)) : engine::kOne;
}

engine::Vector3 MapTools::GetPositionFromNodeId(const MapGame& game, const engine::Transform* coordinate, int mapId,
                                                int nodeId) {
  // This reads the sheet's node directly, so replacements held by Progress play no part.
  if (const MapNode* const node = game.nodeMaps().GetNodeData(mapId, nodeId)) {
    return GetPositionFromLocation(coordinate, node->GetLocation());
  }
  Common::GameDebugLog::LogError(core::FormatText("not found nodeId = {0} in mapId = {1}", {nodeId, mapId}));
  return {};
}

}  // namespace Game::Logic::Exploration
