#pragma once

#include <string>
#include <vector>

#include "engine/ui/progress_bar.h"

namespace engine {
class Camera;
}
namespace engine::UI {
class Label;
}  // namespace engine::UI

/// A progress bar that may consist of several full bars on top of each other, each with a sprite of its own, as strong
/// enemies have them. What lies behind the upper one follows it a little later.
class UIProgressBarEx final : public engine::UI::ProgressBar {
 public:
  std::vector<std::string> str_fgList;                         // the sprites of the bars, the upper one first
  static inline std::string str_fgBg;                          // of the lowest; all share that of the one started last
  engine::Ptr<engine::UI::Label> coutLab;                      // how many bars are left
  engine::Ptr<engine::UI::Widget> mAssistantFG, mAssistantBG;  // the upper bar, and what follows it

  int count() const { return count_; }
  void SetCount(int count);
  float cur_value() const;  // within the present fifth of the bar
  engine::Transform& cachedTransform() const { return transform(); }
  engine::Camera* cachedCamera() const;

  /// Returns the value at a point of the screen, or of its own space.
  float ScreenToValue(engine::Vector2 screenPos) const;
  float LocalToValue(engine::Vector2 localPos) const;
  void OnPan(engine::Vector2 delta);

  void OnStart() override;
  void ForceUpdate() override;
  void UpdateFg();
  /// Fills one of several bars. `index` counts them from 1, the lowest.
  void SetFgProgress(engine::UI::Widget* fg, float progress, int index);

  static void Fields(auto& self, auto&& field) {
    ProgressBar::Fields(self, field);
    field("str_fgList", self.str_fgList);
    field("coutLab", self.coutLab);
    field("m_Count", self.count_);
    field("mAssistantFG", self.mAssistantFG);
    field("mAssistantBG", self.mAssistantBG);
    // Its own names for fields of every bar.
    field("mBG", self.background);
    field("mFG", self.foreground);
    field("mValue", self.value_);
    field("mFill", self.fillDirection_);
  }

 private:
  const std::string* GetSpriteName(int index) const;

  int count_ = 1;
};
