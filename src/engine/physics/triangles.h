#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "engine/math.h"

namespace engine {

/// Cuts a polygon without crossing sides into triangles that turn to the left. Fewer than it should when the sides do
/// cross.
inline std::vector<std::array<Vector2, 3>> CutIntoTriangles(std::vector<Vector2> corners) {
  const auto turn = [](Vector2 a, Vector2 b, Vector2 c) {
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
  };
  float area = 0;
  for (std::size_t i = 2; i < corners.size(); ++i) area += turn(corners[0], corners[i - 1], corners[i]);
  if (area < 0) std::ranges::reverse(corners);
  std::vector<std::array<Vector2, 3>> triangles;
  for (std::size_t i = 0, tried = 0; corners.size() >= 3 && tried < corners.size();) {
    const std::size_t count = corners.size(), next = (i + 1) % count;
    const Vector2 a = corners[(i + count - 1) % count], b = corners[i % count], c = corners[next];
    // An ear: it turns to the left, and no other corner lies in it.
    const bool ear =
        turn(a, b, c) > 0 && std::ranges::none_of(corners, [&](Vector2 p) {
          return p != a && p != b && p != c && turn(a, b, p) >= 0 && turn(b, c, p) >= 0 && turn(c, a, p) >= 0;
        });
    if (ear || turn(a, b, c) == 0) {  // a corner on a straight side just goes
      if (ear) triangles.push_back({a, b, c});
      corners.erase(corners.begin() + static_cast<std::ptrdiff_t>(i % count));
      tried = 0;
      if (!corners.empty()) i %= corners.size();
    } else {
      i = next;
      ++tried;
    }
  }
  return triangles;
}

}  // namespace engine
