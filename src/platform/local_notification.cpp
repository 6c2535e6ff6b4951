#include "platform/local_notification.h"

namespace GameNotification {

int LocalNotification::SendNotification(int id, std::int64_t delay, const std::string& title, const std::string& text) {
  scheduled_.push_back({title, text, core::LocalNow() + std::chrono::seconds(delay)});
  return id;
}

int LocalNotification::SendRepeatingNotification(int hour, int minute, int id, const std::string& title,
                                                 const std::string& text) {
  const core::LocalTime now = core::LocalNow();
  const auto today = std::chrono::floor<std::chrono::days>(now);
  const auto sinceMidnight = std::chrono::floor<std::chrono::minutes>(now - today);
  core::LocalTime first = today + std::chrono::hours(hour) + std::chrono::minutes(minute);
  if (sinceMidnight >= std::chrono::hours(hour) + std::chrono::minutes(minute)) first += std::chrono::days(1);
  scheduled_.push_back({title, text, first, std::chrono::days(1)});
  return id;
}

void LocalNotification::ClearNotifications() {
  scheduled_.clear();
}

}  // namespace GameNotification
