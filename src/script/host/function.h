#pragma once

#include <functional>
#include <memory>
#include <span>
#include <tuple>

#include "engine/delegate.h"
#include "engine/main_queue.h"
#include "script/host/call.h"
#include "script/host/reference.h"

/// Functions that travel between scripts and host: a script function becomes whatever callback the host expects, a host
/// function can be called by scripts. One that comes back is itself again.
namespace script {

/// A script value with an identity, which the host keeps.
class Kept {
 public:
  Kept(lua_State* lua, int index) : reference_(lua, index), identity_(lua_topointer(lua, index)) {}
  Kept(const Kept&) = delete;
  Kept& operator=(const Kept&) = delete;
  ~Kept();

  /// False, and nothing pushed, for another interpreter.
  bool Push(lua_State* lua) const;

  /// Whether its interpreter still runs.
  bool open() const { return reference_.state() != nullptr; }

  /// For the handler of an object whose handle lies at `owner`: if scripts own the object, the value only lives as long
  /// as that handle does. So a handler may name its object, and both can go.
  void LiveWith(lua_State* lua, int owner) const;

  friend bool operator==(const Kept& a, const Kept& b) {
    return a.identity_ == b.identity_ && a.reference_.state() == b.reference_.state();
  }

 protected:
  Reference reference_;

 private:
  const void* identity_;
  mutable bool isOwned_ = false;  // by a handle: the reference is to a box that has it only while that handle lives
};

/// Any thread may drop what this returns.
template <std::derived_from<Kept> T>
std::shared_ptr<const T> Keep(lua_State* lua, int index) {
  return {new T(lua, index), [](const T* kept) {
            if (engine::OnMainThread()) {
              delete kept;
            } else {
              engine::MainQueue::Post([kept] { delete kept; });
            }
          }};
}

/// A script function that the host keeps. Once its interpreter is closed, calls do nothing.
class Function : public Kept {
 public:
  using Kept::Kept;

  /// Main thread only. R's default when it fails, which is logged.
  template <class R, class... Args>
  R Call(Args&&... args) const {
    LuaState* state = reference_.state();
    if (!state) return R();
    StackGuard guard(*state);
    Push(state->L());
    if constexpr (std::is_void_v<R>) {
      CallTop<void>(*state, 0, std::forward<Args>(args)...);
    } else {
      return CallTop<R>(*state, 0, std::forward<Args>(args)...).value_or(R());
    }
  }
  core::Value CallWith(std::span<const core::Value> arguments) const;
};

/// Null for nil; throws core::BadValue for anything else that is no function.
std::shared_ptr<const Function> KeepFunction(lua_State* lua, int index);

/// How an argument waits for the main thread: texts are copied, and nothing may be a view of something else.
template <class T>
struct Waiting {
  using Type = T;
  static_assert(
      !requires(T & view) { view.extent; }, "a view would outlive what it shows");
};
template <>
struct Waiting<std::string_view> {
  using Type = std::string;
};
template <>
struct Waiting<const char*> {
  using Type = std::string;
};

/// Calls it on the main thread: now, or with the next frame when another thread asks.
template <class... Args>
void CallOnMainThread(const std::shared_ptr<const Function>& function, Args&&... args) {
  if (engine::OnMainThread()) return function->Call<void>(std::forward<Args>(args)...);
  if constexpr ((std::is_copy_constructible_v<std::decay_t<Args>> && ...)) {
    engine::MainQueue::Post([function, arguments = std::tuple<typename Waiting<std::decay_t<Args>>::Type...>(args...)] {
      std::apply([&](const auto&... each) { function->Call<void>(each...); }, arguments);
    });
  } else {
    throw std::logic_error("a script handler of this kind can only be called on the main thread");
  }
}

/// Pushes a function for scripts; what it throws becomes a script error.
void PushHostFunction(lua_State* lua, std::function<int(lua_State*)> function);

template <class Result, class Callable, class... Args>
void PushCallable(lua_State* lua, Callable callable, std::type_identity<std::tuple<Args...>>) {
  PushHostFunction(lua, [callable = std::move(callable)](lua_State* l) {
    return [&]<std::size_t... I>(std::index_sequence<I...>) {
      if constexpr (std::is_void_v<Result>) {
        callable(ReadArgument<Args>(l, static_cast<int>(I) + 1)...);
        return 0;
      } else {
        script::Push(l, callable(ReadArgument<Args>(l, static_cast<int>(I) + 1)...));
        return 1;
      }
    }
    (std::index_sequence_for<Args...>());
  });
}

/// Tables that can be called count as functions.
bool FitsFunction(lua_State* lua, int index);

template <class... Args>
struct Convert<engine::Delegate<Args...>> {
  using Delegate = engine::Delegate<Args...>;
  struct Handler final : Delegate::Callable {
    explicit Handler(std::shared_ptr<const Function> function) : function(std::move(function)) {}
    void Call(Args... args) override { CallOnMainThread(function, std::forward<Args>(args)...); }
    bool Same(const engine::AnyDelegate::Callable& other) const override {
      const auto* handler = dynamic_cast<const Handler*>(&other);
      return handler && *handler->function == *function;
    }
    bool gone() const override { return !function->open(); }
    std::shared_ptr<const Function> function;
  };

  /// See Kept::LiveWith.
  static void LiveWith(lua_State* lua, int owner, const Delegate& delegate) {
    const auto* handler = dynamic_cast<const Handler*>(delegate.callable().get());
    if (handler) handler->function->LiveWith(lua, owner);
  }

  static void Push(lua_State* lua, const Delegate& delegate) {
    if (!delegate) return lua_pushnil(lua);
    const auto* handler = dynamic_cast<const Handler*>(delegate.callable().get());
    if (handler && handler->function->Push(lua)) return;
    PushCallable<void>(lua, delegate, std::type_identity<std::tuple<Args...>>());
  }
  static Delegate Read(lua_State* lua, int index) {
    std::shared_ptr<const Function> function = KeepFunction(lua, index);
    return function ? Delegate(std::make_shared<Handler>(std::move(function))) : Delegate();
  }
  static bool Fits(lua_State* lua, int index) { return FitsFunction(lua, index); }
};

template <class Result, class... Args>
struct Convert<std::function<Result(Args...)>> {
  struct Callback {
    std::shared_ptr<const Function> function;
    Result operator()(Args... args) const {
      if constexpr (std::is_void_v<Result>) {
        CallOnMainThread(function, std::forward<Args>(args)...);
      } else {
        if (!engine::OnMainThread()) throw std::logic_error("a script can only be asked on the main thread");
        return function->Call<Result>(std::forward<Args>(args)...);
      }
    }
  };

  static void Push(lua_State* lua, const std::function<Result(Args...)>& function) {
    if (!function) return lua_pushnil(lua);
    const Callback* callback = function.template target<Callback>();
    if (callback && callback->function->Push(lua)) return;
    PushCallable<Result>(lua, function, std::type_identity<std::tuple<Args...>>());
  }
  static std::function<Result(Args...)> Read(lua_State* lua, int index) {
    std::shared_ptr<const Function> function = KeepFunction(lua, index);
    if (!function) return nullptr;
    return Callback{std::move(function)};
  }
  static bool Fits(lua_State* lua, int index) { return FitsFunction(lua, index); }
};

template <>
struct Convert<core::Function> {
  static void Push(lua_State* lua, const core::Function& function);
  static core::Function Read(lua_State* lua, int index);
  static bool Fits(lua_State* lua, int index) { return FitsFunction(lua, index); }
};

}  // namespace script
