#pragma once

#include <mutex>
#include <shared_mutex>

namespace engine {

/// Held by many readers or one writer, as std::shared_mutex, which lets a writer wait as long as readers come one after
/// the other. Here everybody is served in the order in which they came.
class SharedMutex {
 public:
  void lock() {
    const std::scoped_lock next(next_);
    mutex_.lock();
  }
  void unlock() { mutex_.unlock(); }
  void lock_shared() {
    const std::scoped_lock next(next_);
    mutex_.lock_shared();
  }
  void unlock_shared() { mutex_.unlock_shared(); }

 private:
  std::mutex next_;  // held by whoever is the next to get the other one
  std::shared_mutex mutex_;
};

}  // namespace engine
