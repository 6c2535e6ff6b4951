#pragma once

#include <climits>
#include <span>
#include <vector>

#include "engine/graphics/renderer.h"
#include "exploration/location.h"

namespace Game::Logic::Exploration {

/// A cell of a board on which a map is drawn up, with the columns of its row.
class HexCell final : public engine::Component {
 public:
  static constexpr int kNotEntered = INT_MIN;

  Location coordinates;
  engine::Color color;  // of its face
  int defaultValue = kNotEntered, Id = kNotEntered;
  int horizontal_ordinate = kNotEntered, vertical_ordinate = kNotEntered;
  int active_area = kNotEntered, object_type = kNotEntered, cell_hide = kNotEntered;
  int original_state = kNotEntered, object_id = kNotEntered, original_unlock = kNotEntered;
  int event_triggered = 0;
  std::vector<int> special_unlock_list;

  /// Whether nothing has been entered.
  bool IsDefault() const;

  static void Fields(auto& self, auto&& field) {
    field("color", self.color);
    field("defaultValue", self.defaultValue);
    field("Id", self.Id);
    field("horizontal_ordinate", self.horizontal_ordinate);
    field("vertical_ordinate", self.vertical_ordinate);
    field("active_area", self.active_area);
    field("object_type", self.object_type);
    field("cell_hide", self.cell_hide);
    field("original_state", self.original_state);
    field("object_id", self.object_id);
    field("original_unlock", self.original_unlock);
    field("event_triggered", self.event_triggered);
    field("special_unlock_list", self.special_unlock_list);
  }
};

using CellList = std::vector<engine::Ptr<HexCell>>;

/// The faces of a board's cells as one mesh, for a material that shows the colours of vertices.
class HexMesh final : public engine::Renderer {
 public:
  static constexpr std::size_t kCorners = 18;  // of each cell: six triangles that share nothing

  void TriangulateAll(const CellList& cells);

  static void Fields(auto& self, auto&& field) { Renderer::Fields(self, field); }

 private:
  engine::Mesh own_;
};

/// The edges of cells as lines.
class HexOutlineMesh : public engine::Renderer {
 public:
  static void Fields(auto& self, auto&& field) { Renderer::Fields(self, field); }

 protected:
  void DrawAll(std::span<const HexCell* const> cells);

 private:
  engine::Mesh own_;
};

}  // namespace Game::Logic::Exploration
