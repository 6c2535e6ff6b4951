#pragma once

#include "render/effects/effect_controller.h"
#include "showcase/hero/hero_common_avatar.h"

/// Plays an effect of a stage, which is shown meanwhile.
void PlayStageEffect(const engine::Ptr<engine::SceneObject>& effect, const engine::Ptr<EffectController>& controller);
void HideStageEffect(const engine::Ptr<engine::SceneObject>& effect, const engine::Ptr<EffectController>& controller);

/// The altar: its stage has two backgrounds, one of them with an effect.
class HeroAltarShowAvatar final : public HeroCommonAvatar {
 public:
  /// Shows a hero under an object of the interface.
  void ShowAltarHero(int templateId, SceneObject& uiObj, int pos);
  /// Shows the model 1 or 2; others hide both.
  void SwithModel(int type);
  void PlayEffect(int type);

  void OnEnable() override { ShowAvatarScene(); }
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) { HeroCommonAvatar::Fields(self, field); }

 protected:
  void OnCreateAvatarScene() override;

 private:
  Ptr<engine::Transform> model1_, model2_, effect_;
};

/// Somebody wakes up: a spark flies to a point of the interface, and bursts.
class HeroAwakenResultScene final : public AvatarScene {
 public:
  Ptr<SceneObject> tweenEffect, effect2;
  Ptr<EffectController> tweenEffectController, effect2Controller;

  /// Moves the effect sideways.
  void TweenEffectToPosition(Vector3 toUIPosition, float duration);
  void PlayTweenEffect() { PlayStageEffect(tweenEffect, tweenEffectController); }
  void HideTweenEffect() { HideStageEffect(tweenEffect, tweenEffectController); }
  void PlayEffect2() { PlayStageEffect(effect2, effect2Controller); }
  void HideEffcet2() { HideStageEffect(effect2, effect2Controller); }

  static void Fields(auto& self, auto&& field) {
    AvatarScene::Fields(self, field);
    field("tweenEffect", self.tweenEffect);
    field("tweenEffectController", self.tweenEffectController);
    field("effect2", self.effect2);
    field("effect2Controller", self.effect2Controller);
  }
};

class HeroAwakenResultAvatar final : public HeroCommonAvatar {
 public:
  void TweenEffectToPosition(Vector3 toUIPosition, float duration);
  void PlayTweenEffect();
  void HideTweenEffect();
  void PlayEffect2();
  void HideEffect2();

  static void Fields(auto& self, auto&& field) { HeroCommonAvatar::Fields(self, field); }

 private:
  HeroAwakenResultScene* AwakenResultScene() const { return avatarScene<HeroAwakenResultScene>(); }
};

/// Two become one.
class HeroCompositeAvatarScene final : public AvatarScene {
 public:
  Ptr<EffectController> effectController;

  void PlayEffects();
  void HideEffects();
  void OnCreate() override;

  static void Fields(auto& self, auto&& field) {
    AvatarScene::Fields(self, field);
    field("effectController", self.effectController);
  }
};

class HeroCompositeSceneAvatar final : public HeroCommonAvatar {
 public:
  void PlayCompositeEffect();
  void HideAvatar() override;

  static void Fields(auto& self, auto&& field) { HeroCommonAvatar::Fields(self, field); }
};
