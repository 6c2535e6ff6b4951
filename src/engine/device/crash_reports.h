#pragma once

#include <deque>
#include <string>
#include <utility>

namespace engine {

/// Failures that the program survived, as they go to the crash-reporting service. Main thread only.
class CrashReports {
 public:
  static void Send(std::string text) {
    sent_.push_back(std::move(text));
    if (sent_.size() > kKept) sent_.pop_front();
  }
  /// The latest ones, oldest first.
  static const std::deque<std::string>& sent() { return sent_; }
  static void Clear() { sent_.clear(); }

 private:
  static constexpr std::size_t kKept = 100;
  static inline std::deque<std::string> sent_;
};

}  // namespace engine
