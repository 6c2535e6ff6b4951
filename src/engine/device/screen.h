#pragma once

namespace engine {

/// The display. Without one, its size is still what layouts are made for.
class Screen {
 public:
  static inline int width = 1920, height = 1080;  // pixels
  static inline bool fullScreen = true;
  static inline bool neverSleep = false;

  static void SetResolution(int newWidth, int newHeight, bool newFullScreen) {
    width = newWidth;
    height = newHeight;
    fullScreen = newFullScreen;
  }
};

}  // namespace engine
