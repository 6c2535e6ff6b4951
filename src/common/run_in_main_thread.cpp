/*
 * Lets other threads pass work to the main thread. Run queues an action, and each OnUpdate call
 * executes the oldest one. OnCreate must come first, on the main thread, because CheckThread
 * throws until an id is recorded.
 */
#include "common/run_in_main_thread.h"

#include <stdexcept>
#include <string>

#include "common/game_debug_log.h"

namespace Game::Common {

void RunInMainThread::OnCreate() {
  MonoSingleton::OnCreate();
  const std::scoped_lock lock(m_LockObj);
  m_MainThreadId = std::this_thread::get_id();
}

void RunInMainThread::Run(Action action, std::string_view name) {
  if (!action) throw std::invalid_argument("action");
  const auto log = [&](const char* how) {
    if (!GameDebugLog::IsOn(LogTypeFlag::Log)) return;
    GameDebugLog::Log("[RunInMainThread Run] " + std::string(how) + ": " + std::string(name) + ".");
  };
  // With the flag off, even the main thread queues its action.
  if (RunImmediatelyIfMainThread && CheckThread()) {
    log("immediately");
    return action();
  }
  log("enqueue");
  const std::scoped_lock lock(m_LockObj);
  m_ActionQueue.push_back(std::move(action));
}

bool RunInMainThread::CheckThread() {
  const std::scoped_lock lock(m_LockObj);
  if (!m_MainThreadId) throw std::logic_error("Main thread ID not initialized.");
  return *m_MainThreadId == std::this_thread::get_id();
}

void RunInMainThread::OnUpdate() {
  // The action is moved out and runs after the lock is released, so it can call Run itself.
  Action action;
  {
    const std::scoped_lock lock(m_LockObj);
    if (m_ActionQueue.empty()) return;
    action = std::move(m_ActionQueue.front());
    m_ActionQueue.pop_front();
  }
  action();
}

}  // namespace Game::Common
