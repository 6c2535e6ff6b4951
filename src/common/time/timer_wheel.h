#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "common/time/timer_task.h"

namespace Game::Common {

/// One ring of slots. A task lies as many slots ahead of the current one as it has whole ticks to wait.
class TimerWheel {
 public:
  TimerWheel(std::int64_t tick, int slots)
      : tickInMS(tick), slotSize(slots), slotArr(static_cast<std::size_t>(slots)) {}

  /// Returns the slot, or -1 when the wait is too long for this wheel.
  int AddTimerTask(TimerTask& task);
  /// Goes one step on; true when the wheel has come round.
  bool Step();

  const std::int64_t tickInMS;
  const int slotSize;
  int currentSlotIndex = 0;
  std::vector<TimerTaskList> slotArr;
  TimerTaskList willTriggerTaskList;  // taken from the slots in the present turn

  /// Takes the tasks of the current slot, which were due `late` milliseconds ago.
  void Collect(std::int64_t late);
};

/// Timers on five wheels from 50 ms to one day: placing, removing and expiring cost the same however many wait.
/// Callbacks may add and remove timers, their own and all included.
class HierarchicalTimerWheel {
 public:
  HierarchicalTimerWheel() = default;
  HierarchicalTimerWheel(const HierarchicalTimerWheel&) = delete;
  ~HierarchicalTimerWheel() { Clear(); }

  /// Null when the task is refused; it is back in its pool then.
  engine::Ptr<TimerTaskInfo> AddTimerTask(TimerTask& task);
  /// False when it is not scheduled, or is expiring right now: it is not placed again then.
  bool RemoveTimerTask(const engine::Ptr<TimerTaskInfo>& taskInfo);
  void Clear();
  /// Drops time without any task, and more than 150 ms at once: at low frame rates timers run late, never in bursts.
  void OnUpdate(float deltaTime);

 private:
  static constexpr int kMostSteps = 3;  // of the finest wheel in one frame

  enum class Placing { First, Again, Rest };

  bool Insert(TimerTask& task, Placing placing);
  void DoTimerTurn(int steps);
  void OnTimerWheelOut(std::size_t index);
  void OnTimerWheelTrigger(TimerTaskList& tasks);
  std::size_t WheelKeptBy(std::int64_t interval) const;

  std::array<TimerWheel, 5> wheelArr{{{50, 20}, {1'000, 60}, {60'000, 60}, {3'600'000, 24}, {86'400'000, 30}}};
  std::size_t scheduled = 0;      // tasks in slots and those that are expiring
  TimerTask* expiring = nullptr;  // whose callbacks are being called
  float lapseTime = 0;            // milliseconds not yet turned into steps
};

}  // namespace Game::Common
