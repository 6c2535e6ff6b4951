#include "world/scene/world_boss_manager.h"

#include "common/pools/pool_manager.h"
#include "common/settings/layer_define.h"
#include "engine/scene/scene.h"
#include "entity/i_entity_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"
#include "script/host/call.h"
#include "world/camera/tp_camera.h"
#include "world/scene/world_boss_scene_camera.h"

namespace Game::Common {
namespace {

using Logic::Entity::ActorInstance;
using Pool::EPoolType;
using Pool::PoolManager;

template <class Use>
void WithCamera(Use&& use) {
  if (auto* const camera = engine::Scene::FindComponent<WorldBossSceneCamera>()) use(*camera);
}

}  // namespace

void WorldBossManager::InitCamera() {
  TPCamera& camera = TPCamera::GetInstance();
  camera.SetCameraView(TPCamera::ECameraView::JourneyView);
  camera.SetActive(false);
}

void WorldBossManager::GetAvaterModelFromPool() {
  if (IEntityManager::current) IEntityManager::current->RemoveAllEntity();
  ReturnHeldModel();
  const auto row = bossModelId_ < 1 ? nullptr : script::FindRow<Config::ConfModel>(bossModelId_);
  if (!row) return;
  heldName_ = row->model_name();
  heldModel_ = PoolManager::GetInstance().GetObject(EPoolType::Hero, heldName_);
}

void WorldBossManager::ReturnHeldModel() {
  if (heldModel_) PoolManager::GetInstance().ReturnObject(EPoolType::Hero, heldName_, heldModel_.get());
  heldModel_ = nullptr;
}

void WorldBossManager::CreateBoss(int modelId, const std::string& animationClip, bool first, VoidDelegate callBack) {
  if (modelId == bossModelId_ && actorInstance_) return;
  ReturnHeldModel();
  if (actorInstance_) {
    if (actorInstance_->templateId() == modelId) return;
    RemoveActor();
  }
  std::vector<std::string> preload = {StandAnimationClipName};
  if (first) preload.push_back(animationClip);
  const auto made = IActorManager::current ? IActorManager::current->CreateActorInstance(
                                                 modelId, preload, LayerDefine::PlayerLayer, false, false)
                                           : engine::Ptr<IActorInstance>();
  actorInstance_ = dynamic_cast<ActorInstance*>(made.get());
  bossModelId_ = modelId;
  if (actorInstance_) {
    engine::Transform& place = actorInstance_->transform();
    place.SetPosition({});
    place.SetEulerAngles({0, -90, 0});
    actorInstance_->AddLoadedCallBack([=](ActorInstance& boss) {
      boss.PlayAnimation(first ? animationClip : StandAnimationClipName);
      if (first) boss.QueueAnimation(StandAnimationClipName);
      callBack();
    });
  }
  SetDisplayEffectActive(true);
}

void WorldBossManager::RemoveActor() {
  IActorManager::Remove(actorInstance_);
  actorInstance_ = nullptr;
}
void WorldBossManager::DestroyBoss() {
  RemoveActor();
  SetDisplayEffectActive(false);
}

void WorldBossManager::SetDisplayEffectActive(bool bActive) {
  if (bActive && !displayEffect_) {
    // It may be hidden, and only its scene is sure to be found.
    engine::SceneObject* const root = engine::Scene::Find("SceneRoot");
    auto* const effect =
        root ? root->transform().Find(std::string_view(DisplayEffectPath).substr(sizeof "SceneRoot")) : nullptr;
    if (effect) displayEffect_ = &effect->object();
  }
  if (displayEffect_) displayEffect_->SetActive(bActive);
}

void WorldBossManager::PlayStandAnimation() {
  if (actorInstance_) actorInstance_->PlayAnimation(StandAnimationClipName);
}

void WorldBossManager::SetToFirstFrame() {
  WithCamera([](WorldBossSceneCamera& camera) { camera.SetToFirstFrame(); });
}
void WorldBossManager::SetToLastFrame() {
  WithCamera([](WorldBossSceneCamera& camera) { camera.SetToLastFrame(); });
}
void WorldBossManager::PlayeAnimation() {
  WithCamera([](WorldBossSceneCamera& camera) { camera.PlayCameraAnimation(); });
}
void WorldBossManager::CameraSetActive(bool state) {
  WithCamera([&](WorldBossSceneCamera& camera) { camera.CameraSetActive(state); });
}

int WorldBossUtil::GetFeatureId() {
  return script::Call<int>("WorldBossUtil.GetFeatureId").value_or(0);
}

}  // namespace Game::Common
