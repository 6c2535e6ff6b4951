/*
 * Moves an object along a curve through given points, in world or local space. Both entry points
 * go through Run, which keeps the callback in the component and starts a tween tied to the
 * transform, and Kill finds the moves by that transform.
 */
#include "ui/effects/path_animation.h"

#include "engine/animation/tween.h"

using engine::Tweens;
using engine::Vector3;
using Game::Common::VoidDelegate;

void PathAnimation::DoPath(std::vector<Vector3> wayPoints, float duration, VoidDelegate onComplete) {
  Run(true, std::move(wayPoints), duration, std::move(onComplete));
}
void PathAnimation::DoLocalPath(std::vector<Vector3> wayPoints, float duration, VoidDelegate onComplete) {
  Run(false, std::move(wayPoints), duration, std::move(onComplete));
}
void PathAnimation::Kill(bool complete) {
  Tweens::KillAll(transform(), complete);
}

void PathAnimation::Run(bool inWorld, std::vector<Vector3> wayPoints, float duration, VoidDelegate onComplete) {
  completeAction_ = std::move(onComplete);
  const auto complete = [self = engine::Ptr<PathAnimation>(this)] {
    // The field is emptied before the callback runs, so a callback that starts another move can
    // store a new one.
    if (self) std::exchange(self->completeAction_, {})();
  };
  const engine::Tweened<Vector3> place =
      inWorld ? Tweens::WorldPosition(transform()) : engine::Tweened<Vector3>(transform().localPosition);
  Tweens::Run(transform(), {.seconds = duration, .ease = engine::Ease::kUsual, .whenDone = complete},
              Tweens::AlongCurve(place, std::move(wayPoints)));
}
