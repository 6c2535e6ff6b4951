#pragma once

#include <vector>

#include "engine/math.h"

namespace Game::Logic::Exploration {

class HexGrid;
class MapLogic;
class Progress;

/// The middles of the cells that the fog of a map is drawn by, in the world. Kept for their memory.
struct FogLists {
  using Places = std::vector<engine::Vector3>;

  Places interior;    // open, with nothing but open cells around
  Places outer;       // open, beside something closed or the end of the map
  Places lockEdge;    // closed, beside an open one
  Places unlockEdge;  // open, beside a closed one, where one can walk

  void Fill(const Progress& progress, const HexGrid& graph, const MapLogic& logic);
};

}  // namespace Game::Logic::Exploration
