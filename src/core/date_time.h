#pragma once

#include <chrono>
#include <cstdint>
#include <string>

#include "core/time.h"

namespace core {

/// A date and clock time in the device's time zone.
using LocalTime = std::chrono::local_time<Ticks>;

/// By the device's clock.
Time UtcNow();
LocalTime LocalNow();

/// Both by the rules that the time zone has at that moment.
LocalTime ToLocal(Time time);
Time ToUtc(LocalTime time);

/// The parts of a date and time; what is derived from them (day of week, of year) is filled in.
struct DateParts {
  int year, month, day, hour, minute, second;
  int dayOfWeek;  // 0 is Sunday
  int dayOfYear;  // from 1
};
DateParts PartsOf(LocalTime time);
LocalTime FromParts(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

/// 100 ns units since 0001-01-01 00:00:00, as scripts and stored data count them.
std::int64_t TicksOf(LocalTime time);

/// Whole milliseconds since 1970-01-01 00:00:00 UTC, cut off.
std::int64_t UnixMilliseconds(Time time);

/// As std::strftime does it.
std::string FormatTime(LocalTime time, const char* format);
/// The part of a second that has gone by, as four digits.
std::string FormatFraction(LocalTime time);

}  // namespace core
