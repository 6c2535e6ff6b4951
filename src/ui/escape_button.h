#pragma once

#include "engine/scene/component.h"
#include "ui/escape_manager.h"

namespace engine::UI {
class Panel;
class Widget;
}  // namespace engine::UI

namespace Game::Common {
class UIPanelBase;
}

namespace Game::Common::Escape {

/// Lets the back key press the button beside it, which needs a collider and a widget.
class EscapeButton : public engine::Component {
 public:
  /// Offers it the key.
  EscapeResult Escape();
  /// Returns the named panel that it belongs to, or null.
  UIPanelBase* GetPanel();
  engine::UI::Widget* GetWidget();
  /// Whether its middle or one of its corners lies under nothing else.
  bool Raycast();
  /// Returns less than 0 when `l` comes before `r`, and 0 when neither does.
  static int Compare(EscapeButton& l, EscapeButton& r);
  /// Whether a point lies within the clip areas of the panel and of those around it.
  static bool IsVisible(const engine::UI::Panel* panel, engine::Vector3 worldPosition);

  void OnEnable() override;
  void OnDisable() override;

 private:
  bool IsUncovered(engine::Vector3 point);
  bool IsCoveredBy(engine::SceneObject& hit, engine::Vector3 point);

  engine::Ptr<UIPanelBase> panel_;
  engine::Ptr<engine::UI::Widget> widget_;
  int enabledAt_ = 0;  // frame
};

}  // namespace Game::Common::Escape
