/*
 * Queues actions from any thread under a mutex and runs the oldest one in each OnUpdate, unless
 * the caller is on the main thread and may run its action at once. OnCreate has to run on the main
 * thread, since the thread it runs on is recorded as such.
 */
#include "common/time/run_in_main_thread.h"

#include <stdexcept>
#include <string>

#include "common/log/game_debug_log.h"

namespace Game::Common {

void RunInMainThread::OnCreate() {
  MonoSingleton::OnCreate();
  const std::scoped_lock lock(mutex_);
  mainThreadId_ = std::this_thread::get_id();
}

void RunInMainThread::Run(Action action, std::string_view name) {
  if (!action) throw std::invalid_argument("action");
  const auto log = [&](const char* how) {
    if (!GameDebugLog::IsOn(LogTypeFlag::Log)) return;
    GameDebugLog::Log("[RunInMainThread Run] " + std::string(how) + ": " + std::string(name) + ".");
  };
  // The flag is tested first, so with it cleared Run can queue actions even before OnCreate.
  if (RunImmediatelyIfMainThread && CheckThread()) {
    log("immediately");
    return action();
  }
  log("enqueue");
  const std::scoped_lock lock(mutex_);
  actions_.push_back(std::move(action));
}

bool RunInMainThread::CheckThread() {
  const std::scoped_lock lock(mutex_);
  if (!mainThreadId_) throw std::logic_error("Main thread ID not initialized.");
  return *mainThreadId_ == std::this_thread::get_id();
}

void RunInMainThread::OnUpdate() {
  Action action;
  {
    // The lock ends with this block, before the action runs, because an action may call Run, which
    // locks the same mutex.
    const std::scoped_lock lock(mutex_);
    if (actions_.empty()) return;
    action = std::move(actions_.front());
    actions_.pop_front();
  }
  action();
}

}  // namespace Game::Common
