/*
 * Keeps a flag and colours a widget by it; Switch stores the flag and then applies what CurColor
 * picks.
 */
#pragma once

#include "engine/ui/widget.h"

/// Gives a widget one of two colours.
class UIToggleColor final : public engine::Component {
 public:
  engine::Ptr<engine::UI::Widget> m_widget;
  engine::Color m_falseColor{1, 1, 1, 1}, m_trueColor{1, 1, 1, 1};

  bool Toggle() const { return toggle_; }
  void Switch(bool toggle) {
    // Stored first, because CurColor reads it; without a widget the flag still changes.
    toggle_ = toggle;
    if (m_widget) m_widget->SetColor(CurColor());
  }
  engine::Color CurColor() const { return toggle_ ? m_trueColor : m_falseColor; }

  static void Fields(auto& self, auto&& field) {
    field("m_toggle", self.toggle_);
    field("m_widget", self.m_widget);
    field("m_falseColor", self.m_falseColor);
    field("m_trueColor", self.m_trueColor);
  }

 private:
  bool toggle_ = false;
};
