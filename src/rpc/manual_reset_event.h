#pragma once

#include <condition_variable>
#include <mutex>

namespace com::zemo::common {

/// Once set it stays so and lets everybody through, until it is reset.
class ManualResetEvent {
 public:
  void Set() {
    const std::scoped_lock lock(mutex_);
    set_ = true;
    changed_.notify_all();  // under the lock: the waiter may destroy the event as soon as it is through
  }
  void Reset() {
    const std::scoped_lock lock(mutex_);
    set_ = false;
  }
  void Wait() {
    std::unique_lock lock(mutex_);
    changed_.wait(lock, [this] { return set_; });
  }

 private:
  std::mutex mutex_;
  std::condition_variable changed_;
  bool set_ = false;
};

}  // namespace com::zemo::common
