/*
 * Takes timer tasks from a pool, hands them to the timer wheel and moves the wheel on at each
 * frame, before the scripts' tick.
 */
#include "common/time/timer_manager.h"

namespace Game::Common {

TimerManager::Info TimerManager::AddTimerTask(float intervalInSec, double totalInSec, VoidDelegateWithObj startCallback,
                                              VoidDelegateWithObj intervalCallback, VoidDelegateWithObj endCallback,
                                              core::Value callbackData) {
  TimerTask* const task = ClassObjPool<TimerTask>::Get();
  // Must come before the wheel sees the task, which checks these times and gives a refused task
  // back.
  task->Init(intervalInSec, totalInSec, std::move(startCallback), std::move(intervalCallback), std::move(endCallback),
             std::move(callbackData));
  return hTimerWheel.AddTimerTask(*task);
}

void TimerManager::Clear() {
  hTimerWheel.Clear();
  luaTimer = nullptr;
  // Keeps UpdateFrame from calling the delegate that was just emptied.
  luaTimerPaused = true;
}

void TimerManager::UpdateFrame(float deltaTime) {
  hTimerWheel.OnUpdate(deltaTime);
  if (!luaTimerPaused) luaTimer();
}

}  // namespace Game::Common
