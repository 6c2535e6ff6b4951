#pragma once

#include <string>
#include <vector>

#include "engine/delegate.h"
#include "engine/scene/component.h"
#include "engine/ui/touch_handler.h"

/// Tells of clicks on the links of the label beside it. A link "1203,abc" is event 1203 with the parts "1203" and
/// "abc". Texts that players wrote must not hold links: turn off their label's supportEncoding.
class UILabelOnClickEvent final : public engine::Component, public engine::UI::TouchHandler {
 public:
  static inline engine::Event<int, const std::vector<std::string>&> EventHandler;

  void OnClick() override;
};
