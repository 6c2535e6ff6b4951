#pragma once

#include "startup/login_background.h"

namespace engine {
class Camera;
class Texture;
class VideoPlayer;
namespace UI {
class Label;
class TextureWidget;
}  // namespace UI
}  // namespace engine

namespace Game::Common {

/// A film behind the login. While it is paused a blurred picture of it covers the screen.
class CLoginVideoPanel final : public LoginBackground {
 public:
  engine::Ptr<engine::Camera> videoCamera;
  engine::Ptr<engine::VideoPlayer> videoPlayer;
  engine::Ptr<engine::UI::TextureWidget> uiTex;  // the cover
  engine::Ptr<engine::SceneObject> wxminiBgTex;  // of other builds
  engine::Ptr<engine::SceneObject> progressBg, progressItem;
  engine::Ptr<engine::UI::Label> progressText;

  void OnFinish() override {}
  void OnAnimationStart() override {}
  void OnSwitchAvatar() override {}
  void OnSwitchAnimation() override {}

  void SetProgressVisible(bool visible);
  /// Returns the camera of the interface, or null.
  static engine::Camera* GetBlurCamera();
  /// Returns a blurred picture of the film; null when it cannot be had.
  engine::Texture* SreenshotAsMask();

  static void Fields(auto& self, auto&& field) {
    UIPanelBase::Fields(self, field);
    field("videoCamera", self.videoCamera);
    field("videoPlayer", self.videoPlayer);
    field("uiTex", self.uiTex);
    field("wxminiBgTex", self.wxminiBgTex);
    field("progressBg", self.progressBg);
    field("progressItem", self.progressItem);
    field("progressText", self.progressText);
  }

 protected:
  void OnShow() override;
  void OnClose() override;
  void OnRegisterEvent() override;

 private:
  void StartVideo();
  void OnVideoPlayerPrepareCompleted(engine::VideoPlayer& player);
  void OnLoginVideoPause();
  void OnLoginVideoResume();
  void ShowCover(engine::Texture* picture);

  engine::Ptr<engine::SceneObject> vnPanel_;
};

/// The logo that one channel shows over the film.
class CVietnamLoginPanel final : public UIPanelBase {
 protected:
  void OnShow() override;
  void OnClose() override;
};

}  // namespace Game::Common
