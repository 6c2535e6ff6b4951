#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "core/date_time.h"

namespace GameNotification {

/// Reminds the player of the game while it is closed, through the device's notification service.
class LocalNotification {
 public:
  /// Under which the device lists the game's reminders.
  struct Channel {
    const char *id, *name, *description;
    int importance;  // from 0, none, to 4; 3 is usual
  };
  static constexpr Channel kChannel{"default_channel", "Default Channel", "Generic notifications", 3};

  struct Notification {
    std::string title, text;
    core::LocalTime fireTime;
    std::chrono::days repeat{0};  // 0: once
    std::string smallIcon = "icon_0", largeIcon = "icon_1", channel = kChannel.id;
  };

  /// Both return the id given; the service numbers notifications itself.
  static int SendNotification(int id, std::int64_t delay, const std::string& title, const std::string& text);
  /// Reminds every day at that time; from tomorrow on when it has come today.
  static int SendRepeatingNotification(int hour, int minute, int id, const std::string& title, const std::string& text);
  static void ClearNotifications();

  /// Returns what is scheduled; a device's service takes it from here.
  static const std::vector<Notification>& scheduled() { return scheduled_; }

 private:
  static inline std::vector<Notification> scheduled_;
};

}  // namespace GameNotification
