#pragma once

#include <string>
#include <string_view>

#include "core/debug_build.h"

namespace com::zemo::mirl {

/// Hides what people write or where they are in a log line: players' logs only tell how long it is.
inline std::string Private(std::string_view text) {
  if (core::kDebugBuild) return std::string(text);
  return "(" + std::to_string(text.size()) + " bytes)";
}

}  // namespace com::zemo::mirl
