/*
 * Runs queued tasks on worker threads whose number follows the load. Wakeup queues a task and
 * decides under the lock whether a worker is to be added; Append starts it after the lock is
 * released. Workers loop in Work, taking tasks from the front, and wait in AwaitWork when there
 * are none. Close sets stopped, waits for workers still being started and then joins or detaches
 * them. The shared state sits in Core, which each worker holds as well, so detached workers can
 * outlive the pool.
 */
#include "rpc/task_thread_pool.h"

#include <condition_variable>
#include <thread>

#include "rpc/thread_name.h"

namespace com::zemo::common {
namespace {

std::mutex defaultRecorderLock;  // guards the next line
std::shared_ptr<ErrorRecorder> defaultErrorRecorder;

}  // namespace

struct TaskThreadPool::Core : std::enable_shared_from_this<Core> {
  enum class Kind { Normal, Temporary };

  Core(std::chrono::seconds tempLatency, bool background, std::shared_ptr<ErrorRecorder> recorder)
      : tempThreadLatency(tempLatency), backgroundThread(background), errorRecorder(std::move(recorder)) {}

  const std::chrono::seconds tempThreadLatency;
  const bool backgroundThread;

  std::mutex lock;  // guards all below
  std::condition_variable work, started;
  std::shared_ptr<ErrorRecorder> errorRecorder;
  std::deque<std::unique_ptr<ITask>> taskQueue;
  // A worker counts from the moment it is decided on, before its thread exists, so that callers at
  // the same time do not exceed the limits together.
  int normalThreadCount = 0, tempThreadCount = 0, busyThreadCount = 0;
  int idleThreadCount = 0;      // waiting for work
  bool waking = false;          // one of them was notified and is not up yet
  int startingThreadCount = 0;  // counted as workers, not yet in `threads`
  bool stopped = false;
  std::vector<std::thread> threads;
  std::vector<std::thread::id> leftThreads;  // temporary workers that have gone, to be joined

  int& CountOf(Kind kind) { return kind == Kind::Normal ? normalThreadCount : tempThreadCount; }

  /// Starts a worker that has been counted.
  void Append(Kind kind) {
    std::thread thread;
    const bool success =
        Guard(Recorder(), "", [&] { thread = std::thread([core = shared_from_this(), kind] { core->Work(kind); }); });
    std::vector<std::thread> left;
    {
      const std::scoped_lock guard(lock);
      if (success) {
        threads.push_back(std::move(thread));
      } else {
        // The worker never came to be; the task that called for it stays queued.
        --CountOf(kind);
      }
      // Only after the thread is in `threads`: at 0, Close takes the list and would miss a later
      // one.
      --startingThreadCount;
      left = TakeLeftThreads();
    }
    started.notify_all();
    // They have released the lock for good before their ids could be read, so these joins are
    // short.
    for (std::thread& gone : left) gone.join();
  }

  /// Under the lock. Tasks are often short: workers wake one after the other, each the next one while tasks are left,
  /// so that a burst does not wake more of them than it keeps busy.
  void WakeOne() {
    if (waking || idleThreadCount == 0 || taskQueue.empty()) return;
    waking = true;
    work.notify_one();
  }

  std::shared_ptr<ErrorRecorder> Recorder() {
    const std::scoped_lock guard(lock);
    return errorRecorder;
  }

 private:
  std::vector<std::thread> TakeLeftThreads() {
    std::vector<std::thread> left;
    std::erase_if(leftThreads, [&](std::thread::id id) {
      const auto thread = std::find_if(threads.begin(), threads.end(), [&](auto& t) { return t.get_id() == id; });
      if (thread == threads.end()) return false;  // still being started
      left.push_back(std::move(*thread));
      threads.erase(thread);
      return true;
    });
    return left;
  }

  void Work(Kind kind) {
    NameThread(kind == Kind::Normal ? "ZEMO.ThreadPool.NormalWorker" : "ZEMO.ThreadPool.TempWorker");
    std::unique_lock guard(lock);
    while (true) {
      if (taskQueue.empty()) {
        // Looked at only with an empty queue, so tasks left by Close(false) still run.
        if (stopped) break;
        if (AwaitWork(guard, kind)) continue;
        leftThreads.push_back(std::this_thread::get_id());
        break;
      }
      std::unique_ptr<ITask> task = std::move(taskQueue.front());
      taskQueue.pop_front();
      ++busyThreadCount;
      // Passes the wake-up on: with three tasks and two idle workers, the first takes one and
      // wakes the second for the next.
      WakeOne();
      guard.unlock();
      // The task runs and is destroyed without the lock, so it may call Wakeup itself.
      Run(std::move(task));
      guard.lock();
      --busyThreadCount;
    }
    --CountOf(kind);
  }

