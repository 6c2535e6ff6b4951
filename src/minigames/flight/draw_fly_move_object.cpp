/*
 * Sets obstacles going by adding a UI tween to their object and filling it from their Motion.
 * OnStart either does this at once or leaves it to the controller, whose SetTrigger calls SetTween
 * later.
 */
#include "minigames/flight/draw_fly_move_object.h"

#include "engine/ui/tweens.h"
#include "minigames/flight/draw_fly_controller.h"

namespace Game::Logic::DrawFly {

void Motion::GiveTo(engine::UI::Tweener& tween) const {
  tween.style = style;
  tween.animationCurve = curve;
  tween.delay = delay;
  tween.duration = duration;
}

void DrawFlyObstacle::OnStart() {
  if (isAutoTrigger) {
    SetTween();
  } else if (DrawFlyController::instance) {
    DrawFlyController::instance->AddTrigger(this);
  }
}

void DrawFlyMoveObject::SetTween() {
  // Each call adds another tween, rather than restarting the one before.
  auto& tween = object().Add<engine::UI::TweenPosition>();
  tween.from = motion.from;
  tween.to = motion.to;
  motion.GiveTo(tween);
}

void DrawFlyRotateObject::SetTween() {
  auto& tween = object().Add<engine::UI::TweenRotation>();
  tween.from = motion.from;
  tween.to = motion.to;
  motion.GiveTo(tween);
}

}  // namespace Game::Logic::DrawFly
