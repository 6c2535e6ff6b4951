#pragma once

#include <cstdint>

#include "common/log/singleton.h"
#include "core/date_time.h"

namespace Game::Common {

/// Counts ticks of 50 ms between the frames.
class ClientTime : public Singleton<ClientTime>, public ITickFrame {
 public:
  static constexpr std::uint32_t mMsPerTick = 50;

  std::uint32_t TickTime() const { return tickTime_; }           // ms since the application started, this frame
  std::uint32_t LastFramTick() const { return lastFrameTick_; }  // the same, of the frame before
  float DeltaTime() const { return deltaTime_; }                 // seconds between the two
  std::uint32_t LastTickTime() const { return server_.mark; }
  std::uint32_t LastSynServerTickTime() const { return synchronised_.mark; }
  std::uint32_t CurrentServerTick() const { return server_.ticks; }
  std::uint32_t SynServerTick() const { return synchronised_.ticks; }

  void UpdateFrame(float delta) override;
  /// Takes over the server's count; the synchronised one only rises.
  void UpdateCurClientTick(std::uint32_t serverTick);
  void Clear();

  static float GetStandardTimeByMillSeconds(std::uint32_t ms) { return static_cast<float>(ms) / 1000; }
  static float GetStandardTimeByMillSeconds(int ms) { return ms < 50 ? 0 : static_cast<float>(ms) / 1000; }
  static float GetStandardTimeByTicks(std::uint32_t ticks) { return static_cast<float>(ticks) / 1000 * 50; }

  static core::LocalTime GetDataTime(std::uint32_t seconds);
  static core::LocalTime GetCurDataTime() { return core::LocalNow(); }
  static std::uint32_t GetSecondsSince1970();
  static bool ReachedTime(std::uint32_t seconds) { return GetSecondsSince1970() >= seconds; }

 private:
  /// Adds the whole ticks that fit strictly below the time since its mark; the mark moves to now.
  struct Counter {
    std::uint32_t mark = 0;
    std::uint32_t ticks = 0;
    void Advance(std::uint32_t now);
  };

  std::uint32_t tickTime_ = 0;
  std::uint32_t lastFrameTick_ = 0;
  float deltaTime_ = 0;
  Counter server_, synchronised_;
};

}  // namespace Game::Common
