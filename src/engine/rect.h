#pragma once

namespace engine {

/// From its lower left corner.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  friend bool operator==(const Rect&, const Rect&) = default;

  static void Fields(auto& self, auto&& field) {
    field("x", self.x);
    field("y", self.y);
    field("width", self.width);
    field("height", self.height);
  }
};

}  // namespace engine
