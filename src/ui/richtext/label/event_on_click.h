#pragma once

#include "engine/delegate.h"
#include "engine/scene/component.h"
#include "engine/ui/touch_handler.h"

/// Tells of clicks on the links of the rich label beside it: [E=3,7]...[/E] calls ExUIRichCommon::LinkClickHandler with
/// 3 and 7. Clicks beside all links go to onClick.
class EventOnClick final : public engine::Component, public engine::UI::TouchHandler {
 public:
  engine::Event<engine::SceneObject&> onClick;

  void OnClick() override;

  static void Fields(auto& self, auto&& field) { field("onClick", self.onClick); }
};
