#pragma once

#include <optional>

#include "engine/graphics/camera.h"

/// A finger pulls the land past an eye, to the left and to the right.
class PulledEye {
 public:
  /// Called when the finger is down.
  void Begin();
  /// Called when nobody follows the finger any more: the next pull begins where it is seen again.
  void End() { last_.reset(); }
  /// Moves the eye by `way` for a pixel. Beyond its end it may only come back.
  void Drag(engine::Camera& eye, float way, float least, float most);

 private:
  std::optional<engine::Vector2> last_;
};
