/*
 * Draws a board so that a map's design can be looked at. Refresh removes the old objects, clones a
 * cell and a label for each place, and then builds the faces and outlines from those cells. The
 * outlines ask the sheet that mapId names, while the labels and their colours ask the data manager
 * of the running game. RefreshFog and RefreshInteraction only repaint labels that are already
 * there.
 */
#include "exploration/board/lk_hex_grid_drawer.h"

#include "core/format_text.h"
#include "engine/scene/scene.h"
#include "exploration/collecting/collecting_game.h"

namespace Game::Logic::Exploration {

using CollectingGame::CollectingGameConfDataManager;
using CollectingGame::CollectingGameDataManager;

namespace {

constexpr engine::Color kGreen{0, 1, 0, 1}, kRed{1, 0, 0, 1}, kCyan{0, 1, 1, 1};
constexpr engine::Color kYellow = HexMetrics::colors[2];

}  // namespace

void LkHexOutlineMesh::DrawOutlineAll(const CellList& cells, int mapId) {
  std::vector<const HexCell*> shown;
  for (const engine::Ptr<HexCell>& cell : cells) {
    // A cell that the sheet does not have is left out like a hidden one. The collected pointers
    // are only borrowed and serve just for the DrawAll below.
    const MapNode* const node =
        cell ? CollectingGameConfDataManager::GetInstance().GetNodeData(mapId, cell->coordinates) : nullptr;
    if (node && node->OutLineHide != 1) shown.push_back(cell.get());
  }
  DrawAll(shown);
}

// Runs at each Clear, so whatever was assigned to these three fields gives way to what is found
// below the object. The prefabs and hexCellContainer are not looked up and have to be assigned.
void LkHexGridDrawer::Init() {
  gridCanvas = object().GetBelow<engine::UI::Panel>(false);
  hexMesh = object().GetBelow<HexMesh>(true);
  hexOutlineMesh = object().GetBelow<LkHexOutlineMesh>(true);
}

void LkHexGridDrawer::Clear() {
  Init();
  if (hexCellContainer) {
    // Searches the container instead of walking the list, so that cells the list does not know go
    // as well.
    for (HexCell* const cell : hexCellContainer->object().GetAllBelow<HexCell>(true)) cell->object().DestroyNow();
  }
  if (gridCanvas) {
    for (auto* const label : gridCanvas->object().GetAllBelow<engine::UI::Label>(true)) label->object().DestroyNow();
  }
  cells.clear();
  labels.clear();
}

void LkHexGridDrawer::Refresh() {
  Clear();
  CreateCell();
  // Comes after CreateCell, as both meshes are made from the positions, colours and coordinates it
  // sets.
  if (hexMesh) hexMesh->TriangulateAll(cells);
  if (auto* const outline = dynamic_cast<LkHexOutlineMesh*>(hexOutlineMesh.get())) {
    outline->DrawOutlineAll(cells, mapId);
  }
}

void LkHexGridDrawer::CreateCell() {
  constexpr int kMost = 1000;  // cells along a side
  if (!cellPrefab || !hexCellContainer) return;
  // A longer side is cut off at kMost, and a size of zero or less makes no cells.
  for (int z = 0; z < std::min(height, kMost); ++z) {
    // The index is the number of cells made so far: at a width of 6, the cell at x = 2, z = 1 gets
    // 8.
    for (int x = 0; x < std::min(width, kMost); ++x) CreateCell(x, z, cells.size());
  }
}

void LkHexGridDrawer::CreateCell(int x, int z, std::size_t index) {
  const Location place = Location::FromOffsetCoordinates(x, z);
  engine::SceneObject& made = engine::Scene::Clone(*cellPrefab, &hexCellContainer->object());
  HexCell& cell = made.GetOrAdd<HexCell>();
  cells.emplace_back(&cell);
  made.transform().localPosition = Location::HexToPixel(place);
  cell.coordinates = place;
  cell.color = HexMetrics::colors[index % HexMetrics::colors.size()];
  if (!cellLabelPrefab || !gridCanvas) return;
  engine::SceneObject& text = engine::Scene::Clone(*cellLabelPrefab, &gridCanvas->object());
  // The board lies in x and z but the panel in x and y, so z becomes y.
  text.transform().localPosition = {made.transform().localPosition.x, made.transform().localPosition.z, 0};
  auto& label = text.GetOrAdd<engine::UI::Label>();
  const auto node = CollectingGameDataManager::GetInstance().GetNodeData(place.x, place.z);
  label.SetText(node ? core::FormatText("{0}\nid={1}\ntype={2}", {place.ToString(), node->Id, node->ObjectType})
                     : place.ToString());
  label.SetColor(node ? kGreen : kRed);
  labels[place] = &label;
}

// Places the data manager does not know turn red whatever colorOf says, since it is asked only
// about nodes that exist.
template <class ColorOf>
void LkHexGridDrawer::ColorLabels(ColorOf&& colorOf) {
  for (const auto& [place, label] : labels) {
    const auto node = CollectingGameDataManager::GetInstance().GetNodeData(place.x, place.z);
    if (label) label->SetColor(node ? colorOf(*node) : kRed);
  }
}

void LkHexGridDrawer::RefreshFog() {
  const auto& progress = CollectingGameDataManager::GetInstance();
  ColorLabels([&](const MapNode& node) { return progress.IsUnLock(node.GetLocation()) ? kGreen : kYellow; });
}

void LkHexGridDrawer::RefreshInteraction() {
  ColorLabels([](const MapNode& node) {
    // Land is a kind without a sheet, which in kKinds means Empty, Forest and Mountain. A type
    // that is not found turns green like the kinds that have one.
    const auto nature = CollectingGame::kCollectingGame.FindKind(node.ObjectType);
    const bool isLand = nature && !nature->sheet;
    return isLand ? kCyan : kGreen;
  });
}

}  // namespace Game::Logic::Exploration
