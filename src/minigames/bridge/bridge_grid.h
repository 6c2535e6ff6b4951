#pragma once

#include "engine/scene/component.h"

namespace engine {
class Camera;
}

namespace Game::Logic::BuildBridge {

/// The lines on which bridges are built.
class BridgeGrid {
 public:
  using Part = engine::Ptr<engine::SceneObject>;

  float lineWidth = 0.01f, boldWidth = 0.02f;
  Part gridLinePerfab, gridBoldLinePerfab;
  Part gridLineParent;                 // the grid is shown while it is active
  int lineSize = 1, boldLineSize = 4;  // cells between lines, and between bold ones
  int minX = -8, maxX = 8, minY = -10, maxY = 10;
  int lineOffset = 2;  // cells around what the camera sees

  void ShowGrid(bool state);
  void GenGridLine();
  void GenGridLineInEditor() { GenGridLine(); }
  void GenOneLine(int x1, int y1, int x2, int y2, float offset, bool isBold);
  void DeleteGridLineInEditor();

  static void Fields(auto& self, auto&& field) {
    field("lineWidth", self.lineWidth);
    field("boldWidth", self.boldWidth);
    field("gridLinePerfab", self.gridLinePerfab);
    field("gridBoldLinePerfab", self.gridBoldLinePerfab);
    field("gridLineParent", self.gridLineParent);
    field("lineSize", self.lineSize);
    field("boldLineSize", self.boldLineSize);
    field("minX", self.minX);
    field("maxX", self.maxX);
    field("minY", self.minY);
    field("maxY", self.maxY);
    field("lineOffset", self.lineOffset);
  }

 protected:
  ~BridgeGrid() = default;

  /// Returns how high the lines lie.
  virtual float gridHeight() const = 0;
  /// Lays it as far as the camera sees.
  void Cover(const engine::Camera& camera);
};

}  // namespace Game::Logic::BuildBridge
