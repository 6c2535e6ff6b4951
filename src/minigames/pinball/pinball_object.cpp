/*
 * Shows a hit on a thing: the half-worn material once its hit points are low, then a short push in
 * a random direction. The idle sway is off during the push and comes back when the push reports
 * its end.
 */
#include "minigames/pinball/pinball_object.h"

#include "engine/graphics/renderer.h"
#include "engine/random.h"
#include "engine/ui/tweens.h"

namespace Game::Logic {

void PinballObject::OnCreate() {
  if (tweenPosOnHit) tweenPosOnHit->onFinished.Add(engine::Bind<&PinballObject::tweenPosOnHitOnFinish>(this));
}

void PinballObject::ShowHit(float springAmount) {
  if (isHalfHP() && mr && matHalfHP) mr->SetSharedMaterial(matHalfHP.get());
  if (!tweenPosOnHit) return;
  using engine::Random;
  engine::Vector3 way;
  // Drawing again outside the circle keeps all directions equally likely; the square's corners
  // would favour the diagonals.
  do {  // a point inside the unit circle
    way = {Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f), 0};
  } while (way.SquaredLength() > 1);
  tweenPosOnHit->to = way.Normalized() * springAmount;
  tweenPosOnHit->ResetToBeginning();
  tweenPosOnHit->PlayForward();
  if (tweenPosUpDown) tweenPosUpDown->SetEnabled(false);
}

void PinballObject::tweenPosOnHitOnFinish() {
  if (tweenPosUpDown) tweenPosUpDown->SetEnabled(true);
}

}  // namespace Game::Logic
