/*
 * Sorts the open cells of a map into the place lists that its fog is drawn by, in one pass over
 * those cells and their neighbours.
 */
#include "exploration/fog_lists.h"

#include "exploration/map_logic.h"
#include "exploration/progress.h"

namespace Game::Logic::Exploration {

void FogLists::Fill(const Progress& progress, const HexGrid& graph, const MapLogic& logic) {
  // clear() keeps the capacity, so a refill of like size needs no new memory.
  for (Places* const list : {&interior, &outer, &lockEdge, &unlockEdge}) list->clear();
  Cells closed;
  for (const Location cell : progress.GetUnLockNodes()) {
    bool isAtEdge = false, isBesideClosed = false;
    for (const Location next : HexGrid::GetAllNeighbors(cell)) {
      if (progress.IsUnLock(next)) continue;
      isAtEdge = true;
      // A neighbour beyond the map makes the cell outer, but gives no lock edge.
      if (!progress.IsMapBound(next)) continue;
      isBesideClosed = true;
      closed.Add(next);
    }
    const engine::Vector3 place = logic.PlaceOf(cell);
    (isAtEdge ? outer : interior).push_back(place);
    if (isBesideClosed && graph.Passable(cell)) unlockEdge.push_back(place);
  }
  for (const Location cell : closed.list()) lockEdge.push_back(logic.PlaceOf(cell));
}

}  // namespace Game::Logic::Exploration
