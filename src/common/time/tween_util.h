#pragma once

#include <functional>

#include "engine/animation/tween.h"

namespace Game::Common {

/// The tweens of scripts, which hold them by their numbers.
class TweenUtil {
 public:
  static void SetEase(engine::TweenHandle t, int ease) { engine::Tweens::SetEase(t, ease); }
  /// Moves it in the world.
  static void MoveTo(engine::Transform& transform, engine::Vector3 endValue, float duration,
                     std::function<void()> onComplete);
  /// Repeats the move and a pause after it: 0 restarts, 1 goes back and forth, 2 goes on from where it ended.
  static engine::TweenHandle MoveToAndLoop(engine::Transform& t, engine::Vector3 endValue, float duration, int loopType,
                                           float appendInterval);
  /// Leaves everything where it is.
  static void KillSequence(engine::TweenHandle sequence) { engine::Tweens::Kill(sequence); }
};

}  // namespace Game::Common
