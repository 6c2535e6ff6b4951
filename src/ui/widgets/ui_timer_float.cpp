/*
 * Runs a count in real seconds and drains a sprite by it. StartTimer fixes the end, OnUpdate moves
 * the count on once per interval, and StopTimer empties the display and calls back. A non-null
 * param_ is what marks a running count, so the methods test it before they use it. Labels measure
 * by the clock, while a sprite alone adds up frame times in elapsed_.
 */
#include "ui/widgets/ui_timer_float.h"

#include "core/format_text.h"
#include "engine/clock.h"
#include "engine/ui/label.h"
#include "engine/ui/sprite.h"

using core::FormatText;
using engine::Clock;

void UITimerFloat::StartTimer(std::shared_ptr<TimerParamFloat> param, Game::Common::VoidDelegate callback) {
  // Without parameters a count that already runs goes on untouched.
  if (!param) return;
  param_ = std::move(param);
  callback_ = std::move(callback);
  elapsed_ = gathered_ = 0;
  now_ = startedAt_ = Clock::preciseRealTime();
  // A life time wins over EndTime: started at 100 with a LifeTime of 5 it ends at 105, whatever
  // EndTime says.
  end_ = param_->LifeTime != 0 ? now_ + param_->LifeTime : param_->EndTime;
  // An end that has already passed still reports through the callback, but within this very call.
  if (end_ <= now_) return StopTimer(false);
  ShowSprite();
}
void UITimerFloat::StopTimer(bool isForce) {
  Reset();
  // The callback is taken out before it is called, so one that starts the next count does not have
  // its new callback wiped.
  const auto callback = std::exchange(callback_, {});
  if (!isForce) callback();
}
void UITimerFloat::ReSetTimer() {
  if (m_Sprite) m_Sprite->SetFillAmount(1);
  param_ = nullptr;
}
void UITimerFloat::Reset() {
  Empty();
  param_ = nullptr;
}
void UITimerFloat::Empty() {
  if (m_Label) m_Label->SetText("");
  if (m_Sprite) m_Sprite->SetFillAmount(0);
}

float UITimerFloat::GetLeftTime() const {
  if (!param_) return 0;
  if (m_ShowType == ETimerShowType::ETT_SPRITE) return std::max(param_->LifeTime - elapsed_, 0.0f);
  const bool shows = m_ShowType == ETimerShowType::ETT_LABEL || m_ShowType == ETimerShowType::ETT_ALL;
  // This is as old as the last update, since now_ moves only there; the subtraction is done in
  // double and narrowed afterwards.
  return shows ? static_cast<float>(std::max(end_ - now_, 0.0)) : 0;
}

void UITimerFloat::OnEnable() {
  // Time spent disabled counts too: elapsed_ is taken anew from the start instead of going on from
  // where it stood.
  if (param_) elapsed_ = static_cast<float>(Clock::preciseRealTime() - startedAt_);
}
void UITimerFloat::OnDisable() {
  Empty();
}

void UITimerFloat::OnUpdate() {
  if (!param_) return;
  gathered_ += Clock::delta();
  // With an interval of 1 and frames of 0.4 seconds, the third frame gets through with 1.2
  // gathered; a sprite alone adds all 1.2, so nothing is lost.
  if (gathered_ < param_->Internal) return;
  const bool label = m_ShowType == ETimerShowType::ETT_LABEL || m_ShowType == ETimerShowType::ETT_ALL;
  const bool sprite = m_ShowType == ETimerShowType::ETT_SPRITE || m_ShowType == ETimerShowType::ETT_ALL;
  if (label) {
    now_ = Clock::preciseRealTime();
    // When counting up, EndTime is the beginning, so the time since then is what has elapsed.
    if (!CountsDown(param_->TimerType)) elapsed_ = static_cast<float>(std::max(now_ - param_->EndTime, 0.0));
  } else if (sprite) {
    elapsed_ += gathered_;
  }
  if (sprite) ShowSprite();
  gathered_ = 0;
  // This stays last, because StopTimer drops param_ and the callback may already start another
  // count.
  if (label ? now_ >= end_ : sprite && elapsed_ >= param_->LifeTime) StopTimer(false);
}
void UITimerFloat::ShowSprite() {
  const float life = param_->LifeTime;
  // With a life of 10 and 2.5 elapsed the sprite is 0.75 full; a life of 0 would divide by zero
  // and shows empty.
  if (m_Sprite) m_Sprite->SetFillAmount(life > 0 ? (life - elapsed_) / life : 0);
}

std::string UITimerFloat::GetTimeDiffFormatString(float leftTime, const std::string& timeInfoStr, int timeType,
                                                  bool forceMMSS) {
  // The clamp comes before the cast, since a float beyond the range of int has no defined
  // conversion.
  const int left = static_cast<int>(std::clamp(leftTime, 0.0f, 2e9f));
  const int hours = left / 3600, minutes = left % 3600 / 60, seconds = left % 60;
  switch (static_cast<ETimerType>(timeType)) {
    case ETimerType::ETT_YMDHMS_D:
    case ETimerType::ETT_YMDHMS:
      return FormatText(timeInfoStr, {leftTime});
    case ETimerType::ETT_YMD_D:
    case ETimerType::ETT_YMD:
      return FormatText("{0:D2}:{1:D2}", {minutes, seconds});
    case ETimerType::ETT_HMS_D:
    case ETimerType::ETT_HMS: {
      // The text grows with the time: 5 gives "5", 65 gives "01:05" and 3725 gives "01:02:05".
      // With forceMMSS 5 becomes "00:05"; without it 0 leaves the text empty.
      std::string text = seconds > 0 ? std::to_string(seconds) : "";
      if (minutes > 0 || forceMMSS) text = FormatText("{0:D2}:{1:D2}", {minutes, seconds});
      if (hours > 0) text = FormatText("{0:D2}:{1:D2}:{2:D2}", {hours, minutes, seconds});
      return FormatText(timeInfoStr, {text});
    }
    default:
      return "";
  }
}
