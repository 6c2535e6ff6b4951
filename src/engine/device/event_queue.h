#pragma once

namespace engine {

/// The window system's events (SDL) become Input, the screen's size, focus and the request to quit.
class EventQueue {
 public:
  /// Takes in what happened since the last frame. A touch that begins, moves and ends between two frames is still heard
  /// as all of that, in a frame each; what came later waits as well.
  static void Read();
};

}  // namespace engine
