/*
 * Moves bars by a share of each frame's time, one towards a total that may span several laps, the
 * other to full within a set duration, and switches between two groups of objects. The lap bar
 * counts finished laps apart from the value shown, so a new total during a run only changes how
 * far is left.
 */
#include "engine/ui/ui_anim_progress_bar.h"

#include "engine/clock.h"

namespace engine::UI {

void UIAnimProgressBar::SetTotleValue(float value) {
  if (!IsAnim) return SetValue(value);
  running_ = true;
  // Whole laps stay and only the fraction is replaced: 2.25 followed by 0.5 gives 2.5.
  total_ = std::floor(total_) + value;
}

void UIAnimProgressBar::Show(float value) {
  value_ = shown_ = value;
  ForceUpdate();
  TellChange();
}

void UIAnimProgressBar::OnUpdate() {
  if (dirty_) {
    shown_ = value();
    ForceUpdate();
  }
  if (!IsAnim || !running_) return;
  const float pace = speed > 0 ? speed : 1;  // laps a second; at 0 it would never arrive
  const float step = Clock::delta() * pace, rest = total_ - static_cast<float>(laps_) - value_;
  if (std::abs(rest) <= step) {
    const float end = value_ + rest;
    if (end >= 1) {
      ++laps_;
      return Show(end - 1);
    }
    running_ = false;
    laps_ = 0;
    total_ = 0;
    return Show(end);
  }
  // Clamp01 stops a lap at 1, so the full bar is shown once before the next lap starts at 0.
  if (value_ >= 1 && rest > 0) {
    ++laps_;
    return Show(0);
  }
  Show(Clamp01(value_ + (rest > 0 ? step : -step)));
}

void UISliderAutoChangeValue::OnCreate() {
  if (!slider) slider = object().Get<ProgressBar>();
}
void UISliderAutoChangeValue::AutoPlay(float lifeTime, std::function<void()> callback) {
  callback_ = std::move(callback);
  duration_ = left_ = lifeTime;
  start_ = slider ? slider->value() : 0;
  ended_ = false;
}
void UISliderAutoChangeValue::StopPlay() {
  callback_ = nullptr;
  ended_ = true;
}
void UISliderAutoChangeValue::OnUpdate() {
  if (ended_ || !slider) return;
  if (left_ >= 0) {
    left_ -= Clock::delta();
    const float share = duration_ > 0 ? Clamp01((duration_ - left_) / duration_) : 1;
    slider->SetValue(start_ + (1 - start_) * share);
  }
  if (left_ >= 0) return;
  ended_ = true;
  slider->SetValue(1);
  // Emptied before the call, so the callback may start AutoPlay again without losing the new one.
  if (const auto callback = std::exchange(callback_, nullptr)) callback();
}

void UIButtonToggle::SetValue(bool value) {
  if (value == active_) return;
  const auto show = [&](bool group, bool on) {
    for (const Ptr<SceneObject>& each : std::vector(group ? activeObjects : inActiveObjects)) {
      if (each) each->SetActive(on);
    }
  };
  // Hiding comes first, so an object in both groups ends up shown.
  show(active_, false);
  show(value, true);
  active_ = value;
}

}  // namespace engine::UI
