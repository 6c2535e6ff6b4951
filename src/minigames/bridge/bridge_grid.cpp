/*
 * Turns what the camera sees into a range of cells and fills it with line objects below
 * gridLineParent. Cover only sets the bounds; GenGridLine reads them, with the spacing and the
 * height from gridHeight, and GenOneLine clones a template for each line. ShowGrid generates lines
 * only while the parent has no children, so new bounds don't alter lines already laid.
 */
#include "minigames/bridge/bridge_grid.h"

#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/ribbon.h"
#include "engine/scene/scene.h"
#include "minigames/bridge/cell.h"
#include "world/camera/camera_adjust.h"

namespace Game::Logic::BuildBridge {

void BridgeGrid::Cover(const engine::Camera& camera) {
  const float depth = std::abs(camera.transform().position().z);
  const auto* const adjust = camera.object().Get<Common::CameraAdjust>();
  const float scale = adjust ? std::max(adjust->scale(), 1.0f) : 1;
  // Both screen corners are projected at the camera's distance from z = 0. If the low corner falls
  // in cell (-8, -5), an offset of 2 gives minX -10 and minY -7.
  const Cell low = Cell::Of(camera.ScreenToWorld({0, 0, depth}) * scale);
  const auto width = static_cast<float>(engine::Screen::width), height = static_cast<float>(engine::Screen::height);
  const Cell high = Cell::Of(camera.ScreenToWorld({width, height, depth}) * scale);
  minX = low.x - lineOffset;
  minY = low.y - lineOffset;
  maxX = high.x + lineOffset;
  maxY = high.y + lineOffset;
}

void BridgeGrid::ShowGrid(bool state) {
  if (!gridLineParent) return;
  gridLineParent->SetActive(state);
  if (state && gridLineParent->transform().childCount() == 0) GenGridLine();
}

void BridgeGrid::GenGridLine() {
  constexpr int kFarthest = 500;  // cells; scripts may have set anything
  // A step of zero or less would keep the loops below from ending.
  const int step = std::max(lineSize, 1);
  const int left = std::max(minX, -kFarthest), right = std::min(maxX, kFarthest);
  const int low = std::max(minY, -kFarthest), high = std::min(maxY, kFarthest);
  const float up = gridHeight();
  // Boldness follows the cell's coordinate, not the count of lines: with 4, cells -8, -4, 0 and 4
  // are bold. Zero must not reach the remainder, so it leaves just the line at 0 bold.
  const auto isBold = [this](int at) { return boldLineSize == 0 ? at == 0 : at % boldLineSize == 0; };
  for (int y = low; y <= high; y += step) GenOneLine(left, y, right, y, up, isBold(y));
  for (int x = left; x <= right; x += step) GenOneLine(x, low, x, high, up, isBold(x));
}

void BridgeGrid::GenOneLine(int x1, int y1, int x2, int y2, float offset, bool isBold) {
  const Part& look = isBold ? gridBoldLinePerfab : gridLinePerfab;
  if (!look) return;
  engine::SceneObject& object = engine::Scene::Clone(*look, gridLineParent.get());
  object.transform().localPosition = {};
  object.transform().localRotation = {};
  object.transform().localScale = engine::kOne;
  auto* const line = object.Get<engine::LineRenderer>();
  if (!line) return;
  const engine::Vector3 up{0, offset, 0};
  line->points = {Cell{x1, y1}.place() + up, Cell{x2, y2}.place() + up};
  line->startWidth = line->endWidth = isBold ? boldWidth : lineWidth;
}

void BridgeGrid::DeleteGridLineInEditor() {
  if (gridLineParent) gridLineParent->transform().DestroyChildren();
}

}  // namespace Game::Logic::BuildBridge
