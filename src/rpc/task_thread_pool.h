#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "rpc/error_recorder.h"

namespace com::zemo::common {

class ITask {
 public:
  virtual ~ITask() = default;
  virtual void Run() = 0;
};

/// A task made of a function.
template <class Action>
class ActionTask : public ITask {
 public:
  explicit ActionTask(Action action) : action_(std::move(action)) {}
  void Run() override { action_(); }

 private:
  Action action_;
};

/// Runs tasks on threads of its own, in the order in which they came. A few normal workers stay; temporary ones come
/// when tasks queue up and go when there is nothing to do. Any thread.
class TaskThreadPool {
 public:
  /// Starts `initThreadCount` normal workers; their number grows to `perfectThreadCount`, that of all workers to
  /// `maxThreadCount`. The queue holds any number of tasks when its limit is below 1. Close does not wait for
  /// background threads. Throws std::invalid_argument and std::out_of_range for counts that do not fit together.
  TaskThreadPool(int initThreadCount, int perfectThreadCount, int maxThreadCount, int maxQueueLengthLimitation,
                 int tempLatencySeconds, bool usingBackgroundThread);
  TaskThreadPool(const TaskThreadPool&) = delete;
  /// Closes it, unless that was done, and runs what is queued.
  ~TaskThreadPool();

  /// Sets the recorder of pools that are made afterwards.
  static void SetDefaultErrorRecorder(std::shared_ptr<ErrorRecorder> recorder);
  /// Hears what tasks throw, and that a worker could not be started.
  void SetErrorRecorder(std::shared_ptr<ErrorRecorder> recorder);

  /// False, and the task stays with the caller, when the pool is closed or its queue is full.
  bool Wakeup(std::unique_ptr<ITask>&& task);
  template <std::invocable Action>
  bool Wakeup(Action action) {
    if constexpr (std::is_same_v<Action, std::function<void()>>) {
      if (!action) return false;
    }
    return Wakeup(std::make_unique<ActionTask<Action>>(std::move(action)));
  }

  /// Takes no more tasks, runs or drops those that are queued, and ends the workers. Never call it from a task.
  void Close(bool dropAllTasks);

 private:
  struct Core;

  const int perfectCount_;
  const int maxCount_;
  const int maxQueueLength_;
  const std::shared_ptr<Core> core_;  // the workers hold it, too
};

}  // namespace com::zemo::common
