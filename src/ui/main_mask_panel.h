#pragma once

#include "engine/graphics/texture.h"
#include "engine/math.h"
#include "ui/ui_main_mask_manager.h"
#include "ui/ui_panel_base.h"

namespace engine {
class Camera;
}
namespace engine::UI {
class TextureWidget;
}

namespace Game::Common {

/// The backdrop behind panels. It serves one panel at a time, and keeps the last picture of the scene until another is
/// taken.
class CMainMaskPanel : public UIPanelBase {
 public:
  engine::Color colorForColorMask{1, 1, 1, 1};
  engine::Color colorForScreenMask{1, 1, 1, 1};  // tints the picture

  const std::string& maskPanelName() const { return maskPanelName_; }
  void SetMaskPanel(const std::string& panelName, UIMainMaskType maskType);
  /// Fits the picture to the screen: its middle, in its own proportions.
  void SetMaskPanel();
  /// Returns a blurred picture of the scene as it is now; null when that cannot be had.
  engine::Texture* SreenshotAsMask();
  engine::Camera* GetBlurCamera() const;  // of the interface; may be null
  engine::Camera* GetBGCamera() const;    // of the scene; may be null
  void ClearScreenShot() { screenshot_ = nullptr; }
  void OnUpdateTexture(engine::Texture* texture);
  void OnBlurFinish(engine::Texture* texture) { screenshot_ = texture; }

  /// Writes a picture, for debugging. Throws std::invalid_argument for a place outside of the data folder.
  bool SaveRenderTextureToPNG(const engine::Texture& rt, const std::string& outPath, const std::string& pngName);

  static void Fields(auto& self, auto&& field) {
    UIPanelBase::Fields(self, field);
    field("m_Back", self.back_);
    field("m_DefaultMaskTexture", self.default_);
    field("colorForColorMask", self.colorForColorMask);
    field("colorForScreenMask", self.colorForScreenMask);
  }

 protected:
  void OnClose() override;
  void OnRegisterEvent() override;

 private:
  /// Returns the last picture, or else the one of the template; may be null.
  engine::Texture* FindPicture();

  engine::Ptr<engine::UI::TextureWidget> back_;
  engine::Ptr<engine::UI::TextureWidget> default_;  // holds the picture for want of another
  std::string maskPanelName_;
  UIMainMaskType maskType_ = UIMainMaskType::None;
  engine::Ptr<engine::Texture> screenshot_;
  bool isBetweenBars_ = false;  // above and below; the picture has what they hide
};

}  // namespace Game::Common