  /// False when a temporary worker has waited long enough.
  bool AwaitWork(std::unique_lock<std::mutex>& guard, Kind kind) {
    ++idleThreadCount;
    bool inTime = true;
    if (kind == Kind::Normal) {
      work.wait(guard);
    } else {
      inTime = work.wait_for(guard, tempThreadLatency) == std::cv_status::no_timeout;
    }
    --idleThreadCount;
    // Cleared by whichever worker gets up, for a notice, a timeout or no reason; left set, it
    // would keep WakeOne from ever notifying again.
    waking = false;
    // A temporary worker whose time ran out just as a task came must stay, since the notice may
    // have been meant for it.
    return inTime || stopped || !taskQueue.empty();
  }

  void Run(std::unique_ptr<ITask> task) {
    try {
      task->Run();
    } catch (...) {
      Guard(Recorder(), "", [] { throw; });
    }
  }
};

TaskThreadPool::TaskThreadPool(int initThreadCount, int perfectThreadCount, int maxThreadCount,
                               int maxQueueLengthLimitation, int tempLatencySeconds, bool usingBackgroundThread)
    : perfectCount_(perfectThreadCount),
      maxCount_(maxThreadCount),
      maxQueueLength_(maxQueueLengthLimitation),
      core_([&] {
        if (initThreadCount < 0) throw std::invalid_argument("Param initThreadCount is less than Zero.");
        if (maxThreadCount < 1) throw std::invalid_argument("Param maxThreadCount is less than or equal to Zero.");
        if (perfectThreadCount < initThreadCount) {
          throw std::out_of_range("Param perfectThreadCount is less than initThreadCount");
        }
        if (maxThreadCount < perfectThreadCount) {
          throw std::out_of_range("Param maxThreadCount is less than perfectThreadCount");
        }
        const std::scoped_lock guard(defaultRecorderLock);
        return std::make_shared<Core>(std::chrono::seconds(tempLatencySeconds), usingBackgroundThread,
                                      defaultErrorRecorder);
      }()) {
  // All are counted before the first starts, as each Append takes one off startingThreadCount.
  core_->normalThreadCount = core_->startingThreadCount = initThreadCount;
  for (int i = 0; i < initThreadCount; ++i) core_->Append(Core::Kind::Normal);
}

TaskThreadPool::~TaskThreadPool() {
  Close(false);
}

void TaskThreadPool::SetDefaultErrorRecorder(std::shared_ptr<ErrorRecorder> recorder) {
  const std::scoped_lock guard(defaultRecorderLock);
  defaultErrorRecorder = std::move(recorder);
}
void TaskThreadPool::SetErrorRecorder(std::shared_ptr<ErrorRecorder> recorder) {
  const std::scoped_lock guard(core_->lock);
  core_->errorRecorder = std::move(recorder);
}

bool TaskThreadPool::Wakeup(std::unique_ptr<ITask>&& task) {
  if (!task) return false;
  std::optional<Core::Kind> added;
  {
    Core& core = *core_;
    const std::scoped_lock guard(core.lock);
    const int queued = static_cast<int>(core.taskQueue.size());
    if (core.stopped || (maxQueueLength_ >= 1 && queued >= maxQueueLength_)) return false;
    core.taskQueue.push_back(std::move(task));
    const int workers = core.normalThreadCount + core.tempThreadCount;
    // Adds a worker when queued and running tasks would take up all of them: with 2 workers, 1 of
    // them busy, and an empty queue, 0 + 1 + 1 >= 2 asks for another; with 3 workers it does not.
    if (queued + 1 + core.busyThreadCount >= workers) {
      if (core.normalThreadCount < perfectCount_) {
        added = Core::Kind::Normal;
      } else if (workers < maxCount_) {
        added = Core::Kind::Temporary;
      }
    }
    if (added) ++core.CountOf(*added), ++core.startingThreadCount;
    core.WakeOne();
  }
  if (added) core_->Append(*added);
  return true;
}

void TaskThreadPool::Close(bool dropAllTasks) {
  // Declared outside the lock, so that dropped tasks are destroyed after it is released.
  std::deque<std::unique_ptr<ITask>> dropped;
  std::vector<std::thread> threads;
  {
    std::unique_lock guard(core_->lock);
    if (core_->stopped) return;
    core_->stopped = true;
    if (dropAllTasks) dropped.swap(core_->taskQueue);
    core_->work.notify_all();
    // A worker added to the list after the swap would be neither joined nor detached, and
    // destroying such a thread ends the program.
    core_->started.wait(guard, [this] { return core_->startingThreadCount == 0; });
    threads.swap(core_->threads);
  }
  for (std::thread& thread : threads) core_->backgroundThread ? thread.detach() : thread.join();
}

}  // namespace com::zemo::common
