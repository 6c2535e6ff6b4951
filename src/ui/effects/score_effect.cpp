/*
 * Counts a label up from zero to a target. SetTargetValue restarts both timers, OnUpdate first
 * spends the delay and then shows an eased share of the target, and Finish writes the exact value
 * and stops the count.
 */
#include "ui/effects/score_effect.h"

#include "core/format_text.h"
#include "engine/clock.h"
#include "engine/ui/label.h"

template <class Number>
void ScoreEffectOf<Number>::SetTargetValue(Number target) {
  targetValue = target;
  elapsed_ = waited_ = 0;
  counts_ = true;
}
template <class Number>
void ScoreEffectOf<Number>::SetTargetValueImmediately(Number target) {
  SetTargetValue(target);
  Finish();
}

template <class Number>
void ScoreEffectOf<Number>::Finish() {
  counts_ = false;
  Show(core::FormatText("{0}{1}", {prefix, targetValue}));
}
template <class Number>
void ScoreEffectOf<Number>::Show(const std::string& text) {
  if (auto* const label = object().Get<engine::UI::Label>()) label->SetText(text);
}

template <class Number>
void ScoreEffectOf<Number>::OnUpdate() {
  if (!counts_) return;
  waited_ += engine::Clock::delta();
  if (waited_ < delayTime) return;
  elapsed_ += engine::Clock::delta();
  constexpr bool kWhole = std::is_integral_v<Number>;
  const float usual = kWhole ? std::ceil(curValue) : curValue;
  // Leaving here for a duration of zero also keeps the division below from dividing by zero.
  if (elapsed_ >= duration || static_cast<float>(targetValue) == usual) return Finish();
  const float t = elapsed_ / duration;
  // With a target of 100 and t at 0.25, the whole number shown is 7 for EaseInQuad (6.25 rounded
  // up), 44 for EaseOutQuad (43.75) and 25 for Linear.
  const float share = easeType == EaseType::EaseInQuad ? t * t : easeType == EaseType::EaseOutQuad ? t * (2 - t) : t;
  const float value = static_cast<float>(targetValue) * share;
  Show(kWhole ? core::FormatText("{0}{1:F0}", {prefix, std::ceil(value)}) : core::FormatText("{0:N3}", {value}));
}

template class ScoreEffectOf<int>;
template class ScoreEffectOf<float>;
