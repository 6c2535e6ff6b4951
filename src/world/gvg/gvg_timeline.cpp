/*
 * Moves the clock once a frame, in one of three ways: waiting for data, playing, or paused live.
 * Each way calls back at its own rhythm, and changes of time pass through SetCurrentTime, which
 * keeps the range and decides whether the end is reached.
 */
#include "world/gvg/gvg_timeline.h"

#include <algorithm>
#include <cmath>

#include "common/time/time_manager.h"
#include "engine/clock.h"

namespace Game::Logic::Gvg {

GvgTimeline::GvgTimeline(std::int64_t beginTimestamp, std::int64_t endTimestamp)
    : begin_(beginTimestamp), end_(endTimestamp), totalTime_(std::max(SecondsAt(endTimestamp), 0.0f)) {}

/// Scripts may name any time.
float GvgTimeline::SecondsAt(std::int64_t timestamp) const {
  // Subtracting as doubles keeps stamps that lie very far apart from overflowing the integer.
  return static_cast<float>((static_cast<double>(timestamp) - static_cast<double>(begin_)) * 0.001);
}

std::int64_t GvgTimeline::LiveTimestamp() const {
  if (!OnLive) return end_;
  return std::min(std::max(Common::TimeManager::GetTimeStamp() - LiveTimeDelay, begin_), end_);
}
std::int64_t GvgTimeline::Timestamp() const {
  return isEnd_ ? end_ : begin_ + std::llround(static_cast<double>(currentTime_) * 1000);
}

void GvgTimeline::SetCurrentTime(float value) {
  currentTime_ = engine::Within(value, 0, std::max(LiveTime(), 0.0f));
  // Live, the clock does not count as ended even at the last second, so heartbeats go on.
  isEnd_ = !OnLive && currentTime_ >= totalTime_;
  if (isEnd_) gathered_ = 0;
}

void GvgTimeline::UpdateTimeline() {
  if (!Enabled || isEnd_ || IsRequesting) return;
  const float seconds = engine::Clock::delta();
  // A wait comes before the test for a pause, so its timeout runs while paused too.
  if (isWaiting_) return Wait(seconds);
  if (!Paused) return Play(seconds);
  if (!OnLive || engine::Clock::realTime() < lastLive_ + PerHeartbeatSeconds) return;
  lastLive_ = engine::Clock::realTime();
  OnLiveHeartbeat();
}

void GvgTimeline::Wait(float seconds) {
  waited_ += seconds;
  if (waited_ < FrameHeartbeatTimeout) return OnFrameHeartbeat();
  // The wait ends before the callback, which may therefore begin a new one.
  SetFrameHeartbeat(false);
  OnFrameHeartbeatTimeout();
}

void GvgTimeline::Play(float seconds) {
  gathered_ += seconds;
  if (gathered_ < PerHeartbeatSeconds) return;
  // Speed scales all the time gathered: 1.5 seconds at speed 4 move the clock by 6.
  SetCurrentTime(currentTime_ + std::exchange(gathered_, 0.0f) * static_cast<float>(Speed));
  if (OnLive) lastLive_ = engine::Clock::realTime();
  OnTimelineHeartbeat();
}

}  // namespace Game::Logic::Gvg
