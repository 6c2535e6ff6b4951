/*
 * Keeps a list of horizontal and vertical guide lines and works out their end points in the world.
 * Lines are added at the middle, and their type and position are stored through Fields. DrawnLines
 * only computes: it does not look at Switch or color, which are left to whoever draws.
 */
#pragma once

#include <utility>
#include <vector>

#include "engine/scene/scene_object.h"

/// Lines across an area of the size of the design, by which people lay out panels. An editor draws them.
class UIHelpLine final : public engine::Component {
 public:
  struct LineData {
    int type = 0;        // 0 horizontal, 1 vertical
    float position = 0;  // from the middle

    static void Fields(auto& self, auto&& field) {
      field("type", self.type);
      field("position", self.position);
    }
  };

  engine::Color color{0, 1, 0, 1};
  bool Switch = true;
  float Width = 1280, Height = 760;

  const std::vector<LineData>& lineList() const { return lines_; }
  int listCount() const { return static_cast<int>(lines_.size()); }
  void AddHorizonLineData() { lines_.push_back({0, 0}); }
  void AddVerticalLineData() { lines_.push_back({1, 0}); }
  // An index out of range is ignored. The lines behind a removed one move down by one index.
  void RemoveLineData(int index) {
    if (index >= 0 && index < listCount()) lines_.erase(lines_.begin() + index);
  }
  void ClearLineListAll() { lines_.clear(); }

  /// Returns the ends of each line, in the world.
  std::vector<std::pair<engine::Vector3, engine::Vector3>> DrawnLines() const {
    std::vector<std::pair<engine::Vector3, engine::Vector3>> drawn;
    for (const LineData& line : lines_) {
      // With the default size, a horizontal line at 100 runs from (-640, 100) to (640, 100), and a
      // vertical one at -200 from (-200, -380) to (-200, 380). Any type but 0 counts as vertical.
      const engine::Vector3 end = line.type == 0 ? engine::Vector3{Width * 0.5f, line.position, 0}
                                                 : engine::Vector3{line.position, Height * 0.5f, 0};
      const engine::Vector3 begin =
          line.type == 0 ? engine::Vector3{-end.x, end.y, 0} : engine::Vector3{end.x, -end.y, 0};
      drawn.emplace_back(transform().ToWorld(begin), transform().ToWorld(end));
    }
    return drawn;
  }

  static void Fields(auto& self, auto&& field) {
    field("m_lineList", self.lines_);
    field("m_color", self.color);
    field("m_switch", self.Switch);
    field("m_width", self.Width);
    field("m_height", self.Height);
  }

 private:
  std::vector<LineData> lines_;
};
