#pragma once

#include <algorithm>
#include <iterator>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/log.h"
#include "engine/object.h"

namespace engine {

/// A callback that can be found again: two delegates are equal when they call the same method on the same object, the
/// same free function, or the same script function. One that names an object does nothing once the object is gone.
template <class... Args>
class Delegate {
 public:
  /// A callable with an identity of its own, such as a script function.
  class Callable {
   public:
    virtual ~Callable() = default;
    virtual void Call(Args... args) = 0;
    virtual bool Same(const Callable& other) const { return this == &other; }
    /// Whether a call can do nothing any more.
    virtual bool gone() const { return false; }
  };

  Delegate() = default;
  Delegate(std::nullptr_t) {}
  /// Any callable; equal to its copies only.
  template <class F>
  requires(std::is_invocable_v<F&, Args...> && !std::is_same_v<std::remove_cvref_t<F>, Delegate>) Delegate(F callable)
      : Delegate(std::make_shared<Held<F>>(std::move(callable))) {}
  explicit Delegate(std::shared_ptr<Callable> callable)
      : invoke_(callable ? [](const Delegate& self, Args... args) { self.callable_->Call(std::forward<Args>(args)...); }
                         : Invoke(nullptr)),
        callable_(std::move(callable)) {}

  /// Delegate<int>::To<&Panel::OnChange>(this)
  template <auto Method, class T>
  static Delegate To(T* target) {
    Delegate delegate;
    delegate.target_ = target;
    delegate.exact_ = target;
    delegate.invoke_ = [](const Delegate& self, Args... args) {
      if (self.target_) (static_cast<T*>(self.exact_)->*Method)(std::forward<Args>(args)...);
    };
    return delegate;
  }
  template <auto Function>
  static Delegate To() {
    Delegate delegate;
    delegate.invoke_ = [](const Delegate&, Args... args) { Function(std::forward<Args>(args)...); };
    return delegate;
  }
  /// Any callable that may only run while `owner` lives. It names nobody: copies of an event go without it, since the
  /// callable would still mean the original.
  template <class F>
  static Delegate While(Object* owner, F callable) {
    struct Guarded final : Callable {
      Guarded(Object* owner, F callable) : owner(owner), callable(std::move(callable)) {}
      void Call(Args... args) override {
        if (owner) callable(std::forward<Args>(args)...);
      }
      bool gone() const override { return !owner; }
      Ptr<Object> owner;
      F callable;
    };
    return Delegate(std::make_shared<Guarded>(owner, std::move(callable)));
  }

  /// A callable that is handed the target before the arguments; with a copy of the target, in copies of this.
  template <class F>
  static Delegate For(Object& target, F callable) {
    struct Operation final : Callable {
      explicit Operation(F callable) : callable(std::move(callable)) {}
      void Call(Args...) override {}
      F callable;
    };
    Delegate delegate;
    delegate.callable_ = std::make_shared<Operation>(std::move(callable));
    delegate.target_ = &target;
    delegate.exact_ = &target;
    delegate.invoke_ = [](const Delegate& self, Args... args) {
      if (self.target_) static_cast<Operation&>(*self.callable_).callable(*self.target_, args...);
    };
    return delegate;
  }

  explicit operator bool() const noexcept { return invoke_ != nullptr; }
  /// Whether a call does nothing, for good: its object or its interpreter has ended.
  bool gone() const { return (exact_ && !target_) || (callable_ && callable_->gone()); }
  /// The call may replace this very delegate.
  void operator()(Args... args) const {
    const std::shared_ptr<Callable> held = callable_;
    if (invoke_) invoke_(*this, std::forward<Args>(args)...);
  }

  /// The object that it names, or null.
  Object* base() const noexcept { return target_.get(); }
  /// The same callback on a copy of that object.
  Delegate Into(Object& copy) const {
    Delegate other = *this;
    other.exact_ = SameMember(*base(), copy, exact_);
    other.target_ = &copy;
    return other;
  }

  /// What it was made of, when that was a callable.
  const std::shared_ptr<Callable>& callable() const noexcept { return callable_; }

  friend bool operator==(const Delegate& a, const Delegate& b) {
    if (a.invoke_ != b.invoke_ || a.exact_ != b.exact_ || a.target_ != b.target_) return false;
    return a.callable_ == b.callable_ || (a.callable_ && b.callable_ && a.callable_->Same(*b.callable_));
  }

