/*
 * Starts tweens toward a place in the world: a single move that reports its end, or a repeated
 * move with a pause, whose handle scripts can keep to stop it.
 */
#include "common/time/tween_util.h"

#include <algorithm>

namespace Game::Common {

using engine::Ease;
using engine::Tweens;

void TweenUtil::MoveTo(engine::Transform& transform, engine::Vector3 endValue, float duration,
                       std::function<void()> onComplete) {
  Tweens::MoveTo(transform, endValue, {.seconds = duration, .ease = Ease::kUsual, .whenDone = std::move(onComplete)});
}

engine::TweenHandle TweenUtil::MoveToAndLoop(engine::Transform& t, engine::Vector3 endValue, float duration,
                                             int loopType, float appendInterval) {
  engine::Sequence sequence;
  sequence.Add(duration, Ease::kUsual, Tweens::Toward<engine::Vector3>(Tweens::WorldPosition(t), endValue))
      .Wait(appendInterval);
  // Clamped so that the cast gets only 0 to 2: 5 repeats like 2, and -1 like 0.
  return Tweens::Play(t, std::move(sequence),
                      {.rounds = 0, .repeat = static_cast<engine::Repeat>(std::clamp(loopType, 0, 2))});
}

}  // namespace Game::Common
