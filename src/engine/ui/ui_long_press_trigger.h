#pragma once

#include "engine/clock.h"
#include "engine/delegate.h"
#include "engine/ui/touch_handler.h"

namespace engine::UI {

/// Calls back again and again while its object is held.
class UILongPressTrigger final : public Component, public TouchHandler {
 public:
  float interval = 0.1f, longPressDelay = 0.5f;  // seconds of game time
  int triggerTime = 1;                           // calls for each hold; fewer than 1: no limit
  bool withScrollView = false;                   // no hold begins while a list is dragged
  Event<> onLongPress, onLongPressFinished;

  void OnPress(bool pressed) override {
    if (!pressed) return End();
    began_ = Clock::time();
    touched_ = true;
    held_ = false;
    calls_ = 0;
  }
  void OnDragStart() override { rests_ = !withScrollView && rests_; }
  void OnDragEnd() override { rests_ = true; }
  void OnDisable() override {
    rests_ = true;  // it does not hear how a drag ends
    End();
  }
  void OnApplicationFocus(bool focused) override {
    if (!focused) End();
  }
  void OnUpdate() override {
    if (!touched_) return;
    const float now = Clock::time();
    if (!held_) {
      held_ = rests_ && now - began_ > longPressDelay;
    } else if ((triggerTime < 1 || calls_ < triggerTime) && now - called_ > interval) {
      ++calls_;
      called_ = now;
      onLongPress();
    }
  }

  static void Fields(auto& self, auto&& field) {
    field("interval", self.interval);
    field("longPressDelay", self.longPressDelay);
    field("triggerTime", self.triggerTime);
    field("withScrollView", self.withScrollView);
    field("onLongPress", self.onLongPress);
    field("onLongPressFinished", self.onLongPressFinished);
  }

 private:
  void End() {
    const bool held = std::exchange(held_, false);
    touched_ = false;
    calls_ = 0;
    if (held) onLongPressFinished();
  }

  float began_ = 0, called_ = 0;
  int calls_ = 0;
  bool touched_ = false, held_ = false;
  bool rests_ = true;  // nothing is dragged
};

}  // namespace engine::UI
