/*
 * Counts down toward a target time that Set fixes from the real-time clock. Each update works out
 * afresh what is left, so slow frames and pauses skip values but do not stretch the countdown.
 * Seconds and milliseconds have fields of their own and share Step, which writes the label and
 * then tells the listeners.
 */
#include "common/ui_label_count_down.h"

#include <cmath>

#include "common/time_util.h"
#include "engine/clock.h"

namespace Game::Common {
namespace {

int NowInMilliseconds() {
  return static_cast<int>(engine::Clock::preciseRealTime() * 1000);
}

}  // namespace

UILabelCountDown& UILabelCountDown::Set(engine::SceneObject& go, int totalTime) {
  UILabelCountDown& countDown = Get(go);
  countDown.mTotalTime = totalTime;
  countDown.mTargetTime = engine::Clock::realTime() + static_cast<float>(totalTime);
  return countDown.begin();
}

UILabelCountDown& UILabelCountDown::Set(engine::SceneObject& go, int totalTime, std::string format) {
  // Stored first, because begin writes to the label at once when the total is below 1.
  Get(go).formatTpl = std::move(format);
  return Set(go, totalTime);
}

UILabelCountDown& UILabelCountDown::Set(engine::SceneObject& go, int total, std::string format, bool milli) {
  if (!milli) return Set(go, total, std::move(format));
  UILabelCountDown& countDown = Get(go);
  countDown.formatTpl = std::move(format);
  countDown.mTolalMilliTime = total;
  countDown.mTargetMilliTime = NowInMilliseconds() + total;
  return countDown.begainMilli();
}

void UILabelCountDown::Stop(engine::SceneObject& go) {
  if (auto* countDown = go.Get<UILabelCountDown>()) countDown->stop();
}
void UILabelCountDown::Restart(engine::SceneObject& go) {
  if (auto* countDown = go.Get<UILabelCountDown>()) countDown->restart();
}

UILabelCountDown& UILabelCountDown::begin() {
  mRunning = true;
  // One above the total, so that the first update counts as a change and shows the full time.
  mCurSecs = mTotalTime + 1;
  // OnUpdate passes over totals below 1, so the zero is written here, without any callback.
  if (mTotalTime < 1) Show(0, false);
  return *this;
}

UILabelCountDown& UILabelCountDown::begainMilli() {
  mRunning = true;
  mCurMilliSecs = mTolalMilliTime + 1000;
  if (mTolalMilliTime < 1) Show(0, true);
  return *this;
}

void UILabelCountDown::OnStart() {
  OnUpdate();
  if (mTotalTime < 1) Show(0, false);
}

void UILabelCountDown::OnUpdate() {
  if (mRunning && mTolalMilliTime > 0 && mCurMilliSecs >= 0) {
    const int left = mTargetMilliTime - NowInMilliseconds();
    if (std::max(left, -1) == mCurMilliSecs) return;
    Step(left, mCurMilliSecs, true);
  }
  if (mRunning && mTotalTime > 0 && mCurSecs >= 0) {
    // Rounded up, 2.3 s left shows 3 and -0.4 s still shows 0; -1 is reached a whole second after
    // the target.
    Step(static_cast<int>(std::ceil(mTargetTime - engine::Clock::realTime())), mCurSecs, false);
  }
}

void UILabelCountDown::Step(int left, int& shown, bool milli) {
  // However late the update comes, the count ends at -1, and there OnUpdate stops calling.
  left = std::max(left, -1);
  if (left == shown) return;
  shown = left;
  Show(std::max(left, 0), milli);
  onCountDown(*this);
  // Read again after onCountDown: a listener that began a new countdown has changed it, and the
  // old end is then not reported.
  if (shown == -1) onFinish(*this);
}

void UILabelCountDown::Show(int value, bool milli) {
  if (!mLabel) mLabel = object().Get<engine::UI::Label>();
  if (mLabel && !formatTpl.empty()) mLabel->SetText(TimeUtil::FormatTime(value, formatTpl, milli).value_or(""));
}

}  // namespace Game::Common
