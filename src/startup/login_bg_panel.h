#pragma once

#include <array>
#include <vector>

#include "startup/login_background.h"

class EffectController;
namespace engine {
class Animation;
class Camera;
}  // namespace engine

namespace Game::Common {

/// An animated scene behind the login, for builds without the film. The events of its clips lead from its opening to
/// the part that goes on for ever.
class CLoginBgPanel final : public LoginBackground {
 public:
  std::array<std::string, 2> avatarAnimations{"dl_login_juse_at", "dl_login_juse"};
  std::array<std::string, 2> cameraAnimations{"dl_login_camera_at", "dl_login_camera"};
  engine::Ptr<engine::SceneObject> sprite01, sprite02;  // two looks of the avatar
  engine::Ptr<engine::Animation> cameraAnimation, avatarAnimation, logoAnimation;
  engine::Ptr<EffectController> effectController;
  engine::Ptr<engine::Camera> mainCamera;
  engine::Ptr<LoginAnimationEvent> animationEvent;
  std::vector<engine::Ptr<engine::SceneObject>> bone2DAvatarObjects;

  void OnFinish() override;
  void OnAnimationStart() override;
  void OnSwitchAvatar() override;
  void OnSwitchAnimation() override;

  static void Fields(auto& self, auto&& field) {
    UIPanelBase::Fields(self, field);
    field("sprite01", self.sprite01);
    field("sprite02", self.sprite02);
    field("cameraAnimation", self.cameraAnimation);
    field("avatarAnimation", self.avatarAnimation);
    field("logoAnimation", self.logoAnimation);
    field("effectController", self.effectController);
    field("mainCamera", self.mainCamera);
    field("animationEvent", self.animationEvent);
    field("bone2DAvatarObjects", self.bone2DAvatarObjects);
  }

 protected:
  void OnAwake() override;
  void OnRemove() override;
  void OnShow() override;
  void OnClose() override;

 private:
  void PlayAnimation(std::size_t index);
  void ShowAvatar(bool first);

  bool isPlayed_ = false;  // the logo
};

}  // namespace Game::Common
