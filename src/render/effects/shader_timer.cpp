/*
 * Writes the wave or the countdown's share into the renderer's shared material, so whatever else
 * uses that material shows it too. StartCountDown sets the state that CountDown then uses up.
 */
#include "render/effects/shader_timer.h"

#include "engine/clock.h"

void ShaderTimer::StartCountDown(float t, bool flag, CountDownHandler onFinished) {
  if (t > 0) CountDownTime = t;
  whole_ = CountDownTime != 0 ? CountDownTime : 1;
  onFinished_ = std::move(onFinished);
  _TimeMode = TimerMode::CountDown;
  flag_ = flag;
  finished_ = false;
}

void ShaderTimer::OnUpdate() {
  engine::Material* const material = renderer_ ? renderer_->sharedMaterial() : nullptr;
  if (!material) return;
  if (_TimeMode == TimerMode::Sin) {
    material->Set("_CommonTime", std::sin(engine::Clock::realTime() * Speed));
  } else if (!finished_) {
    CountDown(*material);
  }
}

void ShaderTimer::CountDown(engine::Material& material) {
  if (CountDownTime >= 0) {
    CountDownTime -= engine::Clock::delta();
    const float left = CountDownTime / whole_;
    material.Set("_CountDownTime", flag_ ? left : 1 - left);
  }
  if (CountDownTime >= 0) return;
  // Set before the call, so that a handler may start the next countdown, which clears it again.
  finished_ = true;
  onFinished_(flag_);
}
