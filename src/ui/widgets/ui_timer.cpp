/*
 * Runs a timer that counts up or down and shows it as text, as the fill of a sprite, or both.
 * StartTimer puts all state of one run into run_; OnUpdate gathers frame time and, once per
 * interval, refreshes the displays and then either finishes or calls the update callback. A null
 * run_ means that no timer is going. The label follows a clock in whole seconds, while a sprite
 * alone follows the frame time added up in elapsed.
 */
#include "ui/widgets/ui_timer.h"

#include "common/time/time_manager.h"
#include "core/format_text.h"
#include "engine/clock.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite.h"
#include "engine/ui/text_mesh.h"

using core::FormatText;
using Game::Common::VoidDelegate;

std::string FormatTimer(std::uint32_t left, const TimerParam& param) {
  constexpr std::uint32_t kMinute = 60, kHour = 3600, kDay = 86400;
  // For 93784 seconds these are 1 day, 2 hours, 3 minutes and 4 seconds.
  const std::uint32_t days = left / kDay, hours = left % kDay / kHour, minutes = left % kHour / kMinute,
                      seconds = left % kMinute;
  // Hours are not cut at a day: 93784 gives 26:03:04. Without the forced forms, 75 gives 01:15, 9
  // gives just 9, and 0 an empty text.
  const auto shortForm = [&]() -> std::string {
    if (left >= kHour || param.ForceHHMMSS) return FormatText("{0:D2}:{1:D2}:{2:D2}", {left / kHour, minutes, seconds});
    if (left % kHour >= kMinute || param.ForceMMSS) return FormatText("{0:D2}:{1:D2}", {minutes, seconds});
    return seconds != 0 ? std::to_string(seconds) : "";
  };
  switch (param.TimerType) {
    case ETimerType::ETT_YMDHMS_D:
    case ETimerType::ETT_YMDHMS:
      return FormatText(param.FormatStr, {left});
    case ETimerType::ETT_YMD_D:
    case ETimerType::ETT_YMD:
      return FormatText("{0:D2}:{1:D2}", {minutes, seconds});
    case ETimerType::ETT_HMS_D:
    case ETimerType::ETT_HMS:
      return FormatText(param.FormatStr, {shortForm()});
    case ETimerType::ETT_DHMS_ZH:
    case ETimerType::ETT_D_ZH_HMS:
      return FormatText(param.FormatStr, {days, hours, minutes, seconds});
    case ETimerType::ETT_CUSTOM: {
      // From two days on, days and hours are shown: 180000 gives 2 and 2. Below that comes the
      // short form: 100000 gives 27:46:40.
      const std::string text = left >= 2 * kDay ? FormatText(param.FormatStr, {days, hours}) : shortForm();
      return param.NestFormatStr.empty() ? text : FormatText(param.NestFormatStr, {text});
    }
    default:
      return "";
  }
}

// --- Start and end ------------------------------------------------------------------------------------------

std::uint32_t UITimer::ReadClock() const {
  const TimerParam& param = *run_->param;
  // Converting a negative or too large float to an unsigned integer is undefined, hence the clamp
  // to a range that fits 32 bits.
  const auto whole = [](float seconds) { return static_cast<std::uint32_t>(std::clamp(seconds, 0.0f, 4e9f)); };
  if (param.CustomTimer) return whole(param.CustomTimer->CurrentTime());
  if (param.BIsTimeScale) return whole(engine::Clock::time());
  return Game::Common::TimeManager::GetInstance().GetServerCurTime(0);
}
std::uint32_t UITimer::ShownValue() const {
  // Gives 0 where the unsigned difference would wrap round to a huge number.
  const auto between = [](std::uint32_t from, std::uint32_t to) { return to > from ? to - from : 0; };
  return countsDown() ? between(run_->now, run_->end) : between(run_->begin, run_->now);
}

// Shows the whole life time and a full sprite without starting a run. One that is going takes the
// new parameters, but its end and interval stay.
void UITimer::InitTimer(std::shared_ptr<TimerParam> param) {
  if (!param) return;
  Show(FormatTimer(param->LifeTime, *param));
  if (m_Sprite) m_Sprite->SetFillAmount(1);
  if (!run_) return;
  run_->elapsed = 0;
  run_->param = std::move(param);
}

void UITimer::StartTimer(std::shared_ptr<TimerParam> param, VoidDelegate callback, VoidDelegate timerCallback) {
  if (!param) return;
  // Replaces a former run without calling its end callback.
  run_ = std::make_unique<Run>();
  Run& run = *run_;
  run.param = std::move(param);
  run.atEnd = std::move(callback);
  run.atUpdate = std::move(timerCallback);
  // ReadClock picks the clock from run_->param, so the parameters must be in place by now.
  run.now = ReadClock();
  // When counting up, EndTime is the moment counted from: with 1000 and a clock at 1030, 30 is
  // shown.
  run.begin = run.param->EndTime;
  const std::uint32_t longest = ~std::uint32_t{0} - run.now;  // what would go on beyond the end of time
  // Counting down without a life time, EndTime is the end itself. Otherwise the end is so far from
  // now: 60 at 1000 gives 1060, and too long a life time is cut so that the sum cannot overflow.
  run.end =
      run.param->LifeTime == 0 && countsDown() ? run.param->EndTime : run.now + std::min(run.param->LifeTime, longest);
  run.interval = static_cast<float>(run.param->Internal);
  // A run that is over from the start calls its end callback before StartTimer returns.
  if (over()) {
    Show(FormatTimer(0, *run.param));
    return Finish();
  }
  Show(FormatTimer(ShownValue(), *run.param));
  ShowSprite();
}

