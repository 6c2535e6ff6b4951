#pragma once

#include <cstdint>
#include <string>

#include "common/pools/class_obj_pool.h"
#include "core/value.h"
#include "engine/delegate.h"

namespace Game::Common {

class TimerTask;

/// Takes the user data that was given with the callback.
using VoidDelegateWithObj = engine::Delegate<const core::Value&>;

/// What the caller of a timer holds: it follows a repeating task through all its turns and reads as missing once the
/// task has ended.
class TimerTaskInfo : public engine::Object {
 public:
  explicit TimerTaskInfo(TimerTask& task) : task(task) {}

  std::uint32_t timerTaskId = 0;  // renewed at every turn; 0 when the task is no longer scheduled
  int wheelIndex = -1;
  int wheelSlotIndex = -1;

  void OnClear() {
    timerTaskId = 0;
    wheelIndex = wheelSlotIndex = -1;
  }
  bool IsClear() const { return timerTaskId == 0; }
  std::string ToString() const { return ToString(this); }
  /// Describes a task, also by a handle whose task has ended, which is null.
  static std::string ToString(const TimerTaskInfo* info);

 private:
  friend class HierarchicalTimerWheel;
  friend class TimerTask;

  TimerTask& task;
};

/// One timer: its times, callbacks and place in the wheel.
class TimerTask final : public PooledClassObject {
 public:
  int intervalInMS = 0;
  std::int64_t totalInMS = 0;  // 0: until it is removed
  VoidDelegateWithObj onStartEvent, onIntervalEvent, onEndEvent;
  core::Value userData;
  std::int64_t remainingWheelInMS = 0;  // still to wait beyond the slot that it sits in
  std::int64_t leftInMS = 0;            // of the total

  std::int64_t lateInMS = 0;  // how long ago it was due, while it is expiring

  TimerTaskInfo info{*this};
  TimerTask* previous = nullptr;  // neighbours in its slot
  TimerTask* next = nullptr;

  void Init(float intervalInSec, double totalInSec, VoidDelegateWithObj start, VoidDelegateWithObj interval,
            VoidDelegateWithObj end, core::Value data);
  bool IsValid() const { return intervalInMS > 0 && (totalInMS == 0 || (totalInMS > 0 && leftInMS > 0)); }
  /// Calls what is due and sets the next wait.
  void OnTrigger();
  void OnRelease() override;
  std::string ToString() const;
};

/// The tasks of one slot, in the order in which they were placed.
class TimerTaskList {
 public:
  bool empty() const { return !first_; }
  void Append(TimerTask& task);
  void Remove(TimerTask& task);
  TimerTask* TakeFirst();
  /// Moves all of `other` behind the present ones.
  void Take(TimerTaskList&& other);
  template <class Visit>
  void ForEach(Visit&& visit) {
    for (TimerTask* task = first_; task; task = task->next) visit(*task);
  }

 private:
  TimerTask* first_ = nullptr;
  TimerTask* last_ = nullptr;
};

}  // namespace Game::Common
