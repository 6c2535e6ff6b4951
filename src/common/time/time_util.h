#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "core/date_time.h"

namespace Game::Common {

/// A clock of Unix milliseconds that is set once at start-up and then runs with the device's.
class TimeUtil {
 public:
  static void init(std::int64_t timeBase);
  static bool isInited() { return timeBase_ != 0; }
  /// Returns the time by the device's clock.
  static std::int64_t UnixTimeStamp() { return core::UnixMilliseconds(core::UtcNow()); }

  static std::int64_t getUTCTimeNow();
  static core::Time getUTCDateTimeNow() { return getUTCDateTime(getUTCTimeNow()); }
  static core::LocalTime getDateTimeNow() { return convertToLocal(getUTCDateTimeNow()); }
  static core::LocalTime convertToLocal(core::Time dateTime) { return core::ToLocal(dateTime); }
  static core::Time getUTCDateTime(std::int64_t milliseconds) {
    return core::Time(std::chrono::milliseconds(milliseconds));
  }
  static core::Time getUTCDateTime(double seconds);
  static core::LocalTime getDateTime(std::int64_t milliseconds) { return convertToLocal(getUTCDateTime(milliseconds)); }
  static core::LocalTime getDateTime(double seconds) { return convertToLocal(getUTCDateTime(seconds)); }

  /// Return the way from now to a moment, and from a moment to now; the seconds are rounded up.
  static std::int64_t getTimeDeltaMS(std::int64_t target) { return target - getUTCTimeNow(); }
  static int getTimeDeltaSec(std::int64_t target);
  static int getPassTimeDeltaSec(std::int64_t begin);

  /// Fills {DD} or {D}, {hh} or {h}, {mm} or {m}, {ss} or {s}, and {ms} (hundredths): each takes its whole units, the
  /// rest goes on to the next. Nothing for a negative time or an empty template.
  static std::optional<std::string> FormatTime(int seconds, std::string_view format, bool milliSeconds = false);

 private:
  static inline std::int64_t timeBase_ = 0;
  static inline core::Time timeLocal_;
};

}  // namespace Game::Common
