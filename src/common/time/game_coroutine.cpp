/*
 * Runs a callback some frames later in a routine started on the singleton component.
 */
#include "common/time/game_coroutine.h"

namespace Game::Common {
namespace {

// Taken by value, because the routine outlives the call that starts it and needs its own callback.
engine::Routine Delay(std::function<void()> triggerCallBack, int count) {
  for (int frame = 0; frame < count; ++frame) co_await engine::NextFrame();
  if (triggerCallBack) triggerCallBack();
}

}  // namespace

engine::RoutineHandle GameCoroutine::WaitNextFrame(std::function<void()> triggerCallBack, int count) {
  return GetInstance().StartRoutine(Delay(std::move(triggerCallBack), count));
}

void GameCoroutine::CancelCoroutine(engine::RoutineHandle handle) {
  engine::Routines::Stop(handle);
}

}  // namespace Game::Common
