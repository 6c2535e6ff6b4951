#include "engine/ui/tweener.h"

namespace engine::UI {
namespace {

using detail::Sine;

float Bounce(float t) {
  const auto hop = [&](float middle, float height) { return 7.5685f * (t - middle) * (t - middle) + height; };
  if (t < 0.363636f) return hop(0, 0);
  if (t < 0.727272f) return hop(0.545454f, 0.75f);
  if (t < 0.90909f) return hop(0.818181f, 0.9375f);
  return hop(0.9545454f, 0.984375f);
}

float Eased(const Tweener& tween, float t) {
  using Method = Tweener::Method;
  switch (tween.method) {
    case Method::Linear:
      return t;
    case Method::EaseIn: {
      const float eased = 1 - Sine(0.5f * (1 - t));
      return tween.steeperCurves ? eased * eased : eased;
    }
    case Method::EaseOut: {
      const float eased = Sine(0.5f * t);
      return tween.steeperCurves ? 1 - (1 - eased) * (1 - eased) : eased;
    }
    case Method::EaseInOut:
      return detail::EaseInOut(t);
    case Method::BounceIn:
      return 1 - Bounce(1 - t);
    case Method::BounceOut:
      return Bounce(t);
  }
  return t;
}

}  // namespace

void Tweener::Restart(float newDuration) {
  duration = newDuration;
  factor_ = 0;
  waited_ = 0;
  forward_ = true;
  style = Style::Once;
  SetEnabled(true);
}

void Tweener::Play(bool forward) {
  forward_ = forward;
  waited_ = 0;
  SetEnabled(true);
  if (activeAndEnabled()) OnUpdate();
}

void Tweener::ResetToBeginning() {
  waited_ = 0;
  factor_ = forward_ ? 0 : 1;
  Sample(factor_, false);
}

/// Begins anew, goes back or ends, as it is at one of its ends.
void Tweener::Turn() {
  const bool beyond = forward_ ? factor_ >= 1 : factor_ <= 0;
  if (style == Style::Loop) {
    if (factor_ > 1) factor_ -= std::floor(factor_);
    if (factor_ < 0) factor_ += std::ceil(-factor_);
  } else if (style == Style::PingPong && beyond) {
    const float rest = std::fmod(std::abs(forward_ ? factor_ - 1 : factor_), 1.0f);
    factor_ = forward_ ? 1 - rest : rest;
    forward_ = !forward_;
  }
  const bool finished = style == Style::Once && (duration <= 0 || beyond);
  if (!finished) return Sample(factor_, false);
  factor_ = Clamp01(factor_);
  SetEnabled(false);
  Sample(factor_, true);
  const auto once = std::exchange(once_, {});  // what is added from now on waits for the next time
  onFinished();
  for (const Event<>::Handler& handler : once) Guard("ending a tween", [&] { handler(); });
}

float Tweener::Shaped(float time, const Curve& curve) const {
  const float eased = Eased(*this, time);
  return curve.empty() ? eased : Evaluate(curve, eased);
}

}  // namespace engine::UI
