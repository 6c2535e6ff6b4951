#pragma once

#include <algorithm>
#include <string_view>

namespace engine {

/// How much work the picture may be. The player, or the machine's grade, chooses one of the levels.
class Quality {
 public:
  struct Level {
    std::string_view name;
    int shadowResolution;  // pixels on a side; 0: no shadows
    int samples;           // for each pixel, against jagged edges
  };
  static constexpr Level kLevels[] = {{"Least", 0, 1}, {"Low", 0, 1}, {"Medium", 0, 1}, {"High", 2048, 4}};
  static constexpr int kCount = 4;

  static inline int index = 3;
  static inline int most = kCount - 1;  // that the machine can bear, whatever somebody chooses
  static const Level& level() { return kLevels[std::clamp(index, 0, most)]; }
  static inline int verticalSyncs = 1;  // of the display, for each frame
};

}  // namespace engine
