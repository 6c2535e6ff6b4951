#pragma once

#include "engine/delegate.h"
#include "engine/ui/touch_handler.h"
#include "engine/ui/tweener.h"

namespace engine::UI {

/// Plays the tweens of its target, of one group, when something happens to its own object.
class PlayTween final : public Component, public TouchHandler {
 public:
  enum class Trigger { OnClick, OnHover, OnPress, OnPressTrue, OnPressFalse, OnDoubleClick, OnEnable, Custom };
  enum class Direction { Reverse = -1, Toggle, Forward };

  Ptr<SceneObject> tweenTarget;  // none: its own object
  int tweenGroup = 0;
  Trigger trigger = Trigger::OnClick;
  Direction playDirection = Direction::Forward;
  bool includeChildren = false;
  bool resetOnPlay = false;     // from the beginning each time
  bool activateOnPlay = false;  // an inactive target appears
  bool deactivateWhenFinished = false;
  Event<> onFinished;  // all have ended

  void Play(bool forward);
  /// Forgets what has been played.
  void ResetPlayed() { running_ = 0; }
  bool playing() const { return running_ > 0; }

  void OnEnable() override {
    if (trigger == Trigger::OnEnable) Play(true);
  }
  void OnClick() override {
    if (trigger == Trigger::OnClick) Play(true);
  }
  void OnDoubleClick() override {
    if (trigger == Trigger::OnDoubleClick) Play(true);
  }
  void OnHover(bool over) override {
    if (trigger == Trigger::OnHover) Play(over);
  }
  void OnPress(bool pressed) override {
    if (trigger == Trigger::OnPress) Play(pressed);
    if (trigger == (pressed ? Trigger::OnPressTrue : Trigger::OnPressFalse)) Play(true);
  }

  static void Fields(auto& self, auto&& field) {
    field("tweenTarget", self.tweenTarget);
    field("tweenGroup", self.tweenGroup);
    field("trigger", self.trigger);
    field("playDirection", self.playDirection);
    field("includeChildren", self.includeChildren);
    field("resetOnPlay", self.resetOnPlay);
    field("activateOnPlay", self.activateOnPlay);
    field("deactivateWhenFinished", self.deactivateWhenFinished);
    field("onFinished", self.onFinished);
  }

 private:
  void Ended();

  int running_ = 0;  // tweens of the last round
  int round_ = 0;
};

}  // namespace engine::UI
