/*
 * Keeps the reminders in a static list, from which a device's service reads them; single and daily
 * ones differ only in `repeat`.
 */
#include "platform/local_notification.h"

namespace GameNotification {

int LocalNotification::SendNotification(int id, std::int64_t delay, const std::string& title, const std::string& text) {
  constexpr std::int64_t kLongest = 10 * 366 * 24 * 3600;  // seconds; scripts may ask for any number
  // Adding an unlimited number of seconds to the present could overflow the time.
  const std::chrono::seconds span(std::clamp(delay, -kLongest, kLongest));
  scheduled_.push_back({title, text, core::LocalNow() + span});
  return id;
}

int LocalNotification::SendRepeatingNotification(int hour, int minute, int id, const std::string& title,
                                                 const std::string& text) {
  const core::LocalTime now = core::LocalNow();
  const auto today = std::chrono::floor<std::chrono::days>(now);
  const auto sinceMidnight = std::chrono::floor<std::chrono::minutes>(now - today);
  // Wraps around the day: 25:30 becomes 01:30.
  const auto clock = (std::chrono::hours(hour) + std::chrono::minutes(minute)) % std::chrono::days(1);
  core::LocalTime first = today + clock;
  // Compares whole minutes: at 08:00:40 a reminder for 08:00 counts as past and first fires
  // tomorrow.
  if (sinceMidnight >= clock) first += std::chrono::days(1);
  scheduled_.push_back({title, text, first, std::chrono::days(1)});
  return id;
}

void LocalNotification::ClearNotifications() {
  scheduled_.clear();
}

}  // namespace GameNotification
