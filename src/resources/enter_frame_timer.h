#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "resources/tick_runner.h"

namespace Game::Common {

/// A timer in milliseconds of game time. Repeats that a slow frame missed are made up for, so that it stays on
/// multiples of its delay. It stops when it is destroyed; it may be destroyed in its own callbacks.
class EnterFrameTimer final : public ITicker {
 public:
  using Callback = std::function<void()>;

  /// `repeatCount` 0 goes on for ever.
  EnterFrameTimer(std::uint32_t delay, std::uint32_t repeatCount) : Delay(delay), RepeatCount(repeatCount) {}

  /// Calls once after `delay`, at the earliest in the next pass. The timer is the caller's: dropped, it does not call.
  [[nodiscard]] static std::unique_ptr<EnterFrameTimer> SetTimeOut(std::uint32_t delay, Callback OnTimeOut);

  void Start();
  void Stop();
  void Reset();
  void Dispose();
  void OnTick() override { Step(); }

  std::uint32_t CurrentCount() const { return currentCount_; }
  bool Running() const { return running_; }

  std::uint32_t Delay, RepeatCount;
  Callback onTimer, onComplete;

 private:
  void Step();

  std::uint32_t currentCount_ = 0;
  std::uint32_t startTime_ = 0;  // from which the next repeat counts
  int startPass_ = 0;
  bool running_ = false;
};

}  // namespace Game::Common
