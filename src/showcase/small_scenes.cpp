/*
 * Plays effects on the artifact and crystal stages and passes taps on the monopoly stage to the
 * scripts of its fields. The avatar classes only look up their stage by type and forward the call;
 * while the stage is not there, or is of another type, the call does nothing.
 */
#include "showcase/small_scenes.h"

#include "render/effects/particle_manager.h"
#include "script/behaviour/lua_behaviour.h"
#include "showcase/hero/hero_variants.h"

using namespace Game::Common;

void ArtifactEffectScene::PlayEffect(const std::string& effectName, float duration, Finished onFinish) {
  Transform* const place = PlaceOf(0);
  // Without a place, or without an effect below, onFinish is not called.
  if (!place) return;
  const int layer = place->object().layer;
  ParticleInstance* const effect =
      ParticleManager::GetInstance().GetParticleInstance(effectName, EParticleType::Player, layer);
  if (!effect) return;
  effect->object().SetLayerOfAll(layer);
  effect->SetSimulateTimeScale(1);
  effect->SetDuration(duration);
  // The handler is added before Play, so that it cannot miss the end.
  effect->OnParticleEnd.Add(std::move(onFinish));
  Transform& shown = effect->transform();
  // The parent is set first, because the local values after it are relative to the place: zero
  // offset, no rotation and scale 1 put the effect exactly there.
  shown.SetParent(place, false);
  shown.localPosition = {};
  shown.localRotation = {};
  shown.localScale = engine::kOne;
  effect->Play();
}
void ArtifactEffectSceneAvatar::PlayEffect(const std::string& effectName, float duration,
                                           ArtifactEffectScene::Finished onFinish) {
  if (auto* const scene = avatarScene<ArtifactEffectScene>()) {
    scene->PlayEffect(effectName, duration, std::move(onFinish));
  }
}

void AvatarMonopolyScene::OnCreate() {
  AvatarScene::OnCreate();
  onPressDown.Add([](SceneObject&, Vector3) {});  // clicks need a press
  onClick.Add([](SceneObject& clicked) {
    // The script is looked for on the clicked object itself, and objects without one ignore the
    // tap.
    if (auto* const field = clicked.Get<script::LuaBehaviour>()) field->OnClicked(clicked);
  });
}

namespace Game::Logic::Crystal {

void CrystalAvatarScene::PlayEffect(bool isSelected) {
  // clickEffect is optional; its own object is what gets shown or hidden.
  if (!clickEffect) return;
  const Ptr<SceneObject> shown = &clickEffect->object();
  isSelected ? PlayStageEffect(shown, clickEffect) : HideStageEffect(shown, clickEffect);
}
void CrystalAvatarScene::PlayLoopEffect() {
  if (loopEffectObj) loopEffectObj->SetActive(true);
}
void CrystalAvatarScene::StopLoopEffect() {
  if (loopEffectObj) loopEffectObj->SetActive(false);
}

void CrystalSceneAvatar::PlayEffect(bool isSelected) {
  if (auto* const scene = avatarScene<CrystalAvatarScene>()) scene->PlayEffect(isSelected);
}
void CrystalSceneAvatar::PlayLoopEffect() {
  if (auto* const scene = avatarScene<CrystalAvatarScene>()) scene->PlayLoopEffect();
}
void CrystalSceneAvatar::StopLoopEffect() {
  if (auto* const scene = avatarScene<CrystalAvatarScene>()) scene->StopLoopEffect();
}

}  // namespace Game::Logic::Crystal
