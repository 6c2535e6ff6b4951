#pragma once

#include <string>

namespace engine::UI {
class Label;
class Widget;
}  // namespace engine::UI

/// Colours as scripts have them: parts from 0 to 255, or a text such as "#ff8000", "#ff800080" or "red".
class UIWidgetEx {
 public:
  static void SetColor(engine::UI::Widget& widget, int r, int g, int b, int a);
  static void SetColor(engine::UI::Widget& widget, int r, int g, int b) { SetColor(widget, r, g, b, 255); }
  static void SetColor(engine::UI::Widget& widget, const std::string& htmlColor);
  static void SetEffectColor(engine::UI::Label& label, int r, int g, int b, int a);
  static void SetEffectColor(engine::UI::Label& label, int r, int g, int b) { SetEffectColor(label, r, g, b, 255); }
  static void SetEffectColor(engine::UI::Label& label, const std::string& htmlColor);
};
