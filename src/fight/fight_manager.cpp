/*
 * Runs the queued orders to characters, taking each off the queue before it executes, so that an
 * order may push others or clear the queue.
 */
#include "fight/fight_manager.h"

#include "engine/log.h"
#include "fight/fight_task.h"

namespace Game::Logic::Fight {

void FightManager::PushTask(FightTask* task) {
  taskQueue_.emplace_back(task);
}
void FightManager::UpdateFrame(float) {
  while (!taskQueue_.empty()) {
    const engine::Ptr<FightTask> task = std::move(taskQueue_.front());
    taskQueue_.pop_front();
    if (task) engine::Guard("carrying out an order", [&] { task->Execute(); });
  }
}

}  // namespace Game::Logic::Fight
