#pragma once

#include <string>

#include "core/format_text.h"
#include "engine/math.h"

namespace engine {

/// Writes a place for the log: "(1.0, 2.5, -3.0)".
inline std::string VectorText(Vector3 vector) {
  return core::FormatText("({0:F1}, {1:F1}, {2:F1})", {vector.x, vector.y, vector.z});
}

}  // namespace engine
