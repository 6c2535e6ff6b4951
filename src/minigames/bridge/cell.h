#pragma once

#include <cmath>
#include <string>

#include "engine/math.h"

namespace Game::Logic::BuildBridge {

/// A point of the grid. Cells lie one unit apart in the controller's space, at z 0.
struct Cell {
  static constexpr bool kWhole = true;  // see core/record_value.h
  int x = 0, y = 0;

  /// Returns the nearest cell; halves go to the even neighbour.
  static Cell Of(engine::Vector3 place) {
    const auto whole = [](float part) { return static_cast<int>(std::nearbyint(engine::Within(part, -1e6f, 1e6f))); };
    return {whole(place.x), whole(place.y)};
  }
  engine::Vector3 place() const { return {static_cast<float>(x), static_cast<float>(y), 0}; }
  std::string ToString() const { return "(" + std::to_string(x) + ", " + std::to_string(y) + ")"; }

  friend bool operator==(Cell, Cell) = default;
  friend auto operator<=>(Cell, Cell) = default;
  friend float Distance(Cell a, Cell b) { return engine::Distance(a.place(), b.place()); }

  static void Fields(auto& self, auto&& field) {
    field("x", self.x);
    field("y", self.y);
  }
};

/// Returns the middle between two cells, where a beam has its origin.
inline engine::Vector3 Middle(Cell a, Cell b) {
  return (a.place() + b.place()) / 2;
}
/// Returns the turn from level to the way between them, counter-clockwise, between -180 and 180 degrees.
inline float Slope(Cell from, Cell to) {
  const engine::Vector3 way = to.place() - from.place();
  return std::atan2(way.y, way.x) * engine::kRadiansToDegrees;
}

}  // namespace Game::Logic::BuildBridge
