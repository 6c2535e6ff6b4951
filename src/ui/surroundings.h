#pragma once

#include "engine/graphics/camera.h"

namespace Game::Common {

/// What lies behind the interface.
struct Surroundings {
  /// Returns the camera whose picture it is, or null. Special scenes set their own answer.
  static inline engine::Camera* (*sceneCamera)() = [] { return engine::Camera::main(); };
};

}  // namespace Game::Common
