#pragma once

#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <utility>

#include "engine/clock.h"

namespace engine {

class Component;

/// A function that runs across frames on the main thread:
///
///   engine::Routine FadeOut(engine::Ptr<Label> label) {
///     for (; label->alpha > 0; label->alpha -= 0.1f) co_await engine::NextFrame();
///     co_await engine::Seconds(0.5f);
///     label->object().Destroy();
///   }
///
/// Routines::Start runs the first step at once, up to the first wait. A routine that is stopped cleans up by the
/// destructors of what it holds.
class [[nodiscard]] Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  struct promise_type {
    std::function<bool()> over;  // is the present wait over? asked once a frame, first in the next one
    bool atEndOfFrame = false;   // the present wait is for the end of the frame
    int since = 0;               // the frame in which the present wait began
    Routine* inner = nullptr;    // the routine that this one waits for
    std::exception_ptr failure;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }
  };

  Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Routine() {
    if (handle_) handle_.destroy();
  }

  /// Goes on when the present wait is over; false once the routine has ended.
  bool Step(bool endOfFrame);
  /// Throws what ended the routine, if anything did.
  void Rethrow() {
    if (handle_.promise().failure) std::rethrow_exception(std::exchange(handle_.promise().failure, nullptr));
  }

  /// `co_await OtherRoutine(...)` runs it as a part of this one; its failure is thrown here.
  auto operator co_await() && {
    struct Inner {
      Routine routine;
      bool await_ready() { return !routine.Step(false); }
      void await_suspend(Handle outer) { outer.promise().inner = &routine; }
      void await_resume() { routine.Rethrow(); }
    };
    return Inner{std::move(*this)};
  }

 private:
  explicit Routine(Handle handle) : handle_(handle) {}
  Handle handle_;
};

/// Waits until `over` answers true; asked first in the next frame. What it throws is thrown in the routine.
struct Until {
  Until(std::function<bool()> over) : over(std::move(over)) {}  // without it, g++ 12 would destroy `over` twice

  std::function<bool()> over;
  std::exception_ptr* failure = nullptr;

  bool await_ready() const { return false; }
  void await_suspend(Routine::Handle routine) {
    Routine::promise_type& promise = routine.promise();
    promise.over = std::move(over);
    promise.since = Clock::frame();
    failure = &promise.failure;
  }
  void await_resume() const {
    if (*failure) std::rethrow_exception(std::exchange(*failure, nullptr));
  }
};

struct EndOfFrame {
  bool await_ready() const { return false; }
  void await_suspend(Routine::Handle routine) const { routine.promise().atEndOfFrame = true; }
  void await_resume() const {}
};

inline Until NextFrame() {
  return {[] { return true; }};
}
/// Scaled seconds: stands still while the time scale is 0.
inline Until Seconds(float seconds) {
  return {[end = Clock::time() + seconds] { return Clock::time() >= end; }};
}
inline Until RealSeconds(float seconds) {
  return {[end = Clock::realTime() + seconds] { return Clock::realTime() >= end; }};
}

/// Names a started routine; 0 is none. Never used twice.
using RoutineHandle = std::uint64_t;

/// The routines that are under way. A failure ends its routine and is logged.
class Routines {
 public:
  /// Runs the first step. With an owner it ends as Component::StartRoutine says. 0 when it has ended already.
  static RoutineHandle Start(Routine routine, Component* owner = nullptr);
  /// Later steps never run. Harmless when it has ended; allowed from inside the routine itself.
  static void Stop(RoutineHandle handle);
  static void StopAll(const Component& owner);
  static bool IsRunning(RoutineHandle handle);

  /// Called by the frame loop: after the updates, and at the end of the frame.
  static void StepAll(bool endOfFrame);
  static void StopEverything();
};

}  // namespace engine
