/*
 * Derives the time left from a fixed target time on each update, so slow frames and pauses do not
 * make it drift. Set stores the target and begin or begainMilli arms the countdown; OnUpdate then
 * passes the time left to Step, which shows it and calls the delegates only when the value has
 * changed.
 */
#include "ui/widgets/ui_label_count_down.h"

#include <cmath>

#include "common/time/time_util.h"
#include "engine/clock.h"

namespace Game::Common {
namespace {

int NowInMilliseconds() {
  return static_cast<int>(engine::Clock::preciseRealTime() * 1000);
}

}  // namespace

UILabelCountDown& UILabelCountDown::Set(engine::SceneObject& go, int totalTime) {
  UILabelCountDown& countDown = Get(go);
  countDown.totalTime_ = totalTime;
  countDown.targetTime_ = engine::Clock::realTime() + static_cast<float>(totalTime);
  return countDown.begin();
}

UILabelCountDown& UILabelCountDown::Set(engine::SceneObject& go, int totalTime, std::string format) {
  // The format goes in first, because begin may show a zero at once.
  Get(go).formatTpl = std::move(format);
  return Set(go, totalTime);
}

UILabelCountDown& UILabelCountDown::Set(engine::SceneObject& go, int total, std::string format, bool milli) {
  if (!milli) return Set(go, total, std::move(format));
  UILabelCountDown& countDown = Get(go);
  countDown.formatTpl = std::move(format);
  countDown.totalMilliseconds_ = total;
  countDown.targetMilliTime_ = NowInMilliseconds() + total;
  return countDown.begainMilli();
}

void UILabelCountDown::Stop(engine::SceneObject& go) {
  if (auto* countDown = go.Get<UILabelCountDown>()) countDown->stop();
}
void UILabelCountDown::Restart(engine::SceneObject& go) {
  if (auto* countDown = go.Get<UILabelCountDown>()) countDown->restart();
}

UILabelCountDown& UILabelCountDown::begin() {
  running_ = true;
  // One more than the total, so the first step differs and is shown: a total of 5 starts at 6, and
  // the first update shows 5.
  currentSeconds_ = totalTime_ + 1;
  // OnUpdate skips totals below 1, so the zero is shown here, without calling the delegates.
  if (totalTime_ < 1) Show(0, false);
  return *this;
}

UILabelCountDown& UILabelCountDown::begainMilli() {
  running_ = true;
  currentMilliseconds_ = totalMilliseconds_ + 1000;
  if (totalMilliseconds_ < 1) Show(0, true);
  return *this;
}

void UILabelCountDown::OnStart() {
  OnUpdate();
  if (totalTime_ < 1) Show(0, false);
}

void UILabelCountDown::OnUpdate() {
  if (running_ && totalMilliseconds_ > 0 && currentMilliseconds_ >= 0) {
    const int left = targetMilliTime_ - NowInMilliseconds();
    if (std::max(left, -1) == currentMilliseconds_) return;
    Step(left, currentMilliseconds_, true);
  }
  if (running_ && totalTime_ > 0 && currentSeconds_ >= 0) {
    Step(static_cast<int>(std::ceil(targetTime_ - engine::Clock::realTime())), currentSeconds_, false);
  }
}

void UILabelCountDown::Step(int left, int& shown, bool milli) {
  // The value -1 marks the end: a total of 2 gives 2, 1, 0 and then -1, which still shows 0 but
  // calls onFinish. OnUpdate stops there. A long frame may skip values.
  left = std::max(left, -1);
  if (left == shown) return;
  shown = left;
  Show(std::max(left, 0), milli);
  onCountDown(*this);
  if (shown == -1) onFinish(*this);
}

void UILabelCountDown::Show(int value, bool milli) {
  // Looked up on first use, since Set can run before OnStart.
  if (!label_) label_ = object().Get<engine::UI::Label>();
  if (label_ && !formatTpl.empty()) label_->SetText(TimeUtil::FormatTime(value, formatTpl, milli).value_or(""));
}

}  // namespace Game::Common
