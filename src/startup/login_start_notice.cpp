/*
 * Waits as long as the notice's tween takes and then calls OnAnimationFinish.
 */
#include "startup/login_start_notice.h"

#include "engine/ui/tweener.h"

namespace Game::Common {

void CLoginStartNotice::OnAwake() {
  // The delay counts too: 0.5 seconds of delay and 2 of duration make 2.5.
  const float seconds = tween ? tween->delay + tween->duration : 5;
  timer_ = TimerManager::GetInstance().AddTimerTask(
      seconds, seconds, nullptr, nullptr,
      VoidDelegateWithObj::While(this, [this](const core::Value&) { OnFinished(); }));
}
void CLoginStartNotice::OnFinished() {
  // Stopped before the callback, so that the timer does not report again after a finish.
  StopTimer();
  if (OnAnimationFinish) OnAnimationFinish();
}
void CLoginStartNotice::OnRemove() {
  StopTimer();
}
void CLoginStartNotice::StopTimer() {
  // The handle is cleared as it is handed over, so a later stop does not pass the old one again.
  if (auto* const timers = TimerManager::Find()) timers->RemoveTimerTask(std::exchange(timer_, nullptr));
}

}  // namespace Game::Common
