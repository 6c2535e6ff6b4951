/*
 * Measures frame times in milliseconds and feeds them to two tick counters, which a count from the
 * server can correct. UpdateFrame has to run each frame for either counter to advance.
 */
#include "common/time/client_time.h"

#include <algorithm>

#include "engine/clock.h"

namespace Game::Common {

void ClientTime::Counter::Advance(std::uint32_t now) {
  if (mark == 0) mark = now;
  if (now - mark <= mMsPerTick) return;
  // For 120 ms this adds 119 / 50 = 2 ticks, for exactly 100 ms only 1.
  ticks += (now - mark - 1) / mMsPerTick;
  mark = now;
}

void ClientTime::UpdateFrame(float) {
  tickTime_ = static_cast<std::uint32_t>(engine::Clock::preciseRealTime() * 1000);
  // The first frame after Clear has no predecessor, so the delta stays 0.
  if (lastFrameTick_ != 0) deltaTime_ = static_cast<float>(tickTime_ - lastFrameTick_) / 1000;
  server_.Advance(tickTime_);
  synchronised_.Advance(tickTime_);
  lastFrameTick_ = tickTime_;
}

void ClientTime::UpdateCurClientTick(std::uint32_t serverTick) {
  server_.ticks = serverTick;
  synchronised_.ticks = std::max(synchronised_.ticks, serverTick);
}

void ClientTime::Clear() {
  lastFrameTick_ = 0;
  deltaTime_ = 0;
  server_ = synchronised_ = {};
}

core::LocalTime ClientTime::GetDataTime(std::uint32_t seconds) {
  return core::ToLocal(core::Time(std::chrono::seconds(seconds)));
}

std::uint32_t ClientTime::GetSecondsSince1970() {
  return static_cast<std::uint32_t>(core::UnixMilliseconds(core::UtcNow()) / 1000);
}

}  // namespace Game::Common
