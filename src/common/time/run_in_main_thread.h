#pragma once

#include <deque>
#include <functional>
#include <mutex>
#include <string_view>
#include <thread>

#include "common/log/mono_singleton.h"

namespace Game::Common {

/// Posts work of other threads to the main thread, where all game state lives; for scripts and what must be spread over
/// frames: the actions run in order, one a frame. Host code takes engine::MainQueue. GameStart creates it.
class RunInMainThread : public MonoSingleton<RunInMainThread> {
 public:
  using Action = std::function<void()>;

  /// Runs an action on the main thread; at once when that calls while RunImmediatelyIfMainThread is set. The name shows
  /// in the log. Throws std::invalid_argument for a missing action. Any thread.
  static void Run(Action action, std::string_view name = "action");
  /// Whether this is the main thread; throws std::logic_error before the component was created.
  static bool CheckThread();

  static inline std::atomic<bool> RunImmediatelyIfMainThread = true;

  void OnCreate() override;
  void OnUpdate() override;

 private:
  static inline std::mutex mutex_;  // guards both below
  static inline std::optional<std::thread::id> mainThreadId_;
  static inline std::deque<Action> actions_;
};

}  // namespace Game::Common
