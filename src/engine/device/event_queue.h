#pragma once

namespace engine {

/// The window system's events (SDL) become Input, the screen's size, focus and the request to quit.
class EventQueue {
 public:
  /// Takes in what happened since the last frame. A touch that begins and ends between two frames is still heard as
  /// both: its end, and all that came later, waits for the next frame.
  static void Read();
};

}  // namespace engine
