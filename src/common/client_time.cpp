/*
 * Advances two tick counters from the local real-time clock between the server's corrections, and
 * measures the time between frames.
 */
#include "common/client_time.h"

#include <algorithm>

#include "engine/clock.h"

namespace Game::Common {

// A mark of 0 means not started, so the first call only sets it. If mMsPerTick were 50, 50 ms
// would leave the mark alone and 101 ms would add 2 ticks.
void ClientTime::Counter::Advance(std::uint32_t now) {
  if (mark == 0) mark = now;
  if (now - mark <= mMsPerTick) return;
  ticks += (now - mark - 1) / mMsPerTick;
  mark = now;
}

void ClientTime::UpdateFrame(float) {
  mTickTime = static_cast<std::uint32_t>(engine::Clock::preciseRealTime() * 1000);
  if (mLastFramTick != 0) mDeltaTime = static_cast<float>(mTickTime - mLastFramTick) / 1000;
  server_.Advance(mTickTime);
  synchronised_.Advance(mTickTime);
  mLastFramTick = mTickTime;
}

// server_ may step back, synchronised_ may not: at 100, a server tick of 95 leaves it at 100.
void ClientTime::UpdateCurClientTick(std::uint32_t serverTick) {
  server_.ticks = serverTick;
  synchronised_.ticks = std::max(synchronised_.ticks, serverTick);
}

void ClientTime::Clear() {
  mLastFramTick = 0;
  mDeltaTime = 0;
  server_ = synchronised_ = {};
}

core::LocalTime ClientTime::GetDataTime(std::uint32_t seconds) {
  return core::ToLocal(core::Time(std::chrono::seconds(seconds)));
}

std::uint32_t ClientTime::GetSecondsSince1970() {
  return static_cast<std::uint32_t>(core::UnixMilliseconds(core::UtcNow()) / 1000);
}

}  // namespace Game::Common
