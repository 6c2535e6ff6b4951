#pragma once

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

  static inline int width = 1920, height = 1080;  // pixels
  static inline bool fullScreen = true;
  static inline bool neverSleep = false;

  static inline float dpi = 160;                      // dots an inch
  static inline std::vector<Resolution> resolutions;  // that the display can have; none without one

  /// Where no notch or round corner hides anything, in pixels.
  static Rect safeArea() { return safe.value_or(Rect{0, 0, static_cast<float>(width), static_cast<float>(height)}); }
  static inline std::optional<Rect> safe;  // all of it unless somebody says otherwise

  static void SetResolution(int newWidth, int newHeight, bool newFullScreen) {
    width = newWidth;
    height = newHeight;
    fullScreen = newFullScreen;
  }
};

}  // namespace engine
