/*
 * Turns a template id into a model in the scene and later returns the model to its pool or
 * destroys it. The id gives a ConfModel row, the row gives names, and FindModel takes a pooled
 * model or sets up a load. Either way the view then waits in the entity manager's tick list, and
 * CreateInstanceActor finishes the work through ResetActor. StopLoading can break this chain at
 * each waiting stage, and must run before another model is begun.
 */
#include "entity/view/character_instance.h"

#include "common/log/game_debug_log.h"
#include "common/objects/game_object_ex.h"
#include "common/settings/global_define.h"
#include "common/settings/layer_define.h"
#include "core/utf8.h"
#include "engine/animation/animator.h"
#include "entity/entity_manager.h"
#include "entity/view/actor_manager.h"
#include "entity/view/actor_res_data.h"
#include "entity/view/animation_control.h"
#include "entity/view/role_pet.h"
#include "render/effects/particle_instance.h"
#include "render/quality/game_quality_base.h"
#include "resources/assets/asset_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"

// How a view comes to its model. Its effects are in character_effects.cpp, its body is in character_body.cpp.
namespace Game::Logic::Entity {

using Common::AssetManager;
using Common::GameDebugLog;
using Common::GlobalDefine;
using Common::LayerDefine;
using Config::ConfModel;
using Pool::PoolManager;

// Defined here, where ActorResData is a complete type; the header only declares it.
CharacterInstance::CharacterInstance() = default;
CharacterInstance::~CharacterInstance() = default;

void CharacterInstance::InitInstance(int templateId, bool isVisible,
                                     const std::vector<std::string>& forcePreloadAnimation, bool actorInstanceSys,
                                     Common::EPriorityLevel level, bool highQuality, bool useHDModel) {
  ActorInstance::InitInstance(templateId, isVisible, forcePreloadAnimation, actorInstanceSys, level, highQuality,
                              useHDModel);
  // These two must be set before CreateAvatarObj, which can start the load that reads them.
  actorInstanceSys_ = actorInstanceSys;
  resLevel_ = level;
  group = Common::EFightGroup::NONE;
  characterRadius = 0;
  CreateAvatarObj();
}

void CharacterInstance::CreateAvatarObj() {
  const auto row = script::FindRow<ConfModel>(templateId_, false);
  if (!row) {
    // Id 0 stands for a view without a model, so it ends quietly; another id without a row is
    // logged.
    if (templateId_ != 0) {
      GameDebugLog::LogError("CreateAvatarObj : " + std::to_string(templateId_) + " is not exis");
    }
    return;
  }
  isCreateAvatar_ = true;
  TakeNames(*row);
  FindModel();
}

void CharacterInstance::ChangeAvatorObj(int templateId, const std::vector<std::string>& forcePreloadAnimation,
                                        const std::string& playanimation) {
  // Looked up before anything is touched, so an unknown id leaves the present model whole.
  const auto row = script::FindRow<ConfModel>(templateId);
  if (!row) return;
  templateId_ = templateId;
  isCreateAvatar_ = true;
  resourceState_ = EResourceState::NONE;
  m_PreLoadAnimations = forcePreloadAnimation;
  // Cancels the old load first, so its result cannot arrive for the new model. The effects go
  // next, while behaviour_ still points at the old model, because Unbind needs it to lift the
  // spring bone exclusions.
  StopLoading();
  DisposeBindEffect();
  ClearSignatureEffect();
  if (actorObj_) actorObj_->Destroy();
  mAnimation = nullptr;
  mAnimator = nullptr;
  behaviour_ = nullptr;

  if (const auto& control = players_[Models].control) control->ChangePlayModelAnimationClear();
  players_[Pets] = {};
  PreparePet();
  // Comes after PreparePet, so a pet control that exists by then is given the new model's names
  // too.
  TakeNames(*row);
  FindModel();
  PlayAnimation(playanimation);  // whoever hears that the last one makes way may let the view go
}

void CharacterInstance::TakeNames(const Row& row) {
  // The high model is used only if it was asked for and the row names one; otherwise the normal
  // name stands.
  const bool isHigh = useHDModel_ && !row.model_hd_name().empty();
  modelFolder_ = row.model_path();
  modelName_ = isHigh ? row.model_hd_name() : row.model_name();
  // For the folder "role/Knight" this gives "knight", or "knight_g" for the high model. Without a
  // slash, rfind returns npos and npos + 1 wraps to 0, so the whole text is kept.
  modelPathName_ = core::LowerCase(modelFolder_.substr(modelFolder_.rfind('/') + 1)) + (isHigh ? "_g" : "");
  for (const Player& player : players_) {
    if (player.control) player.control->InitAnimationInfo(modelPathName_, modelFolder_ + GlobalDefine::ANIMATION);
  }
}

// --- Loading --------------------------------------------------------------------------------------------------

void CharacterInstance::FindModel() {
  if (!resData_) resData_ = Common::TakePooled<ActorResData>();
  resData_->Clear();
  // On a pool hit the model's path is not added to resData_. The scale and layer are read from the
  // pooled object, which works because DisposeActorObj puts both back before the model is used
  // again.
  actorObj_ = PoolManager::GetInstance().GetObject(poolType, modelName_);
  if (actorObj_) {
    initScale_ = actorObj_->transform().localScale;
    initLayer_ = actorObj_->layer;
    return CreatePetObj(engine::Bind<&CharacterInstance::LoadActorAssets>(this));
  }
  ClearPetObj();
  resData_->AddAssetPath(modelFolder_ + GlobalDefine::PREFAB + modelName_);
  LoadActorAssets();
}

void CharacterInstance::LoadActorAssets() {
  // Drops an earlier batch, so that one load at most is under way for this view.
  StopLoading();
  // With nothing to load, completion is called directly with empty lists. The view still takes its
  // turn in the tick list.
  if (!resData_->IsHaveAsset()) return LoadCompleteCallback({}, {}, {});
  download_.Begin(resData_->assetPaths());
  loaderId_ = AssetManager::GetInstance().LoadBatchAssetAsync(
      resData_->assetPaths(), engine::Bind<&CharacterInstance::LoadCompleteCallback>(this), actorInstanceSys_, true,
      resLevel_);
}

void CharacterInstance::LoadCompleteCallback(const std::vector<std::string>& assetNames,
                                             const std::vector<engine::Ptr<engine::Object>>& assets,
                                             const core::Value& /*args*/) {
  download_.End();
  loaderId_ = 0;
  // The assets are only kept here; the model is made from them when the entity manager calls
  // CreateInstanceActor.
  assetNames_ = assetNames;
  assets_ = assets;
  resData_->Clear();
  EntityManager::GetInstance().AddActorInstanceToTickList(*this);
}

void CharacterInstance::StopLoading() {
  // Find may give null, so both managers are tested before use. The steps cover a batch under way,
  // a place in the tick list, and assets that have come but are not yet used.
  if (auto* const assets = AssetManager::Find()) assets->RemoveBatchCallback(std::exchange(loaderId_, 0));
  if (auto* const entities = EntityManager::Find()) entities->RemoveActorInstanceFromTickList(*this);
  download_.Forget();
  DisposeAsset();
}

void CharacterInstance::CreateInstanceActor() {
  // A model from the pool is already there and only needs setting up. With neither a model nor
  // assets there is nothing to make.
  if (actorObj_) return ResetActor();
  if (assets_.empty()) return;
  const std::string path = assetNames_.front();
  auto* const source = dynamic_cast<engine::SceneObject*>(assets_.front().get());
  if (!source) return GameDebugLog::LogError("load bone failed, => " + path);
  // Read from the template, not the clone, so later changes to the clone cannot alter the values
  // that are restored.
  initScale_ = source->transform().localScale;
  initLayer_ = source->layer;
  actorObj_ = Common::GameObjectEx::CreateInstance(source, path);
  actorObj_->name = source->name;
  actorObj_->transform().SetParent(&transform(), false);
  // Stays inactive until InitActorObj decides, after the pet has been dealt with.
  actorObj_->SetActive(false);
  DisposeAsset();
  CreatePetObj(engine::Bind<&CharacterInstance::ResetActor>(this));
}

// --- The model is there ---------------------------------------------------------------------------------------

void CharacterInstance::ResetActor() {
  // The order matters: InitActorObj finds behaviour_, which the animation and the bound effects
  // are taken from. OnModelLoaded comes last, when these steps are done.
  InitActorObj();
  InitAnimation();
  InitBindEffect();
  SetSpringBonesEnable(GameQualityBase::mQualityLevel > QualityLevelType::Low);
  OnModelLoaded();
}

void CharacterInstance::InitActorObj() {
  if (!actorObj_) return;
  actorObj_->SetActive(isVisible_ && IsModelAndAnmationLoaded());
  AttachChild(&transform(), &actorObj_->transform(), 1);
  // Set after AttachChild, which was given a scale of 1, so the template's own scale is what
  // remains.
  actorObj_->transform().localScale = initScale_;
  behaviour_ = actorObj_->Get<FightObjectBehaviour>();
  const int layer = object().layer;
  // On the default layer the model keeps the layers of its template.
  if (layer == LayerDefine::DefaultLayer) return;
  for (engine::SceneObject* const model : {actorObj_.get(), petObj_.get()}) {
    if (!model) continue;
    model->layer = layer;
    if (auto* const parts = model->Get<FightObjectBehaviour>()) parts->SetAllObjLayer(layer);
  }
}

void CharacterInstance::InitAnimation() {
  if (behaviour_) {
    mAnimation = behaviour_->mAnimation;
    mAnimator = behaviour_->mAnimator;
  }
  // A model whose behaviour offers neither kind of player may still have an Animator of its own.
  if (!mAnimation && !mAnimator && actorObj_) mAnimator = actorObj_->Get<engine::Animator>();
  // Taken out of the member, so a later setup does not load them again.
  const std::vector<std::string> names = std::exchange(m_PreLoadAnimations, {});
  if (!mAnimation) return;  // it cannot play them
  const auto& control = players_[Models].control;
  if (!control) return GameDebugLog::LogError(modelName_ + " _AnimationControl is null");
  for (const std::string& name : names) control->LoadAnimation(name);
  CheckShow();
  // When nothing is playing, the first preloaded animation starts: {"idle", "run"} begins with
  // "idle".
  if (control->GetCurrentAnimation().param.IsNull() && !names.empty()) {
    PlayAnimation({.name = names.front(), .clearQueue = false}, {});
  }
}

void CharacterInstance::testAnimationEvent() {
  GameDebugLog::LogError("trigger testAnimationEvent");
}

// --- Letting go -----------------------------------------------------------------------------------------------

void CharacterInstance::Clear(bool cache) {
  SimulateTimeScale(0);
  StopLoading();
  ReleaseControls();
  // The effects must go before DisposeActorObj, or the clones under the bones would follow the
  // model into the pool. modelName_ is cleared only afterwards, because it is the pool's key.
  DisposeBindEffect();
  DisposeBottomEffect();
  ClearSignatureEffect();
  DisposeActorObj(cache);
  EnableCharacterController(false);
  resData_ = nullptr;
  modelName_.clear();
  isNeedFixAnimation = false;
  ActorInstance::Clear(cache);
}
/// The ring under its feet is no part of it, but is only seen with it.
void CharacterInstance::OnEnable() {
  if (bottomEffect_) bottomEffect_->object().SetActive(true);
}
void CharacterInstance::OnDisable() {
  if (bottomEffect_) bottomEffect_->object().SetActive(false);
}
void CharacterInstance::OnDestroy() {
  DisposeBottomEffect();
}

void CharacterInstance::DisposeActorObj(bool cache) {
  if (!actorObj_) return;
  ClearPetObj();
  engine::SceneObject& model = *std::exchange(actorObj_, nullptr);
  // The model is destroyed when caching is not wanted, the pool is gone, or there is no name to
  // file it under.
  if (!cache || !PoolManager::HasInstance() || modelName_.empty()) return model.Destroy();
  if (ActorManager::HasInstance()) {
    // Moved out from under this view, so that the pooled model does not depend on the view's own
    // object.
    model.transform().SetParent(&ActorManager::GetInstance().rootTransform(), false);
  }
  model.SetLayerOfAll(initLayer_);  // a view on the default layer leaves it as it is
  PoolManager::GetInstance().ReturnObject(poolType, modelName_, &model);
  // FindModel reads this scale as the template's when the model is taken out again.
  model.transform().localScale = initScale_;
}

void CharacterInstance::Show() {
  ActorInstance::Show();
  if (bottomEffect_) bottomEffect_->object().SetActive(true);
}
void CharacterInstance::Hide() {
  ActorInstance::Hide();
  if (bottomEffect_) bottomEffect_->object().SetActive(false);
}

}  // namespace Game::Logic::Entity
