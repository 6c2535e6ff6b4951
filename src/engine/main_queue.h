#pragma once

#include <atomic>
#include <functional>
#include <mutex>
#include <vector>

namespace engine {

/// The engine's own way back to the main thread, for results of its sockets, files and plug-ins: all that was posted
/// runs at the start of the next frame, in order. Any thread may post.
class MainQueue {
 public:
  static void Post(std::function<void()> action);
  /// Called by the frame loop.
  static void Run();

 private:
  static inline std::mutex mutex_;  // guards actions_
  static inline std::vector<std::function<void()>> actions_;
  static inline std::atomic<bool> waits_ = false;  // any action does: most frames need no lock
};

}  // namespace engine
