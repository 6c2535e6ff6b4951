/*
 * Runs the special stages for the altar, for awakening and for two heroes becoming one. The altar
 * finds its models and effect by path once its scene is created, and its other methods work on
 * what was found. The other two avatars hand their calls to a scene of their own type, and skip
 * them while there is none. Effects are switched on before they play, and switched off when
 * hidden.
 */
#include "showcase/hero/hero_variants.h"

#include "common/log/game_debug_log.h"
#include "engine/ui/tweens.h"

using Game::Common::GameDebugLog;

void PlayStageEffect(const engine::Ptr<engine::SceneObject>& effect, const engine::Ptr<EffectController>& controller) {
  // The object comes first, since HideStageEffect leaves it inactive and the controller is to play
  // on a visible object. Either of the two may be missing.
  if (effect) effect->SetActive(true);
  if (controller) controller->Play();
}
void HideStageEffect(const engine::Ptr<engine::SceneObject>& effect, const engine::Ptr<EffectController>& controller) {
  if (effect) effect->SetActive(false);
  if (controller) controller->Stop();
}

// --- The altar ------------------------------------------------------------------------------------------------------

void HeroAltarShowAvatar::OnCreateAvatarScene() {
  HeroCommonAvatar::OnCreateAvatarScene();
  const std::string logged = "xxxxxxxxxxxxxxxxxxxxxxxxOnCreateAvatarScene";
  GameDebugLog::Log(logged);
  const AvatarScene* const scene = avatarScene();
  // Logs and gives null for a part that is not found, so a stage without it still works; the later
  // methods check for null. Without a scene all three come out null.
  const auto find = [&](const char* name, const char* path) {
    engine::Transform* const found = scene ? scene->transform().Find(path) : nullptr;
    if (!found) GameDebugLog::Log(logged + " " + name + "  is null");
    return Ptr<engine::Transform>(found);
  };
  model1_ = find("model1", "Camera/sce_mode01");
  model2_ = find("model2", "Camera/sce_mode02");
  // The effect hangs below model 2, so it is visible only while SwithModel shows that one.
  effect_ = find("effect", "Camera/sce_mode02/sce_zhufushendian_chilun02/fx_zhufushendian_baoshi_bj");
}
void HeroAltarShowAvatar::OnDisable() {
  HideAvatarScene();
  // Switched off here, so that the next PlayEffect finds it inactive and switches it on afresh.
  if (effect_) effect_->object().SetActive(false);
}

void HeroAltarShowAvatar::ShowAltarHero(int templateId, SceneObject& uiObj, int pos) {
  // Only the object's position is handed on, not the object itself.
  Show({.templateId = templateId, .pos = pos, .under = uiObj.transform().position()});
}
void HeroAltarShowAvatar::SwithModel(int type) {
  GameDebugLog::Log("xxxxxxxxxxxxxxxxxxxxxxxxSwithModel type=" + std::to_string(type));
  if (model1_) model1_->object().SetActive(type == 1);
  if (model2_) model2_->object().SetActive(type == 2);
}
void HeroAltarShowAvatar::PlayEffect(int /*type*/) {
  if (!effect_) return;
  // An inactive effect is merely switched on; one that is already active is played again through
  // its controller.
  if (!effect_->object().active()) return effect_->object().SetActive(true);
  if (auto* const controller = effect_->object().Get<EffectController>()) controller->Play();
}

// --- Awakening ------------------------------------------------------------------------------------------------------

void HeroAwakenResultScene::TweenEffectToPosition(Vector3 toUIPosition, float duration) {
  if (!tweenEffect || !avatarCamera()) return;
  Vector3 point = tweenEffect->transform().position();
  // The interface point is converted at the depth the effect has before the camera, and only x is
  // taken. An effect at (1, 2, 3) with a converted x of 4 flies to (4, 2, 3), keeping its height
  // and depth.
  point.x = FromInterface(toUIPosition, avatarCamera()->WorldToViewport(point).z).x;
  engine::UI::TweenPosition::Begin(*tweenEffect, duration, point, true);
}

void HeroAwakenResultAvatar::TweenEffectToPosition(Vector3 toUIPosition, float duration) {
  if (AwakenResultScene()) AwakenResultScene()->TweenEffectToPosition(toUIPosition, duration);
}
void HeroAwakenResultAvatar::PlayTweenEffect() {
  if (AwakenResultScene()) AwakenResultScene()->PlayTweenEffect();
}
void HeroAwakenResultAvatar::HideTweenEffect() {
  if (AwakenResultScene()) AwakenResultScene()->HideTweenEffect();
}
void HeroAwakenResultAvatar::PlayEffect2() {
  if (AwakenResultScene()) AwakenResultScene()->PlayEffect2();
}
void HeroAwakenResultAvatar::HideEffect2() {
  if (AwakenResultScene()) AwakenResultScene()->HideEffcet2();
}

// --- Two become one -------------------------------------------------------------------------------------------------

void HeroCompositeAvatarScene::OnCreate() {
  AvatarScene::OnCreate();
  // Starts with the effect hidden, so that it first appears with PlayEffects.
  HideEffects();
}
void HeroCompositeAvatarScene::PlayEffects() {
  if (!effectController) return;
  // HideEffects switches the whole object off, so it has to be active again before it plays.
  effectController->object().SetActive(true);
  effectController->Play();
}
void HeroCompositeAvatarScene::HideEffects() {
  if (effectController) effectController->object().SetActive(false);
}

void HeroCompositeSceneAvatar::PlayCompositeEffect() {
  if (auto* const scene = avatarScene<HeroCompositeAvatarScene>()) scene->PlayEffects();
}
void HeroCompositeSceneAvatar::HideAvatar() {
  HeroCommonAvatar::HideAvatar();
  // The base class knows nothing of this scene's effect, so it is hidden here, or it would stay on
  // after the heroes are gone.
  if (auto* const scene = avatarScene<HeroCompositeAvatarScene>()) scene->HideEffects();
}
