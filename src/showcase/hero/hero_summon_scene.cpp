/*
 * Prepares the stage on which a summoned hero appears: background first, then, after a delay, the
 * light effect together with the caller's callback. SetSceneBgByRace stores the request in
 * background_, effect_ and callBack_, and loads the background unless it is kept from before.
 * PlayShowEffect then starts the timer, and Reveal ends the request. As loading takes time, each
 * finished load is compared with the background wanted by then. Camera clips run separately, and
 * ResetCamera undoes them.
 */
#include "showcase/hero/hero_summon_scene.h"

#include "common/log/game_debug_log.h"
#include "common/objects/game_object_ex.h"
#include "render/quality/game_quality_base.h"
#include "resources/assets/asset_manager.h"

using namespace Game::Common;

void AvatarHeroSummonScene::OnCreate() {
  AvatarScene::OnCreate();
  // Keeps the pose before a clip can move the camera; ResetCamera returns to it.
  if (avatarCamera()) {
    cameraPosition_ = avatarCamera()->transform().localPosition;
    cameraRotation_ = avatarCamera()->transform().localRotation;
  }
  HideShowEffects();
}

EffectController* AvatarHeroSummonScene::ChooseEffect(int star, bool isHeroOutFit) const {
  if (_showEffectList.empty()) return nullptr;
  if (isHeroOutFit) return _showEffectList.back().get();
  if (star != 4 && star != 5) return nullptr;
  const bool isWeak = GameQualityBase::mQualityLevel != QualityLevelType::High;
  // Adds one step for a weaker device and one for four stars: five stars on a weaker device give 0
  // + 1 = 1, four stars there give 2. A list too short for the place gives no effect.
  const std::size_t place = (isWeak ? 1u : 0u) + (star == 4 ? 1u : 0u);
  return place < _showEffectList.size() ? _showEffectList[place].get() : nullptr;
}

void AvatarHeroSummonScene::SetSceneBgByRace(int race, int star, Action callBack, bool isHeroOutFit) {
  HideShowEffects();  // with the one that was still to come
  callBack_ = std::move(callBack);
  effect_ = ChooseEffect(star, isHeroOutFit);
  background_ = "Prefab/AvatarScene/sce_summon_bg_race_" + std::to_string(race);
  // If the wanted background is not loaded yet, this turns all the others off, so that none of the
  // old ones shows meanwhile.
  for (const auto& [path, background] : backgrounds_) {
    if (background) background->SetActive(path == background_);
  }
  if (backgrounds_.contains(background_)) return PlayShowEffect();
  GameDebugLog::LogWarning("【开始加载背景】");
  AssetManager::GetInstance().LoadAsync(background_, engine::Bind<&AvatarHeroSummonScene::OnBackgroundLoaded>(this));
}

void AvatarHeroSummonScene::OnBackgroundLoaded(const std::string& path, engine::Object* asset) {
  if (!asset) return;
  GameDebugLog::LogWarning("【加载背景完成】");
  Ptr<SceneObject>& background = backgrounds_[path];
  // A second load of the same path finds the instance already there and uses it again.
  if (!background) background = GameObjectEx::CreateInstance(dynamic_cast<SceneObject*>(asset), path);
  if (!background) return;
  Transform& place = background->transform();
  Transform* const behind = transform().Find("sce_summon_bg");
  place.SetParent(behind ? behind : &transform(), false);
  place.localPosition = {};
  place.localRotation = {};
  place.localScale = engine::kOne;
  // A background that arrives after another was asked for is kept, but stays hidden.
  background->SetActive(path == background_);
  // Several requests for one background end together: the first shows it.
  if (path == background_ && object().active()) PlayShowEffect();
}

// Leaves effect_ and callBack_ alone, so that PlayShowEffect can call it first and still use both.
void AvatarHeroSummonScene::HideShowEffects() {
  if (timer_) TimerManager::GetInstance().RemoveTimerTask(std::exchange(timer_, nullptr));
  for (const auto& effect : _showEffectList) {
    if (effect) effect->object().SetActive(false);
  }
}

void AvatarHeroSummonScene::PlayShowEffect() {
  HideShowEffects();
  // Without an effect the callback runs at once, with no delay. It is taken out of the member
  // first, so it runs once, and a request made inside it keeps its own callback.
  if (!effect_) return std::exchange(callBack_, nullptr)();
  GameDebugLog::LogWarning("【开始播放特效】");
  if (delayShowEffectTime < 0.001f) return Reveal();  // no timer is that short
  timer_ = TimerManager::GetInstance().AddTimerTask(
      delayShowEffectTime, delayShowEffectTime, nullptr, nullptr,
      VoidDelegateWithObj::While(this, [this](const core::Value&) { Reveal(); }));
}
void AvatarHeroSummonScene::Reveal() {
  // The timer has fired, so its handle is dropped before the callback can start a new request.
  timer_ = nullptr;
  GameDebugLog::LogWarning("【开始播放英雄出生】");
  if (effect_) {
    effect_->object().SetActive(true);
    effect_->Play();
  }
  std::exchange(callBack_, nullptr)();
}

void AvatarHeroSummonScene::SetInEffectActive(bool bActive) {
  if (inEffectObj) inEffectObj->SetActive(bActive);
}

void AvatarHeroSummonScene::PlayCameraAnimation(const std::string& name) {
  // Shared by clips already on the player and clips just loaded; a wrong asset or a missing player
  // ends it quietly.
  const auto play = [this](const std::string&, engine::Object* asset) {
    auto* const clip = dynamic_cast<engine::AnimationClip*>(asset);
    if (!clip || !cameraAnimation) return;
    cameraAnimation->playAutomatically = false;
    cameraAnimation->Add(*clip);
    cameraAnimation->SetDefaultClip(*clip);
    cameraAnimation->Stop();
    cameraAnimation->Play(clip->name);
    // Applies the first frame now instead of at the next update.
    cameraAnimation->Evaluate(0);  // nobody sees the camera at rest before
  };
  const engine::AnimationState* const known = cameraAnimation ? cameraAnimation->Find(name) : nullptr;
  if (known && known->clip) return play(name, known->clip.get());
  AssetManager::GetInstance().LoadAsync("Camera/" + name, LoadComplete::While(this, play));
}
void AvatarHeroSummonScene::ResetCamera() {
  if (!cameraAnimation || !avatarCamera()) return;
  // Stops the clip first, as it would otherwise write over the restored pose.
  cameraAnimation->Stop();
  avatarCamera()->transform().localPosition = cameraPosition_;
  avatarCamera()->transform().localRotation = cameraRotation_;
}
