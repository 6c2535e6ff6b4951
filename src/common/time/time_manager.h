#pragma once

#include <cstdint>
#include <string>

#include "common/log/singleton.h"
#include "core/date_time.h"

namespace Game::Common {

/// The server's clock as an offset to the device's, and what scripts ask about dates.
class TimeManager : public Singleton<TimeManager> {
 public:
  /// Milliseconds since 1970.
  void SetServerCurTime(std::int64_t servertimes);
  /// Returns the server's present time in milliseconds since 1970; the device's until the server's is known.
  static std::int64_t GetTimeStamp();
  /// Returns `delta` plus the whole seconds since the application started.
  std::uint32_t GetServerCurTime(std::uint32_t delay);

  core::LocalTime greenwichTime() const { return greenwichTime_; }  // 1970 in UTC, as local time
  core::LocalTime currenTime() const { return core::LocalNow(); }

  int GetUtcDayOfWeek() const;  // 0 is Sunday
  int GetWeekDay() const;
  int GetDay() const;  // of the year, from 1
  /// Returns local hour * 100 + minute.
  int GetNowTime() const;

  /// Says how long ago that was, in the largest whole unit, such as "3小时前"; empty for less than a minute.
  std::string GetTimeDiff(std::int64_t seconds) const;
  std::string GetTimeFormat(std::int64_t seconds) const;
  /// Returns the time `addMilliseconds` from now, in units of 100 ns since the year 1.
  std::int64_t GetTimeTick(std::int64_t addMilliseconds) const;
  /// Minutes and seconds left until a moment in such units.
  std::string GetResidueTimeFormat(std::int64_t ticks) const;
  std::int64_t GetResidueTime(std::int64_t ticks) const;  // -1 when it has passed

  /// Reads "yyyy-MM-dd HH:mm:ss" in local time, as Unix seconds. Throws std::invalid_argument for any other text.
  std::uint32_t GetSecondsByDateFormat(const std::string& text) const;
  std::uint32_t GetSecondsByDateTime(core::LocalTime dateTime) const;
  /// Returns Unix seconds by the device's clock.
  std::int64_t GetLocalTime() const { return core::UnixMilliseconds(core::UtcNow()) / 1000; }

  core::LocalTime FirstDayOfCurrentMonth() const;
  core::LocalTime LastDayOfCurrentMonth() const;
  core::LocalTime FirstDayOfCurrentWeek() const;  // Monday; on a Sunday the next one
  core::LocalTime LastDayOfCurrentWeek() const { return FirstDayOfCurrentWeek() + std::chrono::days(6); }

  /// Write today at the given clock time, and the present date and time, both by the server's clock.
  std::string GetCurYMDhms(std::uint32_t h, std::uint32_t m, std::uint32_t s) const;
  std::string GetServerYMDhms() const;
  std::uint32_t GetEndTimePoint(std::uint32_t h, std::uint32_t m, std::uint32_t s) const {
    return GetSecondsByDateFormat(GetCurYMDhms(h, m, s));
  }

 protected:
  void Init() override { greenwichTime_ = core::ToLocal(core::Time()); }

 private:
  static inline std::int64_t serverTime_ = 0;
  static inline std::int64_t deltaTime_ = 0;  // the server's clock minus the device's, in milliseconds
  static inline float tempTime = 0;           // seconds since the start when the server's time was set

  core::LocalTime greenwichTime_;
};

}  // namespace Game::Common
