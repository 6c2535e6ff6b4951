/*
 * Keeps started routines in a list and resumes each when its wait is over. Start runs the first
 * step at once; after that the frame loop drives StepAll, which goes through Running::Step to
 * Routine::Step. Stopping marks an entry and frees its coroutine, but only StepAll and
 * StopEverything take entries out of the list.
 */
#include "engine/scene/routine.h"

#include <algorithm>
#include <memory>
#include <optional>
#include <vector>

#include "engine/log.h"
#include "engine/scene/component.h"

namespace engine {
namespace {

struct Running {
  RoutineHandle handle;
  std::optional<Routine> routine;  // empty once stopped
  const Component* owner;
  bool stepping = false;  // on the stack now: destroyed when it comes back
  bool stopped = false;

  // A coroutine must not be destroyed while it executes, so a routine that stops itself is only
  // marked here; Step frees it once control is back.
  void Stop() {
    stopped = true;
    if (!stepping) routine.reset();
  }
  void Step(bool endOfFrame) {
    stepping = true;
    bool goesOn = false;
    try {
      goesOn = routine->Step(endOfFrame);
      if (!goesOn) routine->Rethrow();
    } catch (...) {
      Log::Failure("running a routine");
    }
    stepping = false;
    if (!goesOn || stopped) Stop();
  }
};

std::vector<std::unique_ptr<Running>> running;
RoutineHandle lastHandle = 0;

// Handles grow and are appended, so the list is sorted without further work.
Running* Find(RoutineHandle handle) {
  const auto found = std::lower_bound(running.begin(), running.end(), handle,
                                      [](const auto& one, RoutineHandle wanted) { return one->handle < wanted; });
  return found != running.end() && (*found)->handle == handle && !(*found)->stopped ? found->get() : nullptr;
}

}  // namespace

bool Routine::Step(bool endOfFrame) {
  promise_type& promise = handle_.promise();
  if (handle_.done()) return false;
  if (promise.inner) {
    if (promise.inner->Step(endOfFrame)) return true;
    // The inner routine has ended: this one resumes in the same step, and Inner::await_resume
    // throws the failure, if any.
    promise.inner = nullptr;
  } else if (promise.atEndOfFrame) {
    if (!endOfFrame) return true;
    promise.atEndOfFrame = false;
  } else if (promise.over) {
    // A wait begun in frame 7 is first asked in frame 8, and not by the end-of-frame step.
    if (endOfFrame || Clock::frame() == promise.since) return true;
    try {
      if (!promise.over()) return true;
    } catch (...) {
      promise.failure = std::current_exception();  // the wait throws it
    }
    promise.over = nullptr;
  }
  handle_.resume();
  return !handle_.done();
}

RoutineHandle Routines::Start(Routine routine, Component* owner) {
  const RoutineHandle handle = ++lastHandle;
  // Held by pointer, so `started` stays valid when the first step starts others and the vector
  // grows.
  Running& started = *running.emplace_back(std::make_unique<Running>(Running{handle, std::move(routine), owner}));
  started.Step(false);
  return started.stopped ? 0 : handle;
}

void Routines::Stop(RoutineHandle handle) {
  if (Running* found = Find(handle)) found->Stop();
}

void Routines::StopAll(const Component& owner) {
  for (std::size_t i = 0; i < running.size(); ++i) {
    if (running[i]->owner == &owner && !running[i]->stopped) running[i]->Stop();
  }
}

bool Routines::IsRunning(RoutineHandle handle) {
  return Find(handle) != nullptr;
}

void Routines::StepAll(bool endOfFrame) {
  // Those started meanwhile have had their first step; they are asked again in the next frame.
  for (std::size_t i = 0, count = running.size(); i < count; ++i) {
    if (!running[i]->stopped) running[i]->Step(endOfFrame);
  }
  std::erase_if(running, [](const auto& one) { return one->stopped && !one->stepping; });
}

void Routines::StopEverything() {
  for (std::size_t i = 0; i < running.size(); ++i) running[i]->Stop();
  // A routine that calls this is still on the stack, so its entry must stay.
  std::erase_if(running, [](const auto& one) { return !one->stepping; });
}

}  // namespace engine
