/*
 * Derives the server's time from the device's clock plus an offset that SetServerCurTime stores,
 * and answers questions about dates. ServerNow turns that time into local time for the two texts
 * written by the server's clock. Weekdays, months, weeks and remaining times read the device's
 * clock directly, so setting the server's time does not move them. Moments from GetTimeTick are in
 * the units that GetResidueTime and GetResidueTimeFormat take.
 */
#include "common/time/time_manager.h"

#include <cstdio>
#include <stdexcept>

#include "engine/clock.h"

namespace Game::Common {
namespace {

using std::chrono::days;
using std::chrono::seconds;

/// Scripts may ask for any number. Ten thousand years are as good as more.
seconds Span(std::int64_t count) {
  // About 3.2e11 seconds, which still fits into 64 bits when counted in units of 100 ns (3.2e18).
  constexpr std::int64_t kLongest = 10'000LL * 366 * 24 * 3600;
  return seconds(std::clamp(count, -kLongest, kLongest));
}

/// Rounded to the nearest whole millisecond, ties to even.
std::int64_t DeviceMilliseconds() {
  return std::chrono::round<std::chrono::milliseconds>(core::UtcNow()).time_since_epoch().count();
}

core::LocalTime ServerNow() {
  return core::ToLocal(core::Time(std::chrono::milliseconds(TimeManager::GetTimeStamp())));
}

std::string DateAndTime(const core::DateParts& date, unsigned h, unsigned m, unsigned s) {
  char text[64];
  std::snprintf(text, sizeof text, "%d-%02d-%02d %02u:%02u:%02u", date.year, date.month, date.day, h, m, s);
  return text;
}

}  // namespace

void TimeManager::SetServerCurTime(std::int64_t servertimes) {
  tempTime = engine::Clock::realTime();
  // Only the seconds are clamped and the rest is added back: 1500 becomes 1 s plus 500 ms. For
  // negative input both parts are negative, so the sum still holds.
  serverTime_ = std::chrono::milliseconds(Span(servertimes / 1000)).count() + servertimes % 1000;
  // Storing the difference lets the server's time run on between calls. If the device's clock is
  // changed, GetTimeStamp shifts with it until the next call.
  deltaTime_ = serverTime_ - DeviceMilliseconds();
}

std::int64_t TimeManager::GetTimeStamp() {
  return DeviceMilliseconds() + deltaTime_;
}

std::uint32_t TimeManager::GetServerCurTime(std::uint32_t delay) {
  // Does not depend on the server's time: a delay of 30 at 12.7 s after the start gives 42.
  return delay + static_cast<std::uint32_t>(engine::Clock::realTime());
}

int TimeManager::GetUtcDayOfWeek() const {
  return static_cast<int>(std::chrono::weekday(std::chrono::floor<days>(core::UtcNow())).c_encoding());
}
int TimeManager::GetWeekDay() const {
  return core::PartsOf(core::LocalNow()).dayOfWeek;
}
int TimeManager::GetDay() const {
  return core::PartsOf(core::LocalNow()).dayOfYear;
}
int TimeManager::GetNowTime() const {
  const core::DateParts now = core::PartsOf(core::LocalNow());
  // 14:05 gives 1405, and 00:07 gives 7.
  return now.hour * 100 + now.minute;
}

std::string TimeManager::GetTimeDiff(std::int64_t since) const {
  // Keeps the product with 1000 within a quarter of the 64-bit range, so that neither it nor the
  // subtraction can overflow.
  constexpr std::int64_t kEnd = INT64_MAX / 4000;
  const std::chrono::milliseconds span(core::UnixMilliseconds(core::UtcNow()) - std::clamp(since, -kEnd, kEnd) * 1000);
  struct Unit {
    seconds above, length;
    const char* suffix;
  };
  static constexpr Unit kUnits[] = {{days(365), days(365), "年前"},
                                    {days(30), days(30), "月前"},
                                    {days(7), days(7), "周前"},
                                    {std::chrono::hours(1), std::chrono::hours(1), "小时前"},
                                    {std::chrono::minutes(1), std::chrono::minutes(1), "分钟前"}};
  for (const Unit& unit : kUnits) {
    // Units run from large to small, so the first match is the largest, and the division drops the
    // remainder: 10 days give "1周前". The comparison is strict, so exactly one hour is still
    // written as "60分钟前".
    if (span > unit.above) return std::to_string(span / unit.length) + unit.suffix;
  }
  // Reached for a minute or less, and for moments in the future, whose span is negative.
  return "";
}

std::string TimeManager::GetTimeFormat(std::int64_t since) const {
  return core::FormatTime(core::ToLocal(core::Time(Span(since))), "%m/%d/%Y %H:%M:%S");
}

std::int64_t TimeManager::GetTimeTick(std::int64_t addMilliseconds) const {
  // Split off so that Span clamps whole seconds without losing the milliseconds: 2500 adds 2 s and
  // 500 ms.
  const std::chrono::milliseconds rest(addMilliseconds % 1000);
  return core::TicksOf(core::LocalNow() + Span(addMilliseconds / 1000) + rest);
}

std::int64_t TimeManager::GetResidueTime(std::int64_t ticks) const {
  const std::int64_t now = core::TicksOf(core::LocalNow());
  // The present moment itself gives 0, which keeps it apart from the -1 for a past one.
  return ticks < now ? -1 : ticks - now;
}

std::string TimeManager::GetResidueTimeFormat(std::int64_t ticks) const {
  // A passed moment counts as 0 and shows as "00 : 00"; the division turns units of 100 ns into
  // seconds.
  const std::int64_t left = std::max<std::int64_t>(GetResidueTime(ticks), 0) / 10'000'000;
  char text[32];
  // Hours are not shown: 3725 seconds give "02 : 05".
  std::snprintf(text, sizeof text, "%02d : %02d", static_cast<int>(left / 60 % 60), static_cast<int>(left % 60));
  return text;
}

std::uint32_t TimeManager::GetSecondsByDateFormat(const std::string& text) const {
  // A zero stands for any digit, and other characters must match exactly. Comparing both whole
  // ranges also rejects texts that are too short or too long.
  static constexpr std::string_view kForm = "0000-00-00 00:00:00";
  const bool formed = std::equal(text.begin(), text.end(), kForm.begin(), kForm.end(),
                                 [](char c, char form) { return form == '0' ? c >= '0' && c <= '9' : c == form; });
  int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
  if (formed) std::sscanf(text.c_str(), "%d-%d-%d %d:%d:%d", &year, &month, &day, &hour, &minute, &second);
  // The calendar check catches days that the pattern lets through, such as 2023-02-30.
  if (!formed || !(std::chrono::year(year) / month / day).ok() || hour > 23 || minute > 59 || second > 59) {
    throw std::invalid_argument("no date and time: " + text);
  }
  return GetSecondsByDateTime(core::FromParts(year, month, day, hour, minute, second));
}

std::uint32_t TimeManager::GetSecondsByDateTime(core::LocalTime dateTime) const {
  return static_cast<std::uint32_t>(core::UnixMilliseconds(core::ToUtc(dateTime)) / 1000);
}

core::LocalTime TimeManager::FirstDayOfCurrentMonth() const {
  const core::LocalTime now = core::LocalNow();
  // Only the date moves and the time of day stays: on the 17th this goes back 16 days.
  return now - days(core::PartsOf(now).day - 1);
}

core::LocalTime TimeManager::LastDayOfCurrentMonth() const {
  const core::LocalTime first = FirstDayOfCurrentMonth();
  const core::DateParts parts = core::PartsOf(first);
  // The calendar type knows the length of the month, leap years included: February 2024 ends on
  // the 29th, so 28 days are added to the first.
  const std::chrono::year_month_day_last last(std::chrono::year(parts.year) / parts.month / std::chrono::last);
  return first + days(static_cast<int>(unsigned(last.day())) - 1);
}

core::LocalTime TimeManager::FirstDayOfCurrentWeek() const {
  const core::LocalTime now = core::LocalNow();
  // Wednesday is 3, so it goes back 2 days; Sunday is 0 and goes forward 1. The time of day stays.
  return now + days(1 - core::PartsOf(now).dayOfWeek);
}

std::string TimeManager::GetCurYMDhms(std::uint32_t h, std::uint32_t m, std::uint32_t s) const {
  // The clock time is written as given, without a range check. GetEndTimePoint passes this text to
  // GetSecondsByDateFormat, which throws for an hour such as 24.
  return DateAndTime(core::PartsOf(ServerNow()), h, m, s);
}

std::string TimeManager::GetServerYMDhms() const {
  const core::DateParts now = core::PartsOf(ServerNow());
  return DateAndTime(now, static_cast<unsigned>(now.hour), static_cast<unsigned>(now.minute),
                     static_cast<unsigned>(now.second));
}

}  // namespace Game::Common
