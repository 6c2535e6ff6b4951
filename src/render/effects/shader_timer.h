#pragma once

#include "engine/graphics/renderer.h"

/// Tells a material the time: as a wave, or as what is left of a countdown.
class ShaderTimer final : public engine::Component {
 public:
  enum class TimerMode { Sin, CountDown };
  using CountDownHandler = engine::Delegate<bool>;

  TimerMode _TimeMode = TimerMode::Sin;
  float Speed = 1;
  float CountDownTime = 0.8f;  // seconds

  /// 0 seconds: what is left of the present countdown. With `flag` the value falls from 1 to 0, else it rises.
  void StartCountDown(float t, bool flag, CountDownHandler onFinished);
  void OnStart() override { renderer_ = object().Get<engine::Renderer>(); }
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("_TimeMode", self._TimeMode);
    field("Speed", self.Speed);
    field("CountDownTime", self.CountDownTime);
  }

 private:
  void CountDown(engine::Material& material);

  engine::Ptr<engine::Renderer> renderer_;
  bool flag_ = false, finished_ = false;
  float whole_ = 0.8f;
  CountDownHandler onFinished_;
};