void UITimer::Finish() {
  // Copied because Reset destroys the run that holds it. Reset comes before the call so that the
  // callback can start a new timer without losing it.
  const VoidDelegate atEnd = run_ ? run_->atEnd : VoidDelegate();
  Reset();
  atEnd();
}
void UITimer::Reset() {
  run_ = nullptr;
  if (m_Sprite) m_Sprite->SetFillAmount(0);
}
// By force the run ends silently; otherwise the end callback is called as at a natural end.
void UITimer::StopTimer(bool isForce) {
  isForce ? Reset() : Finish();
}

std::uint32_t UITimer::GetLeftTime() const {
  if (!run_) return 0;
  if (m_ShowType == ETimerShowType::ETT_SPRITE) {
    const std::uint32_t life = run_->param->LifeTime;
    // Elapsed time loses its fraction: 3.7 of 10 seconds leaves 7. The minimum keeps the result
    // from wrapping below 0.
    return life - std::min(static_cast<std::uint32_t>(run_->elapsed), life);
  }
  const bool shows = m_ShowType == ETimerShowType::ETT_LABEL || m_ShowType == ETimerShowType::ETT_ALL;
  return shows && !over() ? run_->end - run_->now : 0;
}

// --- Updates ------------------------------------------------------------------------------------------------

void UITimer::OnUpdate() {
  if (!run_) return;
  run_->gathered += engine::Clock::delta();
  if (run_->gathered < run_->interval) return;
  const bool label = m_ShowType == ETimerShowType::ETT_LABEL || m_ShowType == ETimerShowType::ETT_ALL;
  const bool sprite = m_ShowType == ETimerShowType::ETT_SPRITE || m_ShowType == ETimerShowType::ETT_ALL;
  if (label) UpdateLabel();
  if (sprite) UpdateSprite();
  // Where there is a label, its clock decides on the end; elapsed time decides only for a sprite
  // alone.
  if (label ? over() : sprite && run_->elapsed >= static_cast<float>(run_->param->LifeTime)) return Finish();
  // Only now, since the updates above still add or subtract what was gathered.
  run_->gathered = 0;
  // A copy, as the callback may stop or restart this timer and so destroy the run it came from.
  const VoidDelegate atUpdate = run_->atUpdate;
  atUpdate();
}

void UITimer::UpdateLabel() {
  if (run_->tenths) return UpdateTenths();
  const TimerParam& param = *run_->param;
  run_->now = ReadClock();
  const std::uint32_t left = run_->end > run_->now ? run_->end - run_->now : 0;
  // With an EndEffectTime of 10, the run changes to tenths as soon as 10 seconds are left; from
  // then on UpdateTenths takes over at a shorter interval.
  if (param.BEndEffect && param.EndEffectTime >= left) {
    run_->interval = 0.1f;
    run_->tenths = static_cast<float>(param.EndEffectTime);
  }
  if (param.ShouldChangeColor && param.ChangeColorTime >= static_cast<float>(left) &&
      !std::exchange(run_->colored, true) && m_Label) {
    m_Label->SetColor(param.ChangeToColor);
  }
  // Lets the tenths go on from the value shown last.
  if (!countsDown()) run_->elapsed = static_cast<float>(ShownValue());
  Show(FormatTimer(ShownValue(), param));
}
void UITimer::UpdateTenths() {
  // Signed, since the end may have passed. The clock knows only whole seconds, so one more is
  // allowed: with 3 left by the clock, a count still at 8 drops to 4.
  const std::int64_t most = std::int64_t{run_->end} - ReadClock() + 1;  // the panel may have been closed meanwhile
  run_->tenths = std::min(*run_->tenths - run_->gathered, static_cast<float>(most));
  if (!countsDown()) run_->elapsed += run_->gathered;
  const float shown = countsDown() ? std::max(*run_->tenths, 0.0f) : run_->elapsed;
  Show(FormatText(run_->param->FormatStr, {FormatText("{0:F1}", {shown})}));
}

void UITimer::UpdateSprite() {
  // When a label counts up as well, its update has already set elapsed, and adding here would
  // count the time twice.
  if (m_ShowType == ETimerShowType::ETT_SPRITE) run_->elapsed += run_->gathered;
  ShowSprite();
}
void UITimer::ShowSprite() {
  const auto life = static_cast<float>(run_->param->LifeTime);
  // The fill is the share left: 3 of 10 seconds gone gives 0.7. A life of 0 gives an empty sprite
  // instead of a division by zero.
  if (m_Sprite) m_Sprite->SetFillAmount(life > 0 ? (life - run_->elapsed) / life : 0);
}

void UITimer::Show(const std::string& text) {
  if (m_Label) m_Label->SetText(text);
  if (m_Tessera) m_Tessera->SetText(text);
  if (m_TextMesh) m_TextMesh->SetText(text);
}
