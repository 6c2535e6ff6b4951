/*
 * Compares the touches of each frame with remembered positions and reports what changed. Starts go
 * out first, then swipes and pinches, then lifted fingers, so a swipe ends before its touchUp.
 * Swipes need exactly one finger down and pinches exactly two; any other number ends them.
 */
#include "engine/device/gestures.h"

namespace engine {

void Gestures::OnUpdate() {
  using Phase = Input::Touch::Phase;
  const std::vector<Input::Touch> touches = Input::touches;  // handlers may change them
  std::vector<Input::Touch> down;
  const int fingers = static_cast<int>(touches.size());
  for (const Input::Touch& touch : touches) {
    if (touch.phase == Phase::Began) touchStart({fingers, touch.position, {}, 0});
    if (touch.phase != Phase::Ended && touch.phase != Phase::Canceled) down.push_back(touch);
  }
  const bool isLifted = fingers == 1 && touches[0].phase == Phase::Ended;
  // The lifted finger is missing from down, so its last step is reported here; the next call then
  // ends the swipe.
  if (isLifted && one_) FollowSwipe(touches, fingers);  // it may have moved on since the last frame
  FollowSwipe(down, fingers);
  FollowPinch(down);
  for (const Input::Touch& touch : touches) {
    const bool canceled = touch.phase == Phase::Canceled;
    if (canceled || touch.phase == Phase::Ended) touchUp({fingers, touch.position, {}, 0, canceled});
  }
}

void Gestures::FollowSwipe(const std::vector<Input::Touch>& down, int fingers) {
  if (down.size() != 1) {
    one_ = false;
    if (std::exchange(swiping_, false)) swipeEnd({fingers, last_, step_, 0});
    return;
  }
  const Vector2 now = down[0].position;
  if (!std::exchange(one_, true)) start_ = last_ = now;
  const Vector2 step = now - last_;
  // Measured from the start, so slow fingers count too: at 3 pixels a frame and a threshold of 8,
  // the swipe starts in the third frame.
  if (!swiping_ && (now - start_).Length() > threshold) {
    swiping_ = true;
    swipeStart({fingers, now, step, 0});
  }
  last_ = now;
  // A resting finger keeps step_ as it was, for swipeEnd to report.
  if (!swiping_ || step == Vector2()) return;
  step_ = step;
  swipe({fingers, now, step, 0});
}

void Gestures::FollowPinch(const std::vector<Input::Touch>& down) {
  if (down.size() != 2) {
    two_ = false;
    if (std::exchange(pinching_, false)) pinchEnd({static_cast<int>(down.size()), last_, {}, 0});
    return;
  }
  const Vector2 between = (down[0].position + down[1].position) * 0.5f;
  const float apart = (down[0].position - down[1].position).Length();
  if (!std::exchange(two_, true)) apart_ = apart;
  const float step = apart - apart_;
  if (!pinching_ && std::abs(step) <= threshold) return;  // measured from where the fingers came down
  pinching_ = true;
  // Moves only once pinching: from 100 apart, 105 is silent, 110 reports 10, and 112 then reports
  // 2.
  apart_ = apart;
  const Gesture pinch{2, between, {}, std::abs(step)};
  if (step < 0) pinchIn(pinch);
  if (step > 0) pinchOut(pinch);
}

}  // namespace engine
