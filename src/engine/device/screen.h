#pragma once

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/rect.h"

namespace engine {

/// The display. Without one, its size is still what layouts are made for.
class Screen {
 public:
  struct Resolution {
    int width, height, refreshRate;
  };

  static constexpr int kLargest = 4096;           // a display with more pixels is drawn smaller, and enlarged
  static inline int width = 1920, height = 1080;  // pixels, 1 to kLargest
  static inline bool fullScreen = true;
  static inline bool neverSleep = false;

  static inline float dpi = 160;                      // dots an inch
  static inline std::vector<Resolution> resolutions;  // that the display can have; none without one

  /// Where no notch or round corner hides anything, in pixels.
  static Rect safeArea() { return safe.value_or(Rect{0, 0, static_cast<float>(width), static_cast<float>(height)}); }
  static inline std::optional<Rect> safe;  // all of it unless somebody says otherwise

  /// A window takes the size; the whole screen keeps its own, and the picture is enlarged.
  static void SetResolution(int newWidth, int newHeight, bool newFullScreen) {
    const double share = std::min(1.0, static_cast<double>(kLargest) / std::max({newWidth, newHeight, 1}));
    width = std::max(static_cast<int>(newWidth * share), 1);
    height = std::max(static_cast<int>(newHeight * share), 1);
    fullScreen = newFullScreen;
  }
};

}  // namespace engine
