#pragma once

#include "exploration/board/hex_grid_drawer.h"

namespace Game::Logic::Exploration {

class LkHexOutlineMesh final : public HexOutlineMesh {
 public:
  /// Draws the outlines of those cells that the sheet of that number has and does not hide.
  void DrawOutlineAll(const CellList& cells, int mapId);

  static void Fields(auto& self, auto&& field) { HexOutlineMesh::Fields(self, field); }
};

/// The board of a map of the collecting game. It can draw itself, to look at a map's design: cells with their
/// coordinates, and what the sheet has there.
class LkHexGridDrawer final : public HexGridDrawer {
 public:
  /// Makes all anew.
  void Refresh();
  void Clear();
  /// Paints yellow where the player has not been.
  void RefreshFog();
  /// Paints cells by what stands there: green for something, blue for nothing.
  void RefreshInteraction();

  static void Fields(auto& self, auto&& field) { HexGridDrawer::Fields(self, field); }

 private:
  void Init();
  void CreateCell();
  void CreateCell(int x, int z, std::size_t index);
  template <class ColorOf>
  void ColorLabels(ColorOf&& colorOf);
};

}  // namespace Game::Logic::Exploration
