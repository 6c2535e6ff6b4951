#include "engine/background.h"

#include <atomic>
#include <list>
#include <mutex>
#include <thread>

#include "engine/log.h"

namespace engine {
namespace {

struct Worker {
  std::atomic<bool> done = false;
  std::jthread thread;
};

struct Workers {
  std::mutex mutex;  // guards the list
  std::list<Worker> list;
};

}  // namespace

void RunInBackground(std::function<void(std::stop_token)> work) {
  static Workers workers;  // ends before everything that was there when the first work began
  const std::lock_guard lock(workers.mutex);
  workers.list.remove_if([](const Worker& worker) { return worker.done.load(); });
  Worker& worker = workers.list.emplace_back();
  worker.thread = std::jthread([&worker, work = std::move(work)](std::stop_token stop) mutable {
    Guard("working in the background", [&] { work(stop); });
    work = nullptr;
    worker.done = true;
  });
}

}  // namespace engine
