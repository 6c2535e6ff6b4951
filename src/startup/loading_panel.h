#pragma once

#include <functional>
#include <string>

#include "ui/ui_panel_base.h"

namespace engine::UI {
class BasicSprite;
class Label;
class ProgressBar;
class TextureWidget;
class Widget;
}  // namespace engine::UI

namespace Game::Common {

/// Covers the loading of a scene. Its bar runs on its own time: to a target, then slowly on, and to the end when the
/// scene is there. Opened with a function to call once it shows, and one to call each frame.
class CLoadingPanel final : public UIPanelBase {
 public:
  engine::Ptr<engine::UI::ProgressBar> m_Progress;
  engine::Ptr<engine::UI::TextureWidget> m_BG;
  engine::Ptr<engine::UI::Label> m_DescLabel, m_Tips;
  engine::Ptr<engine::UI::Widget> m_LoadingSprite;     // says that something is under way
  engine::Ptr<engine::UI::Widget> m_LoadHuawenSprite;  // grows with the bar

  void OnValueChanged();
  // A text and a picture of their sheets, the last row aside.
  void RandomDesc();
  void RandomImage();

  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    UIPanelBase::Fields(self, field);
    field("m_Progress", self.m_Progress);
    field("m_BG", self.m_BG);
    field("m_DescLabel", self.m_DescLabel);
    field("m_Tips", self.m_Tips);
    field("m_LoadingSprite", self.m_LoadingSprite);
    field("m_LoadHuawenSprite", self.m_LoadHuawenSprite);
  }

 protected:
  void OnPanelStart() override;
  void OnShow() override;
  void OnClose() override;

 private:
  void OnSceneLoaded();
  void OnStartLoadingScene();
  void OnUpdateTips(const std::string& tips, bool isUnderWay);
  void UpdateProgress();
  void ClosePanel();
  void ShowImage(engine::Object* image);
  void LogTime(const char* what) const;

  bool isShowing_ = true;
  core::Function getProgress_;
  std::string imagePath_;
  float target_ = 0.95f;       // the share that the bar reaches by itself
  float duration_ = 2;         // seconds until then
  float secondSpeed_ = 0.01f;  // afterwards, each second
  bool isSecond_ = false, isLoaded_ = false;
  float startTime_ = 0;
};

}  // namespace Game::Common
