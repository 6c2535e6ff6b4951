/*
 * Records requests under a lock and runs each answer on a background thread after the set delay.
 */
#include "platform/publisher.h"

#include <chrono>
#include <condition_variable>

#include "engine/background.h"

namespace larkspire {

std::vector<Publisher::Request> Publisher::requests() {
  const std::scoped_lock lock(mutex_);
  return requests_;
}

void Publisher::Note(std::string name, std::string content) {
  const std::scoped_lock lock(mutex_);
  // Makes room before adding, so no more than kKept requests are held and the oldest goes first.
  if (requests_.size() == kKept) requests_.erase(requests_.begin());
  requests_.push_back({std::move(name), std::move(content)});
}

void Publisher::Answer(std::function<void()> answer) {
  // Read now, so a later change leaves answers under way alone.
  const std::chrono::milliseconds wait(delay);
  engine::RunInBackground([=, answer = std::move(answer)](const std::stop_token& stop) {
    std::mutex mutex;
    std::condition_variable_any ended;
    std::unique_lock lock(mutex);
    // The predicate is never true, so only the elapsed time or a stop request ends the wait.
    ended.wait_for(lock, stop, wait, [] { return false; });
    if (!stop.stop_requested()) answer();
  });
}

void Publisher::Reset() {
  const std::scoped_lock lock(mutex_);
  requests_.clear();
  refuses = false;
  delay = 0;
  language = {};
}

}  // namespace larkspire
