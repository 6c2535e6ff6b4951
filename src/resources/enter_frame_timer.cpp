/*
 * Counts repeats against the clock of TickRunner, which calls Step through OnTick between Start
 * and Stop. The callbacks may stop, restart or destroy the timer, so Step settles its own state
 * before each call.
 */
#include "resources/enter_frame_timer.h"

namespace Game::Common {
namespace {

void Call(EnterFrameTimer::Callback callback) {  // a copy, since the call may destroy the timer
  if (callback) callback();
}

}  // namespace

std::unique_ptr<EnterFrameTimer> EnterFrameTimer::SetTimeOut(std::uint32_t delay, Callback OnTimeOut) {
  auto timer = std::make_unique<EnterFrameTimer>(delay, 1);
  timer->onComplete = [self = engine::Ptr<EnterFrameTimer>(timer.get()), call = std::move(OnTimeOut)] {
    if (call) call();
    if (self) self->Dispose();
  };
  timer->Start();
  return timer;
}

void EnterFrameTimer::Start() {
  startTime_ = TickRunner::Now();
  // A tick in the pass of the start is ignored, so even a delay of 0 waits for the next pass.
  startPass_ = TickRunner::GetInstance().pass();
  running_ = true;
  TickRunner::GetInstance().AddTicker(this, -1);
}

void EnterFrameTimer::Stop() {
  if (std::exchange(running_, false)) TickRunner::GetInstance().RemoveTicker(this);
}

void EnterFrameTimer::Reset() {
  currentCount_ = 0;
  startTime_ = TickRunner::Now();
}

void EnterFrameTimer::Dispose() {
  Stop();
  onTimer = onComplete = nullptr;
}

void EnterFrameTimer::Step() {
  const std::uint32_t elapsed = TickRunner::Now() - startTime_;
  if (!running_ || elapsed < Delay || startPass_ == TickRunner::GetInstance().pass()) return;
  const engine::Ptr<EnterFrameTimer> self = this;  // each call may destroy it
  // With a delay of 100 and 250 elapsed there are two repeats; startTime_ moves on by 200 and the
  // other 50 count towards the next.
  for (std::uint32_t due = Delay ? elapsed / Delay : 1; due > 0 && self && running_; --due) {
    startTime_ += Delay;
    if (++currentCount_ < RepeatCount || RepeatCount == 0) {
      Call(onTimer);
      continue;
    }
    // Stopped before the last calls, so that a Start made in them holds.
    Stop();
    const Callback complete = onComplete;
    Call(onTimer);
    return Call(complete);  // which may start it anew
  }
}

}  // namespace Game::Common
