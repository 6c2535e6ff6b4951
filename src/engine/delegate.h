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

/// What delegates have in common, whatever their arguments are.
class AnyDelegate {
 public:
  /// A callable with an identity of its own, such as a script function.
  class Callable {
   public:
    virtual ~Callable() = default;
    virtual bool Same(const Callable& other) const { return this == &other; }
    /// Whether a call can do nothing any more.
    virtual bool gone() const { return false; }
  };

  explicit operator bool() const noexcept { return invoke_ != nullptr; }
  /// Whether a call does nothing, for good: its object or its interpreter has ended.
  bool gone() const { return (exact_ && !target_) || (callable_ && callable_->gone()); }
  /// The object that it names, or null.
  Object* base() const noexcept { return target_.get(); }
  /// What it was made of, when that was a callable.
  const std::shared_ptr<Callable>& callable() const noexcept { return callable_; }
  bool Same(const AnyDelegate& other) const;

 private:
  friend class Copies;
  template <class...>
  friend class Delegate;

  /// The same callback on a copy of that object.
  AnyDelegate Into(Object& copy) const;

  void (*invoke_)() = nullptr;  // a Delegate::Invoke
  Ptr<Object> target_;
  Ptr<Object> teller_;     // see Delegate::For
  void* exact_ = nullptr;  // the target as the class whose method is called
  std::shared_ptr<Callable> callable_;
};

/// A callback that can be found again: two delegates are equal when they call the same method on the same object, the
/// same free function, or the same script function. One that names an object does nothing once the object is gone.
template <class... Args>
class Delegate : public AnyDelegate {
 public:
  class Callable : public AnyDelegate::Callable {
   public:
    virtual void Call(Args... args) = 0;
  };

  Delegate() = default;
  Delegate(std::nullptr_t) {}
  /// Any callable; equal to its copies only.
  template <class F>
  requires(std::is_invocable_v<F&, Args...> && !std::is_same_v<std::remove_cvref_t<F>, Delegate>) Delegate(F callable)
      : Delegate(std::make_shared<Held<F>>(std::move(callable))) {}
  explicit Delegate(std::shared_ptr<Callable> callable) {
    if (!callable) return;
    CallWith([](const AnyDelegate& self, Args... args) {
      static_cast<Callable&>(*self.callable_).Call(std::forward<Args>(args)...);
    });
    callable_ = std::move(callable);
  }

  /// Delegate<int>::To<&Panel::OnChange>(this); empty when there is no target.
  template <auto Method, class T>
  static Delegate To(T* target) {
    Delegate delegate;
    if (!target) return delegate;
    delegate.target_ = target;
    delegate.exact_ = target;
    delegate.CallWith([](const AnyDelegate& self, Args... args) {
      (static_cast<T*>(self.exact_)->*Method)(std::forward<Args>(args)...);
    });
    return delegate;
  }
  template <auto Function>
  static Delegate To() {
    Delegate delegate;
    delegate.CallWith([](const AnyDelegate&, Args... args) { Function(std::forward<Args>(args)...); });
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

  /// A callable that is handed the target and `teller`, whose event it is, before the arguments; with a copy of either,
  /// in copies of this.
  template <class F>
  static Delegate For(Object& target, Object& teller, F callable) {
    struct Operation final : Callable {
      explicit Operation(F callable) : callable(std::move(callable)) {}
      void Call(Args...) override {}
      F callable;
    };
    Delegate delegate;
    delegate.callable_ = std::make_shared<Operation>(std::move(callable));
    delegate.target_ = &target;
    delegate.teller_ = &teller;
    delegate.exact_ = &target;
    delegate.CallWith([](const AnyDelegate& self, Args... args) {
      static_cast<Operation&>(*self.callable_).callable(*self.target_, self.teller_.get(), args...);
    });
    return delegate;
  }

  /// The call may replace this very delegate.
  void operator()(Args... args) const {
    const std::shared_ptr<AnyDelegate::Callable> held = callable_;
    if (invoke_ && !gone()) Call(*this, std::forward<Args>(args)...);
  }

  friend bool operator==(const Delegate& a, const Delegate& b) { return a.Same(b); }

 private:
  friend class Event<Args...>;

  using Invoke = void (*)(const AnyDelegate&, Args...);

  void CallWith(Invoke invoke) { invoke_ = reinterpret_cast<void (*)()>(invoke); }
  /// Calls one that was made as such a Delegate, is not gone, and stays until the call returns.
  static void Call(const AnyDelegate& delegate, Args... args) {
    reinterpret_cast<Invoke>(delegate.invoke_)(delegate, std::forward<Args>(args)...);
  }

  template <class F>
  struct Held final : Callable {
    explicit Held(F callable) : callable(std::move(callable)) {}
    void Call(Args... args) override { callable(std::forward<Args>(args)...); }
    F callable;
  };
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

/// What events have in common, whatever their arguments are.
class AnyEvent {
 public:
  AnyEvent(const AnyEvent&) = delete;
  AnyEvent& operator=(const AnyEvent&) = delete;

  void Clear() { Replace(nullptr); }
  bool empty() const { return !list_ || list_->handlers.empty(); }

 protected:
  friend class Copies;

  struct List {
    std::vector<AnyDelegate> handlers;
    int holders = 1;      // the event and the calls under way; while there are some, changes go to a copy
    bool current = true;  // the event's own
  };

  AnyEvent() = default;
  ~AnyEvent() { Clear(); }

  void Add(AnyDelegate handler);
  void Remove(const AnyDelegate& handler);
  void DropGone();
  static void Release(List* list);

  List* list_ = nullptr;

 private:
  void Replace(List* list);
  std::vector<AnyDelegate>& Changeable();
};

/// An ordered list of handlers. A call reaches those that were there when it began, in order; a handler may add and
/// remove handlers, itself included, and destroy the event. What one throws is logged, and the next is called. Handlers
/// whose object is gone are dropped: nobody needs to remove them. Main thread only.
template <class... Args>
class Event : public AnyEvent {
 public:
  using Handler = Delegate<Args...>;

  void Add(Handler handler) { AnyEvent::Add(std::move(handler)); }
  /// Removes the last equal handler; nothing when there is none.
  void Remove(const Handler& handler) { AnyEvent::Remove(handler); }
  std::vector<Handler> handlers() const {
    std::vector<Handler> all(list_ ? list_->handlers.size() : 0);
    for (std::size_t i = 0; i < all.size(); ++i) static_cast<AnyDelegate&>(all[i]) = list_->handlers[i];
    return all;
  }

  void operator()(Args... args) {
    if (!list_) return;
    List* const list = list_;
    ++list->holders;
    const AnyDelegate* next = list->handlers.data();
    const AnyDelegate* const end = next + list->handlers.size();
    bool someGone = false;
    while (next != end) {
      try {
        while (next != end) {
          const AnyDelegate& handler = *next++;
          if (handler.gone()) {
            someGone = true;
          } else {
            Handler::Call(handler, args...);
          }
        }
      } catch (...) {
        Log::Failure("calling an event handler");
      }
    }
    const bool drop = someGone && list->current;  // else a handler has changed, or destroyed, this event
    Release(list);
    if (drop) DropGone();
  }
};

}  // namespace engine
