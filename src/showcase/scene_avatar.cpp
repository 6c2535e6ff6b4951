/*
 * Opens, shows, hides and disposes the stage behind a panel, and puts figures on it. Panels with
 * the same path share a stage and find each other through the static all_. Open lists the panel
 * there and stores its opening number; hiding and disposing read the numbers of the others, so
 * that a stage somebody else still uses is kept.
 */
#include "showcase/scene_avatar.h"

#include "common/settings/layer_define.h"
#include "entity/view/actor_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"
#include "showcase/avatar_scene_manager.h"

using Game::Logic::Entity::ActorInstance;
using Game::Logic::Entity::ActorManager;

void SceneAvatar::OnDestroy() {
  // all_ is static and outlives this component, so its entry must go, together with those already
  // null.
  std::erase_if(all_, [this](const auto& each) { return !each || each.get() == this; });
  DisposeAvatarScene();
  DestroyLoadingUI();
}

bool SceneAvatar::LoadAvatarScene() {
  Open(engine::Bind<&SceneAvatar::OnOpened>(this));
  return true;
}
void SceneAvatar::Open(Action complete) {
  // DisposeAvatarScene works on opened_, so it has to run before opened_ takes the new path.
  if (!opened_.empty() && opened_ != avatarScenePrefabPath) DisposeAvatarScene();  // a script has chosen another one
  // opened_ stays set after a disposal, so opening again adds no second entry.
  if (opened_.empty()) all_.emplace_back(this);
  opened_ = avatarScenePrefabPath;
  auto& stages = AvatarSceneManager::GetInstance();
  opening_ = stages.OpeningOf(stages.OpenAvatarScene(opened_, bManager, 0, std::move(complete)));
}
void SceneAvatar::OnOpened() {
  OnCreateAvatarScene();
  // The callback is taken out before it runs, so one that it sets anew is kept for the next
  // opening.
  std::exchange(OnLoadAvatarSceneComplete, nullptr)();
}

// The qualified call passes by overrides of HideAvatarScene. Hidden panels count here too, unlike
// when hiding, since they may be shown again.
void SceneAvatar::DisposeAvatarScene() {
  SceneAvatar::HideAvatarScene();
  if (AvatarSceneManager::HasInstance() && OpeningOfOthers(false) == 0) {
    AvatarSceneManager::GetInstance().DisposeScene(opened_);
  }
}
void SceneAvatar::ShowAvatarScene() {
  Open({});
}
void SceneAvatar::HideAvatarScene() {
  if (!AvatarSceneManager::HasInstance()) return;
  auto& stages = AvatarSceneManager::GetInstance();
  // Another visible panel still uses the stage, so it goes back to that one's opening instead of
  // closing: with others at 3 and 7, to 7.
  if (const int opening = OpeningOfOthers(true)) return stages.MoveBack(opened_, opening);
  stages.CloseAvatarScene(opened_);
  stages.ReturnToLast();
}

int SceneAvatar::OpeningOfOthers(bool shown) const {
  int last = 0;
  for (const Ptr<SceneAvatar>& other : all_) {
    const bool shares = other && other.get() != this && other->opened_ == opened_;
    if (shares && (!shown || other->activeAndEnabled())) last = std::max(last, other->opening_);
  }
  return last;
}

AvatarScene* SceneAvatar::FindScene() const {
  if (!AvatarSceneManager::HasInstance()) return nullptr;
  return AvatarSceneManager::GetInstance().GetAvatarScene(avatarScenePrefabPath);
}

void SceneAvatar::CreateLoadingUI() {
  if (!loadingTemplate || loadingUI) return;
  loadingUI = &engine::Scene::Clone(*loadingTemplate, &object());
  loadingUI->transform().localScale = avtarScale;
  loadingUI->transform().localPosition = autoSetLoadingPos ? Vector3() : Vector3{loadingX, loadingY, 0};
}
void SceneAvatar::DestroyLoadingUI() {
  if (loadingUI) loadingUI->Destroy();
  loadingUI = nullptr;
}

void SceneAvatar::ShowAvatarAtFormationPos(ActorInstance& actorInstance, int formationPos, bool bEnemy, int layer,
                                           float modelScale) {
  const AvatarScene* const scene = avatarScene();
  const engine::Transform* const place = scene ? scene->PlaceOf(formationPos, bEnemy) : nullptr;
  if (!place) return;
  const auto model = script::FindRow<Game::Config::ConfModel>(actorInstance.templateId());
  if (customScale == 0) customScale = 1;
  // With customScale 0, ui_scale 1.5 and modelScale 2 the factor is 1 * 1.5 * 2 = 3, and a place
  // scaled by 0.5 gives 1.5. Without a row ui_scale counts as 1.
  const float scale = customScale * (model ? model->ui_scale() : 1) * modelScale;
  actorInstance.SetScale(place->localScale * scale);
  // The argument is only compared: any value but DefaultLayer means the layer of the place.
  if (layer != Game::Common::LayerDefine::DefaultLayer) actorInstance.object().layer = place->object().layer;
  actorInstance.transform().SetPosition(place->position());
  actorInstance.transform().SetRotation(place->rotation());
}

ActorInstance* SceneAvatar::CreateActor(int templateId, const std::vector<std::string>& preloadAnimation, int layer,
                                        bool highQuality, bool useHDModel) {
  const auto made =
      ActorManager::GetInstance().CreateActorInstance(templateId, preloadAnimation, layer, highQuality, useHDModel);
  return dynamic_cast<ActorInstance*>(made.get());
}
void SceneAvatar::RemoveActor(const Ptr<ActorInstance>& actor, bool cache) {
  Game::Common::IActorManager::Remove(actor, cache);
}
void SceneAvatar::RemoveActors(std::vector<Ptr<ActorInstance>>& actors) {
  // The caller's list is already empty when the first removal runs.
  for (const auto& actor : std::exchange(actors, {})) RemoveActor(actor);
}
