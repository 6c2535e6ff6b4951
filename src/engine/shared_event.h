#pragma once

#include <memory>
#include <mutex>
#include <vector>

#include "engine/delegate.h"

namespace engine {

/// An event that other threads raise. Its handlers run on the thread that raises it, in order, so none may be bound to
/// an object; script functions find their way to the main thread themselves. Copies are the same event.
template <class... Args>
class SharedEvent {
 public:
  using Handler = Delegate<Args...>;

  void Add(Handler handler) {
    const std::scoped_lock lock(list_->mutex);
    list_->handlers.push_back(std::move(handler));
  }
  /// Removes the last equal handler; nothing when there is none.
  void Remove(const Handler& handler) {
    const std::scoped_lock lock(list_->mutex);
    auto& handlers = list_->handlers;
    const auto found = std::find(handlers.rbegin(), handlers.rend(), handler);
    if (found != handlers.rend()) handlers.erase(std::next(found).base());
  }
  void Clear() {
    const std::scoped_lock lock(list_->mutex);
    list_->handlers.clear();
  }

  void operator()(Args... args) const {
    const std::scoped_lock lock(list_->mutex);
    const std::vector<Handler> handlers = list_->handlers;  // one may change the list
    for (const Handler& handler : handlers) {
      Guard("calling an event handler", [&] { handler(args...); });
    }
  }

 private:
  struct List {
    std::recursive_mutex mutex;  // guards handlers
    std::vector<Handler> handlers;
  };
  std::shared_ptr<List> list_ = std::make_shared<List>();
};

}  // namespace engine
