#include "core/date_time.h"

#include <ctime>

#include "engine/clock.h"

namespace core {
namespace {

using std::chrono::floor;

constexpr std::int64_t kTicksBefore1970 = 621'355'968'000'000'000;

std::tm CalendarOf(LocalTime time) {
  const DateParts parts = PartsOf(time);
  std::tm calendar{};
  calendar.tm_year = parts.year - 1900;
  calendar.tm_mon = parts.month - 1;
  calendar.tm_mday = parts.day;
  calendar.tm_hour = parts.hour;
  calendar.tm_min = parts.minute;
  calendar.tm_sec = parts.second;
  calendar.tm_wday = parts.dayOfWeek;
  calendar.tm_yday = parts.dayOfYear - 1;
  calendar.tm_isdst = -1;  // the zone's rules tell
  return calendar;
}

}  // namespace

Time UtcNow() {
  return floor<Ticks>(engine::Clock::utcNow());
}
LocalTime LocalNow() {
  return ToLocal(UtcNow());
}

LocalTime ToLocal(Time time) {
  const std::time_t seconds = floor<std::chrono::seconds>(time).time_since_epoch().count();
  std::tm parts{};
  const long offset = localtime_r(&seconds, &parts) ? parts.tm_gmtoff : 0;
  return LocalTime(time.time_since_epoch() + std::chrono::seconds(offset));
}

Time ToUtc(LocalTime time) {
  std::tm calendar = CalendarOf(time);
  const auto fraction = time - floor<std::chrono::seconds>(time);
  return Time(std::chrono::seconds(std::mktime(&calendar)) + fraction);
}

DateParts PartsOf(LocalTime time) {
  const auto days = floor<std::chrono::days>(time);
  const std::chrono::year_month_day date(days);
  const std::chrono::hh_mm_ss clock(time - days);
  const auto firstDay = std::chrono::local_days(date.year() / 1 / 1);
  return {int(date.year()),
          static_cast<int>(unsigned(date.month())),
          static_cast<int>(unsigned(date.day())),
          static_cast<int>(clock.hours().count()),
          static_cast<int>(clock.minutes().count()),
          static_cast<int>(clock.seconds().count()),
          static_cast<int>(std::chrono::weekday(days).c_encoding()),
          static_cast<int>((days - firstDay).count()) + 1};
}

LocalTime FromParts(int year, int month, int day, int hour, int minute, int second) {
  const std::chrono::local_days date(std::chrono::year(year) / month / day);
  return date + std::chrono::hours(hour) + std::chrono::minutes(minute) + std::chrono::seconds(second);
}

std::int64_t TicksOf(LocalTime time) {
  return time.time_since_epoch().count() + kTicksBefore1970;
}

std::int64_t UnixMilliseconds(Time time) {
  return std::chrono::duration_cast<std::chrono::milliseconds>(time.time_since_epoch()).count();
}

std::string FormatTime(LocalTime time, const char* format) {
  const std::tm parts = CalendarOf(time);
  char text[128];
  return std::string(text, std::strftime(text, sizeof text, format, &parts));
}

std::string FormatFraction(LocalTime time) {
  const auto fraction = (time - std::chrono::floor<std::chrono::seconds>(time)).count() / 1000;
  return std::to_string(10'000 + fraction).substr(1);
}

}  // namespace core
