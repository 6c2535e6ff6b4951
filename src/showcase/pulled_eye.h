#pragma once

#include "engine/graphics/camera.h"

/// A finger pulls the land past an eye, to the left and to the right.
class PulledEye {
 public:
  /// Called when the finger is down.
  void Begin();
  /// Moves the eye by `way` for a pixel. Beyond its end it may only come back.
  void Drag(engine::Camera& eye, float way, float least, float most);

 private:
  engine::Vector2 last_;
};
