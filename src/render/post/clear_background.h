#pragma once

#include "engine/graphics/camera.h"

/// Clears textures that cameras draw into, with a hidden camera of its own.
class ClearBackground {
 public:
  /// `color` clears the depth as well; neither leaves the texture as it is.
  static void clear(engine::Texture& rt, bool depth, bool color, engine::Color backColor);
  static void createBackClearCamera();
  static void destroy();

 private:
  static inline engine::Ptr<engine::Camera> cameraBackClear_;
};
