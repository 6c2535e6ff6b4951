#pragma once

#include <cstdint>

#include "common/events/delegates.h"
#include "ui/widgets/timer_param.h"

namespace Game::Logic::Gvg {

/// The clock of a guild's war: plays a span of time that is over, or follows the server's clock at some distance. It
/// moves in heartbeats, on which scripts bring the map up to date; while these wait for data it stands still. Time
/// stamps are milliseconds since 1970, times are seconds since the span began.
class GvgTimeline final : public TimerParam::ITimer {
 public:
  GvgTimeline(std::int64_t beginTimestamp, std::int64_t endTimestamp);

  Common::VoidDelegate OnTimelineHeartbeat;
  Common::VoidDelegate OnLiveHeartbeat;          // while it is paused live
  Common::VoidDelegate OnFrameHeartbeat;         // each frame while scripts wait ...
  Common::VoidDelegate OnFrameHeartbeatTimeout;  // ... and when that took too long

  bool Enabled = false, Paused = false, IsRequesting = false;
  int Speed = 1;
  float PerHeartbeatSeconds = 1;
  bool OnLive = false;
  int LiveTimeDelay = 0;             // milliseconds behind the server's clock
  float FrameHeartbeatTimeout = 10;  // seconds

  /// Goes on by the present frame. Calls back once at most.
  void UpdateTimeline();

  std::int64_t beginTimestamp() const { return begin_; }
  std::int64_t endTimestamp() const { return end_; }
  std::int64_t LiveTimestamp() const;
  std::int64_t Timestamp() const;
  void SetTimestamp(std::int64_t value) { SetCurrentTime(SecondsAt(value)); }

  float CurrentTime() const override { return currentTime_; }
  /// Goes there, as far as there is something to see.
  void SetCurrentTime(float value);
  float TotalTime() const { return totalTime_; }
  float LiveTime() const { return OnLive ? SecondsAt(LiveTimestamp()) : totalTime_; }
  float LeftTime() const { return totalTime_ - currentTime_; }
  /// Returns how many of its seconds pass in one: none while it is paused, and one where it has caught up.
  float Pace() const {
    const bool isBehind = LiveTime() - currentTime_ > 2 * PerHeartbeatSeconds;
    return Paused ? 0 : isBehind ? static_cast<float>(Speed) : 1;
  }
  // Shares of the whole span.
  float Percent() const { return ShareOf(currentTime_); }
  void SetPercent(float value) { SetCurrentTime(totalTime_ * value); }
  float MaxPercent() const { return OnLive ? ShareOf(LiveTime()) : 1; }
  /// Returns whether nothing more happens, until somebody goes back.
  bool IsTimelineEnd() const { return isEnd_; }

  /// Whether scripts wait for data. The clock waits with them.
  bool FrameHeartbeat() const { return isWaiting_; }
  void SetFrameHeartbeat(bool wait) {
    isWaiting_ = wait;
    waited_ = 0;
  }

 private:
  float SecondsAt(std::int64_t timestamp) const;
  float ShareOf(float seconds) const { return totalTime_ > 0 ? seconds / totalTime_ : 1; }
  void Wait(float seconds);
  void Play(float seconds);

  const std::int64_t begin_, end_;
  const float totalTime_;
  float currentTime_ = 0;
  float gathered_ = 0;  // since the last heartbeat
  float lastLive_ = 0;  // real time of the last one, live
  bool isEnd_ = false;
  bool isWaiting_ = false;
  float waited_ = 0;
};

}  // namespace Game::Logic::Gvg
