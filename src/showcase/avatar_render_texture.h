#pragma once

#include "showcase/scene_avatar.h"

namespace engine::UI {
class TextureWidget;
}
namespace Game::Common {
class ParticleInstance;
class RenderTextureAvatarScene;
}  // namespace Game::Common

/// On a figure's template: how to look at its head, for portraits.
class AvatarHeadIconInfo final : public engine::Component {
 public:
  engine::Vector2 camHeadoffset;        // of the eye, from the head
  float camSize = 0.23f;                // half the height that it sees
  engine::Ptr<engine::Transform> head;  // instead of the bone that was asked for
  engine::Vector3 angle;                // of the figure, in degrees

  static void Fields(auto& self, auto&& field) {
    field("camHeadoffset", self.camHeadoffset);
    field("camSize", self.camSize);
    field("head", self.head);
    field("angle", self.angle);
  }
};

namespace Game::Common {

/// Shows heroes of a RenderTextureAvatarScene in the texture widget beside it: a row of them, or one, which turns with
/// the player's finger and answers a click.
class AvatarRenderTexture final : public SceneAvatar {
 public:
  Ptr<engine::UI::TextureWidget> m_Texture;  // none: the one beside it
  bool m_CanRotate = false;                  // a finger is on it
  bool noIndirectLight = false;
  std::string headName;  // of the bone that the picture shows; none: all of the hero
  engine::Vector2 camHeadoffset;

  /// Shows them by place, on a stage with one picture.
  void ShowAvatars(const std::vector<int>& avatars, const std::vector<bool>& attachEffects = {},
                   bool isHighQuality = false, bool isUseHDModel = false);
  /// Shows one on a stage with many pictures. Nobody is shown while all of these are taken.
  void ShowAvatar(int templateId, const std::string& animation = "stand", Action showEndAction = {},
                  bool isHighQuality = false, bool isUseHDModel = false);
  void PlayAnimation(const std::string& name, Action showEndAction = {});
  void ShowAvatarScene() override;
  void HideAvatarScene() override;

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    SceneAvatar::Fields(self, field);
    field("m_Texture", self.m_Texture);
    field("noIndirectLight", self.noIndirectLight);
    field("headName", self.headName);
    field("camHeadoffset", self.camHeadoffset);
  }

 protected:
  void OnCreateAvatarScene() override;

 private:
  Ptr<RenderTextureAvatarScene> stage() const;  // scripts on heroes may end it at any time
  bool HasManyPictures() const;
  ActorInstance* CreateHero(int templateId, int pos, const std::string& animation, bool isHighQuality,
                            bool isUseHDModel);
  static void UseNoIndirectLight(ActorInstance& actor);
  void AttachStageEffect(int pos);
  void ClearHeroes();
  void ShowWatchedHero();
  void ClearEffects();
  void FrameHead();
  void BindInput();
  void OnPress(SceneObject& go, bool pressed) { m_CanRotate = pressed, static_cast<void>(go); }
  void OnDrag(SceneObject& go, engine::Vector2 way);
  void OnClick(SceneObject& go);

  struct Wanted {
    std::string animation;
    Action onEnd;
  };

  Ptr<ActorInstance> hero_;
  Wanted wanted_;  // what hero_ was asked for last while on the way
  std::vector<Ptr<ActorInstance>> heroes_;
  std::vector<Ptr<ParticleInstance>> effects_;
  int slot_ = -1;
  Ptr<engine::Camera> eye_;
  Ptr<engine::Transform> head_;
  Ptr<AvatarHeadIconInfo> headInfo_;
};

}  // namespace Game::Common
