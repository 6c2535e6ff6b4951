#pragma once

#include "engine/matrix.h"
#include "engine/rect.h"

namespace engine {

/// What the part of a picture shows, in shares, fills all of it: behind a projection.
inline Matrix Enlarge(const Rect& part) {
  const float x = 1 / part.width, y = 1 / part.height;
  return {{x, 0, 0, 0, 0, y, 0, 0, 0, 0, 1, 0, (1 - 2 * part.x) * x - 1, (1 - 2 * part.y) * y - 1, 0, 1}};
}

}  // namespace engine
