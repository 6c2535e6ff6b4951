#pragma once

#include "ui/ui_panel_base.h"

namespace engine::UI {
class Label;
class ProgressBar;
}  // namespace engine::UI

namespace Game::Common {

/// A line that tells what the client does before its scripts run, and a bar for what takes its time.
class CStartUpPanel final : public UIPanelBase {
 public:
  engine::Ptr<engine::UI::ProgressBar> m_Progress;
  engine::Ptr<engine::UI::Label> m_Tips, m_Precent;

  void OpenPanel();
  /// From 0 to 1.
  void UpdateProgress(float value);
  void UpdateTips(const std::string& text);

  static void Fields(auto& self, auto&& field) {
    UIPanelBase::Fields(self, field);
    field("m_Progress", self.m_Progress);
    field("m_Tips", self.m_Tips);
    field("m_Precent", self.m_Precent);
    field("title", self.title_);
  }

 protected:
  void OnAwake() override { ShowBar(false); }
  void OnClose() override { ShowBar(false); }

 private:
  void ShowBar(bool show);

  engine::Ptr<engine::UI::Label> title_;  // the name of the game, in the player's language
};

}  // namespace Game::Common
