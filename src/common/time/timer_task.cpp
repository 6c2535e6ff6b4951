/*
 * Carries one timer through its life and links the tasks that share a wheel slot. Init turns
 * seconds into milliseconds, the wheel waits for remainingWheelInMS, OnTrigger runs the callbacks
 * and sets the next wait, and OnRelease blanks the task for its pool. The list runs through the
 * tasks' own pointers, so a task can be in only one list at a time.
 */
#include "common/time/timer_task.h"

#include <cmath>
#include <limits>
#include <utility>

namespace Game::Common {
namespace {

/// Truncated toward zero; what a Whole cannot hold becomes its limit, what is no number 0.
template <class Whole, class Number>
Whole Milliseconds(Number seconds) {
  using Limits = std::numeric_limits<Whole>;
  const Number value = seconds * 1000;
  if (std::isnan(value)) return 0;
  // Compared before the cast, since converting a float that is out of range is undefined. The
  // largest int becomes 2147483648 as a float, hence "or equal".
  if (value >= static_cast<Number>(Limits::max())) return Limits::max();
  return value > static_cast<Number>(Limits::min()) ? static_cast<Whole>(value) : Limits::min();
}

void Call(const VoidDelegateWithObj& callback, const core::Value& data) {
  engine::Guard("calling a timer's callback", [&] { callback(data); });
}

}  // namespace

std::string TimerTaskInfo::ToString(const TimerTaskInfo* info) {
  return "TimerTaskInfo timerTaskId = " + std::to_string(info ? info->timerTaskId : 0) +
         ",wheelIndex = " + std::to_string(info ? info->wheelIndex : -1) +
         ",wheelSlotIndex = " + std::to_string(info ? info->wheelSlotIndex : -1);
}

void TimerTask::Init(float intervalInSec, double totalInSec, VoidDelegateWithObj start, VoidDelegateWithObj interval,
                     VoidDelegateWithObj end, core::Value data) {
  intervalInMS = Milliseconds<int>(intervalInSec);
  totalInMS = totalInSec <= 0 ? 0 : Milliseconds<std::int64_t>(totalInSec);
  // Whoever wants one turn asks for the same seconds twice. Rounded as a float the interval may be a little shorter,
  // and the rest would be a second turn.
  const bool isOnce = totalInMS > 0 && static_cast<float>(totalInSec) == intervalInSec;
  // An interval cut off at the int limit keeps the longer total, and what is left follows in
  // another turn.
  if (isOnce && intervalInMS < std::numeric_limits<int>::max()) totalInMS = intervalInMS;
  remainingWheelInMS = intervalInMS;
  leftInMS = totalInMS;
  onStartEvent = std::move(start);
  onIntervalEvent = std::move(interval);
  onEndEvent = std::move(end);
  userData = std::move(data);
}

void TimerTask::OnTrigger() {
  // This may cancel the timer itself; the wheel looks at the handle afterwards and releases the
  // task only then.
  Call(onIntervalEvent, userData);
  if (totalInMS == 0) {
    remainingWheelInMS = intervalInMS;
    return;
  }
  leftInMS -= intervalInMS;
  // A total of 2500 with an interval of 1000 waits 1000, 1000 and 500. With nothing left IsValid
  // turns false, so the wheel releases the task instead of placing it again.
  if (leftInMS < 1) {
    Call(onEndEvent, userData);
  } else {
    remainingWheelInMS = std::min<std::int64_t>(leftInMS, intervalInMS);
  }
}

void TimerTask::OnRelease() {
  info.OnClear();  // first: what the callbacks hold may still ask for this timer as it goes
  info.Retire();
  intervalInMS = 0;
  totalInMS = remainingWheelInMS = leftInMS = lateInMS = 0;
  onStartEvent = onIntervalEvent = onEndEvent = nullptr;
  userData = nullptr;
}

std::string TimerTask::ToString() const {
  return "totalTime = " + std::to_string(totalInMS) + ",interalTime = " + std::to_string(intervalInMS) +
         ",leftInMS = " + std::to_string(leftInMS);
}

void TimerTaskList::Append(TimerTask& task) {
  task.previous = last_;
  task.next = nullptr;
  (last_ ? last_->next : first_) = &task;
  last_ = &task;
}

// Where a neighbour is missing the task is at an end, and first_ or last_ moves instead. The task
// must be in this very list.
void TimerTaskList::Remove(TimerTask& task) {
  (task.previous ? task.previous->next : first_) = task.next;
  (task.next ? task.next->previous : last_) = task.previous;
  task.previous = task.next = nullptr;
}

TimerTask* TimerTaskList::TakeFirst() {
  TimerTask* const task = first_;
  if (task) Remove(*task);
  return task;
}

// Relinks the ends only, at the same cost for any length, and leaves the other list empty for
// reuse.
void TimerTaskList::Take(TimerTaskList&& other) {
  if (!other.first_) return;
  other.first_->previous = last_;
  (last_ ? last_->next : first_) = other.first_;
  last_ = std::exchange(other.last_, nullptr);
  other.first_ = nullptr;
}

}  // namespace Game::Common
