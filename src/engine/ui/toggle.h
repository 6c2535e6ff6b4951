#pragma once

#include "engine/delegate.h"
#include "engine/ui/touch_handler.h"
#include "engine/ui/widget.h"

namespace engine::UI {

/// On or off, changed by a click. Of those of a group only one is on.
class Toggle : public Component, public TouchHandler {
 public:
  int group = 0;                 // 0: none
  Ptr<Area> activeSprite;        // seen while it is on
  Ptr<Area> inactiveSprite;      // seen while it is off
  bool instantTween = false;     // they change at once, not in 0.15 s
  bool optionCanBeNone = false;  // a group may have all off
  Event<bool> onChange;          // whether it is on; also once when it starts

  bool value() const { return value_; }
  void SetValue(bool value) { Set(value, true); }
  void Set(bool value, bool notify);
  /// The one that is on, or null.
  static Toggle* GetActiveToggle(int group);

  void OnEnable() override { all_.push_back(this); }
  void OnDisable() override { std::erase(all_, this); }
  void OnStart() override;
  void OnClick() override;

  static void Fields(auto& self, auto&& field) {
    field("group", self.group);
    field("value", self.value_);
    field("activeSprite", self.activeSprite);
    field("inactiveSprite", self.inactiveSprite);
    field("instantTween", self.instantTween);
    field("optionCanBeNone", self.optionCanBeNone);
    field("onChange", self.onChange);
  }

 private:
  void Show(bool instant);

  static inline std::vector<Toggle*> all_;  // enabled

  bool value_ = false;
};

}  // namespace engine::UI
