#include "common/time/timer_wheel.h"

#include <algorithm>

#include "common/log/game_debug_log.h"

namespace Game::Common {
namespace {

std::uint32_t s_taskId = 0;

}  // namespace

int TimerWheel::AddTimerTask(TimerTask& task) {
  if (task.remainingWheelInMS >= slotSize * tickInMS) return -1;
  const auto ahead = static_cast<int>(task.remainingWheelInMS / tickInMS);
  task.remainingWheelInMS = ahead == 0 ? 0 : task.remainingWheelInMS % tickInMS;
  const int slot = (currentSlotIndex + std::max(ahead, 1)) % slotSize;
  slotArr[static_cast<std::size_t>(slot)].Append(task);
  return slot;
}

bool TimerWheel::Step() {
  currentSlotIndex = (currentSlotIndex + 1) % slotSize;
  return currentSlotIndex == 0;
}

void TimerWheel::Collect(std::int64_t late) {
  TimerTaskList& slot = slotArr[static_cast<std::size_t>(currentSlotIndex)];
  slot.ForEach([&](TimerTask& task) {
    task.info.wheelIndex = task.info.wheelSlotIndex = -1;
    task.lateInMS = late;
  });
  willTriggerTaskList.Take(std::move(slot));
}

engine::Ptr<TimerTaskInfo> HierarchicalTimerWheel::AddTimerTask(TimerTask& task) {
  if (!Insert(task, Placing::First)) {
    GameDebugLog::LogError("AddTimerTask failed." + task.ToString());
    task.Release();
    return nullptr;
  }
  const engine::Ptr<TimerTaskInfo> handle(&task.info);
  if (task.onStartEvent) {
    const core::Value data = task.userData;  // the callback may cancel all timers
    engine::Guard("calling a timer's start callback", [&] { task.onStartEvent(data); });
  }
  return handle;
}

/// The coarsest wheel whose tick divides the interval.
std::size_t HierarchicalTimerWheel::WheelKeptBy(std::int64_t interval) const {
  std::size_t index = wheelArr.size() - 1;
  while (index > 0 && interval % wheelArr[index].tickInMS != 0) --index;
  return index;
}

/// A new wait is measured from the present moment, which lies somewhere inside the current slots of the coarser wheels.
/// A task that repeats in whole ticks of a wheel keeps to that wheel's slots. The rest of a wait begins where its slot
/// began.
bool HierarchicalTimerWheel::Insert(TimerTask& task, Placing placing) {
  if (!task.IsValid()) return false;
  std::size_t from = wheelArr.size();  // the first wheel whose position counts
  if (placing == Placing::First) from = 0;
  if (placing == Placing::Again) from = WheelKeptBy(task.remainingWheelInMS);
  if (from == 0) task.remainingWheelInMS = std::max<std::int64_t>(task.remainingWheelInMS - task.lateInMS, 0);
  for (std::size_t index = 0; index < wheelArr.size(); ++index) {
    if (index > from) {
      const TimerWheel& finer = wheelArr[index - 1];
      task.remainingWheelInMS += finer.tickInMS * finer.currentSlotIndex;
    }
    const int slot = wheelArr[index].AddTimerTask(task);
    if (slot < 0) continue;
    task.info.timerTaskId = ++s_taskId;
    task.info.wheelIndex = static_cast<int>(index);
    task.info.wheelSlotIndex = slot;
    ++scheduled;
    return true;
  }
  GameDebugLog::LogError("AddTimerTask failed." + task.info.ToString());
  return false;
}

bool HierarchicalTimerWheel::RemoveTimerTask(const engine::Ptr<TimerTaskInfo>& taskInfo) {
  if (!taskInfo || taskInfo->IsClear()) return false;
  --scheduled;
  if (taskInfo->wheelIndex < 0) {  // expiring: whoever goes through the collected tasks gives it back
    taskInfo->OnClear();
    return false;
  }
  TimerTask& task = taskInfo->task;
  const auto wheel = static_cast<std::size_t>(taskInfo->wheelIndex);
  wheelArr[wheel].slotArr[static_cast<std::size_t>(taskInfo->wheelSlotIndex)].Remove(task);
  task.Release();
  return true;
}

void HierarchicalTimerWheel::Clear() {
  std::vector<engine::Ptr<TimerTaskInfo>> all;  // what a timer holds may add and remove others as it goes
  const auto note = [&](TimerTask& task) { all.emplace_back(&task.info); };
  for (TimerWheel& wheel : wheelArr) {
    for (TimerTaskList& slot : wheel.slotArr) slot.ForEach(note);
    wheel.willTriggerTaskList.ForEach(note);
  }
  if (expiring) note(*expiring);
  for (const engine::Ptr<TimerTaskInfo>& info : all) RemoveTimerTask(info);
}

void HierarchicalTimerWheel::OnUpdate(float deltaTime) {
  lapseTime += deltaTime * 1000;
  const auto steps = static_cast<std::int64_t>(lapseTime / 50);
  lapseTime -= 50 * static_cast<float>(steps);
  if (steps >= 1 && scheduled > 0) DoTimerTurn(static_cast<int>(std::min<std::int64_t>(steps, kMostSteps)));
}

void HierarchicalTimerWheel::DoTimerTurn(int steps) {
  TimerWheel& finest = wheelArr[0];
  for (int left = steps - 1; left >= 0; --left) {
    if (finest.Step()) OnTimerWheelOut(1);
    finest.Collect(left * finest.tickInMS);
  }
  OnTimerWheelTrigger(finest.willTriggerTaskList);
}

/// The finer wheel has come round: this one goes a step on, and what is due is handled before the finer one goes on.
void HierarchicalTimerWheel::OnTimerWheelOut(std::size_t index) {
  if (index == wheelArr.size()) return;
  TimerWheel& wheel = wheelArr[index];
  if (wheel.Step()) OnTimerWheelOut(index + 1);
  wheel.Collect(0);
  OnTimerWheelTrigger(wheel.willTriggerTaskList);
}

void HierarchicalTimerWheel::OnTimerWheelTrigger(TimerTaskList& tasks) {
  while (TimerTask* const task = tasks.TakeFirst()) {
    const bool expires = task->remainingWheelInMS == 0;
    if (expires && !task->info.IsClear()) {
      TimerTask* const outer = std::exchange(expiring, task);
      task->OnTrigger();
      expiring = outer;
    }
    const bool removed = task->info.IsClear();  // by a callback, its own or another's
    if (!removed) --scheduled;
    if (removed || !Insert(*task, expires ? Placing::Again : Placing::Rest)) task->Release();
  }
}

}  // namespace Game::Common
