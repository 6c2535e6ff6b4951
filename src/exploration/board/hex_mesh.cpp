/*
 * Builds the faces of a board as triangles and its edges as lines. Both go through AddCorners,
 * which adds the same 18 vertices in the same order for each cell, and the index arithmetic relies
 * on that order. Each call rebuilds its mesh from nothing.
 */
#include "exploration/board/hex_mesh.h"

namespace Game::Logic::Exploration {

bool HexCell::IsDefault() const {
  // event_triggered is not asked, as it starts at 0 and not at kNotEntered. A cell where only
  // that, the colour or the coordinates were set still counts as untouched.
  const int entered[] = {defaultValue, Id,        horizontal_ordinate, vertical_ordinate, active_area,
                         object_type,  cell_hide, original_state,      object_id,         original_unlock};
  return special_unlock_list.empty() && std::ranges::all_of(entered, [](int value) { return value == kNotEntered; });
}

namespace {

/// Six triangles around the cell's middle; each brings its own three vertices.
void AddCorners(engine::Geometry& geometry, const HexCell& cell) {
  const engine::Vector3 middle = cell.transform().localPosition;
  const engine::Color32 color = engine::ToBytes(cell.color);
  for (std::size_t i = 0; i < 6; ++i) {
    // For the last triangle this reads corners[6], so the table needs seven entries.
    for (const engine::Vector3 from : {engine::Vector3(), HexMetrics::corners[i], HexMetrics::corners[i + 1]}) {
      geometry.vertices.push_back({middle + from, engine::kUp, {}, color});
    }
  }
}

}  // namespace

void HexMesh::TriangulateAll(const CellList& cells) {
  own_.name = "Hex Mesh";
  engine::Geometry& geometry = own_.Change();
  geometry.Clear();
  for (const engine::Ptr<HexCell>& cell : cells) {
    if (cell) AddCorners(geometry, *cell);
  }
  // No vertex is shared, so the indices just count up, three to a triangle.
  for (std::uint32_t i = 0; i < geometry.vertices.size(); ++i) geometry.parts[0].push_back(i);
  geometry.RecalculateNormals();
  mesh = &own_;
}

void HexOutlineMesh::DrawAll(std::span<const HexCell* const> cells) {
  own_.name = "Hex Outline Mesh";
  engine::Geometry& geometry = own_.Change();
  geometry.Clear();
  geometry.lines = true;
  // The list must not hold null, which is not tested here as it is in TriangulateAll.
  for (const HexCell* const cell : cells) {
    const auto first = static_cast<std::uint32_t>(geometry.vertices.size());
    AddCorners(geometry, *cell);
    // Corner i is the second vertex of triangle i.
    for (std::uint32_t i = 0; i < 6; ++i) {
      // With first = 18, the edge for i = 5 runs from vertex 34 to vertex 19, which is corner 0
      // again.
      for (const std::uint32_t corner : {i, (i + 1) % 6}) geometry.parts[0].push_back(first + 3 * corner + 1);
    }
  }
  mesh = &own_;
}

}  // namespace Game::Logic::Exploration
