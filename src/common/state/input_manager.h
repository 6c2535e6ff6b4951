#pragma once

#include "common/log/mono_singleton.h"
#include "engine/graphics/camera.h"
#include "engine/math.h"

namespace Game::Common {

/// Remembers the last press of the pointer outside the interface.
class InputManager : public MonoSingleton<InputManager> {
 public:
  bool passThroughUI = false;  // presses over the interface count, too
  engine::Vector3 mLastMousePosition;
  bool pressed = false;

  void ProcessPress(bool press);
  /// Changes nothing.
  void ProcessMove() {}
  /// Returns the first camera whose object is active, or null.
  static engine::Camera* GetCurrentCamera();
  /// Looks among those on one layer only.
  static engine::Camera* GetCamera(int layer);
};

}  // namespace Game::Common
