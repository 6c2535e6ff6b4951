#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine::UI {
class Widget;
}

/// Spreads the buttons of the bar at the lower edge over its real width, each in proportion to its own.
class MainNavigationAdjust : public engine::Component {
 public:
  struct MainNavigationAdjustItem {
    engine::Ptr<engine::UI::Widget> widget;
    std::vector<engine::Ptr<engine::UI::Widget>> subWidgets;  // as wide as the button
    float designWidth = 0;

    static void Fields(auto& self, auto&& field) {
      field("widget", self.widget);
      field("subWidgets", self.subWidgets);
      field("designWidth", self.designWidth);
    }
  };

  std::vector<MainNavigationAdjustItem> m_Items;  // from left to right
  engine::Ptr<engine::UI::Widget> m_Ref;          // as wide as the bar
  float m_DesignWidth = 1280;

  void ResetLayout();

  void OnCreate() override;
  void OnStart() override { ResetLayout(); }
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("m_Items", self.m_Items);
    field("m_Ref", self.m_Ref);
    field("m_DesignWidth", self.m_DesignWidth);
  }

 private:
  void OnGameViewChanged() { updateLayout_ = true; }

  bool updateLayout_ = false;
  int updateFrame_ = 0;  // the reference follows the screen a little later
};
