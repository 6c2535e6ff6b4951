#pragma once

#include <unordered_map>

#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "exploration/board/hex_mesh.h"

namespace Game::Logic::Exploration {

/// The board of a map. In the running game only its size counts, which the fog covers.
class HexGridDrawer : public engine::Component {
 public:
  int width = 6, height = 6;
  int mapId = 1;  // whose sheet decides which cells have edges
  engine::Ptr<engine::SceneObject> cellPrefab, cellLabelPrefab;
  engine::Ptr<engine::UI::Panel> gridCanvas;        // above the labels
  engine::Ptr<engine::Transform> hexCellContainer;  // above the cells
  engine::Ptr<HexMesh> hexMesh;
  engine::Ptr<HexOutlineMesh> hexOutlineMesh;
  CellList cells;  // row by row
  std::unordered_map<Location, engine::Ptr<engine::UI::Label>> labels;

  int side() const { return std::max(width, height); }

  static void Fields(auto& self, auto&& field) {
    field("width", self.width);
    field("height", self.height);
    field("mapId", self.mapId);
    field("cellPrefab", self.cellPrefab);
    field("cellLabelPrefab", self.cellLabelPrefab);
    field("gridCanvas", self.gridCanvas);
    field("hexCellContainer", self.hexCellContainer);
    field("hexMesh", self.hexMesh);
    field("hexOutlineMesh", self.hexOutlineMesh);
  }
};

}  // namespace Game::Logic::Exploration
