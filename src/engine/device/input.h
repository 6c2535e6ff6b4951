#pragma once

#include <functional>
#include <vector>

#include "engine/math.h"

namespace engine {

/// Touches and pointer, as last set by the host or a test. Screen positions in pixels from the bottom left.
class Input {
 public:
  struct Touch {
    enum class Phase { Began, Moved, Stationary, Ended, Canceled };
    int finger = 0;
    Vector2 position;
    Phase phase = Phase::Began;
  };

  static inline Vector3 mousePosition;
  static inline std::vector<Touch> touches;
  /// Zero without a touch.
  static Vector3 firstTouchPosition() {
    return touches.empty() ? Vector3() : Vector3{touches[0].position.x, touches[0].position.y, 0};
  }
  /// Whether the pointer is over the interface; the widget toolkit answers. Without one it never is.
  static bool pointerOverUi() { return overUi && overUi(); }
  static inline std::function<bool()> overUi;
};

}  // namespace engine
