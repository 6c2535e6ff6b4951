#pragma once

#include <string>
#include <vector>

#include "engine/math.h"
#include "engine/rect.h"
#include "engine/scene/component.h"

namespace engine::UI {

/// Texts and buttons for testers, which a component names anew in each OnGui:
///
///   Immediate::Label(std::to_string(enemies) + " enemies");
///   if (Immediate::Button("Kill them")) KillAll();
///
/// They lie below each other from the upper left corner of the screen, before all panels.
class Immediate final : public Component {
 public:
  struct Control {
    std::string text;
    Rect area;  // pixels from the bottom left
  };

  static void Label(const std::string& text) { Show(text, {1, 1, 1, 1}); }
  /// True in the frame in which it is clicked.
  static bool Button(const std::string& text);
  /// Returns those of this frame.
  static const std::vector<Control>& controls() { return controls_; }

  void OnUpdate() override;
  void OnDestroy() override { controls_.clear(); }

 private:
  static Rect Show(const std::string& text, Color color);

  static inline std::vector<Control> controls_;
  static inline Ptr<Immediate> instance_;
};

}  // namespace engine::UI