 private:
  using Invoke = void (*)(const Delegate&, Args...);

  template <class F>
  struct Held final : Callable {
    explicit Held(F callable) : callable(std::move(callable)) {}
    void Call(Args... args) override { callable(std::forward<Args>(args)...); }
    F callable;
  };

  Invoke invoke_ = nullptr;
  Ptr<Object> target_;
  void* exact_ = nullptr;  // the target as the class whose method is called
  std::shared_ptr<Callable> callable_;
};

namespace detail {
template <auto Method, class T>
struct Bound {
  T* target;
  template <class... Args>
  operator Delegate<Args...>() const {
    return Delegate<Args...>::template To<Method>(target);
  }
};
}  // namespace detail

/// A method of an object as a handler of any event that it fits: event.Add(Bind<&Panel::OnChange>(this)). Equal to
/// every other Bind of the same; does nothing once the object is gone.
template <auto Method, class T>
detail::Bound<Method, T> Bind(T* target) {
  return {target};
}

/// An ordered list of handlers. A call reaches those that were there when it began, in order; a handler may add and
/// remove handlers, itself included, and destroy the event. What one throws is logged, and the next is called. Handlers
/// whose object is gone are dropped: nobody needs to remove them. Main thread only.
template <class... Args>
class Event {
 public:
  using Handler = Delegate<Args...>;

  Event() = default;
  Event(const Event&) = delete;
  Event& operator=(const Event&) = delete;
  ~Event() { Clear(); }

  void Add(Handler handler) {
    if (!handler) return;
    std::vector<Handler>& handlers = Changeable();
    if (handlers.size() == handlers.capacity()) DropGone();  // an event that is never raised does not grow either
    Changeable().push_back(std::move(handler));
  }
  /// Removes the last equal handler; nothing when there is none.
  void Remove(const Handler& handler) {
    for (std::size_t i = list_ ? list_->handlers.size() : 0; i-- > 0;) {
      if (!(list_->handlers[i] == handler)) continue;
      auto& handlers = Changeable();
      const Handler removed = std::move(handlers[i]);  // what it holds may change the list as it goes
      handlers.erase(handlers.begin() + static_cast<std::ptrdiff_t>(i));
      return;
    }
  }
  void Clear() { Replace(nullptr); }
  std::vector<Handler> handlers() const { return list_ ? list_->handlers : std::vector<Handler>(); }
  bool empty() const { return !list_ || list_->handlers.empty(); }

  void operator()(Args... args) {
    if (!list_) return;
    List* const list = list_;
    ++list->holders;
    const Handler* next = list->handlers.data();
    const Handler* const end = next + list->handlers.size();
    bool someGone = false;
    while (next != end) {
      try {
        while (next != end) {
          const Handler& handler = *next++;
          someGone |= handler.gone();
          handler(args...);
        }
      } catch (...) {
        Log::Failure("calling an event handler");
      }
    }
    const bool drop = someGone && list->current;  // else a handler has changed, or destroyed, this event
    Release(list);
    if (drop) DropGone();
  }

 private:
  struct List {
    std::vector<Handler> handlers;
    int holders = 1;      // the event and the calls under way; while there are some, changes go to a copy
    bool current = true;  // the event's own
  };

  static void Release(List* list) {
    if (list && --list->holders == 0) delete list;
  }

  void Replace(List* list) {
    List* const old = std::exchange(list_, list);
    if (old) old->current = false;
    Release(old);
  }

  void DropGone() {
    std::vector<Handler> gone;  // destroyed last: what they hold may change the list as it goes
    std::vector<Handler>& handlers = Changeable();
    const auto end =
        std::stable_partition(handlers.begin(), handlers.end(), [](const Handler& h) { return !h.gone(); });
    gone.assign(std::make_move_iterator(end), std::make_move_iterator(handlers.end()));
    handlers.erase(end, handlers.end());
  }

  std::vector<Handler>& Changeable() {
    if (!list_) {
      list_ = new List;
    } else if (list_->holders > 1) {
      Replace(new List{list_->handlers});
    }
    return list_->handlers;
  }

  List* list_ = nullptr;
};

}  // namespace engine
