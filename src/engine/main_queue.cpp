#include "engine/main_queue.h"

#include <utility>

#include "engine/log.h"

namespace engine {

void MainQueue::Post(std::function<void()> action) {
  const std::scoped_lock lock(mutex_);
  actions_.push_back(std::move(action));
  waits_ = true;
}

void MainQueue::Run() {
  if (!waits_) return;
  std::vector<std::function<void()>> actions;
  {
    const std::scoped_lock lock(mutex_);
    actions.swap(actions_);
    waits_ = false;
  }
  for (const auto& action : actions) Guard("running an action on the main thread", action);
}

}  // namespace engine
