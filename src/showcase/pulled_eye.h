#pragma once

#include "engine/graphics/camera.h"

/// A finger pulls the land past an eye, to the left and to the right.
class PulledEye {
 public:
  /// Called when the finger is down on the land.
  void Begin();
  /// Returns how far the finger has moved since it was last seen, in pixels of a screen of 1280 x 720. One that slides
  /// off a button is seen for the first time there.
  engine::Vector2 Follow();
  /// Moves the eye by `way` for a pixel. Beyond its end it may only come back.
  void Drag(engine::Camera& eye, float way, float least, float most);

 private:
  engine::Vector2 last_;
  int changes_ = 0;  // of fingers, when it began to follow this one
};
