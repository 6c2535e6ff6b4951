/*
 * Runs an action at once or queues it until no script is asking.
 */
#include "script/host/script_calls.h"

#include "engine/log.h"

namespace script {

void ScriptCalls::WhenIdle(std::function<void()> action) {
  if (depth_ == 0 && waiting_.empty()) return action();
  waiting_.push_back(std::move(action));
  RunWaiting();
}

void ScriptCalls::RunWaiting() {
  if (depth_ > 0) return;
  // Emptied first, as an action may itself add to the queue.
  for (const std::function<void()>& action : std::exchange(waiting_, {})) {
    engine::Guard("what waited for the scripts", [&] { action(); });
  }
}

}  // namespace script
