#pragma once

#include <functional>

#include "engine/animation/tween.h"

class SwoopExtension {
 public:
  /// Calls back after so many seconds of game time, never inside this call. Tweens::Kill with the answer prevents it.
  static engine::TweenHandle Delay(std::function<void()> callback, float delayTime);
};
