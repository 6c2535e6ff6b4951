#pragma once

namespace engine {

/// One frame after the other: the window's input, posted actions, starts, fixed steps, updates, late updates, GUI,
/// destructions, the picture in the window.
class Loop {
 public:
  /// `seconds` is the unscaled length of the frame. Tests call it by hand.
  static void Frame(float seconds);
  /// Plays in real time at the target frame rate, which below 1 means as fast as displays are, until somebody asks to
  /// quit, or for `frames` frames when that is above 0.
  static void Play(int frames);
};

}  // namespace engine
