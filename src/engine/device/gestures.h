#pragma once

#include "engine/delegate.h"
#include "engine/device/input.h"
#include "engine/scene/component.h"

namespace engine {

/// What fingers do on the screen.
struct Gesture {
  int fingers = 0;
  Vector2 position;       // pixels from the bottom left
  Vector2 swipe;          // how far the finger has moved since the last frame
  float pinch = 0;        // how much nearer or farther two fingers are; never negative
  bool canceled = false;  // the system has taken the finger away; nobody has lifted it
};

/// Recognises gestures in what Input says, and reports them while enabled.
class Gestures final : public Component {
 public:
  Event<const Gesture&> touchStart, touchUp;
  Event<const Gesture&> swipeStart, swipe, swipeEnd;  // one finger; the end has the last step
  Event<const Gesture&> pinchIn, pinchOut, pinchEnd;  // two fingers
  float threshold = 8;                                // pixels that a finger trembles

  void OnUpdate() override;

 private:
  void FollowSwipe(const std::vector<Input::Touch>& down, int fingers);
  void FollowPinch(const std::vector<Input::Touch>& down);

  Vector2 start_, last_, step_;  // of the one finger
  float apart_ = 0;              // of the two
  bool one_ = false, swiping_ = false, two_ = false, pinching_ = false;
};

}  // namespace engine
