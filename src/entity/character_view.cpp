#include "common/events/client_event_manager.h"
#include "common/objects/object_common.h"
#include "common/settings/global_define.h"
#include "common/settings/layer_define.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/character_materials.h"
#include "entity/fsm/character_state.h"
#include "entity/fsm/character_state_hit.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/view/character_instance.h"
#include "resources/loader_status.h"
#include "world/scene/map_manager.h"

// What a character asks of its view.
namespace Game::Logic::Entity {
namespace {

using Common::ClientEventManager;
using Common::LayerDefine;
using Common::ObjectCommon;
using Map = Common::MapManager;

/// A hit shows at once; other animations fade into each other.
float Transition(FSM::CharacterStateID id, float seconds = 0.15f) {
  return id == FSM::CharacterStateID::HIT ? 0 : seconds;
}

bool IsPreloadedAnyway(const std::string& name) {
  return name.empty() || name == "stand" || name == "run";
}

}  // namespace

void CharacterEntity::CreateActorInstance() {
  std::vector<std::string> animations{GetAnimationName(ID::STAND_BATTLE)};
  if (creatureType_ != ECreatureType::GiantSnake) animations.push_back("run");
  using enum Common::EPriorityLevel;
  if (!TakeActorInstance(animations, fightGroup == EFightGroup::ATTACKER ? Urgent : Medium)) return;
  actor_->SetVisible(IsShowInScene());
  if (Map::HasInstance() && Map::GetInstance().sceneType() == Common::ESceneType::SCENE_TYPE_COUNT_MASTER) {
    actor_->AddCharacterControllerComponent();
    actor_->SetControllerBound(radius(), height());
  }
  OnBlackShadow(Common::GlobalDefine::BALCK_SHADOW_NAME);
}
bool CharacterEntity::TakeActorInstance(const std::vector<std::string>& animations, Common::EPriorityLevel level) {
  if (actor_ || !IActorSource::current) return false;
  actor_ = IActorSource::current->CreateActorInstance(modelId_, animations, actorInstanceSys_, level);
  if (!actor_) return false;
  actor_->creatureType = creatureType_;
  actor_->entityId = entityId_;
  actor_->object().SetLayerOfAll(GetLayerMask());
  actor_->object().name = std::to_string(entityId_);
  if (auto* const character = dynamic_cast<CharacterInstance*>(actor_.get())) {
    character->characterRadius = radius();
    character->group = fightGroup;
  }
  return true;
}

void CharacterEntity::ClearActorInstance() {
  if (!actor_) return;
  ExitMaterialFade();
  RestoreMaterial();
  RevertMaterial();
  materials_ = nullptr;
  FSM::CharacterStateHit::RestoreHightList(*this);
  ClearEffects();
  const bool keep = fightGroup == EFightGroup::ATTACKER || creatureType_ == ECreatureType::WorldBoss ||
                    creatureType_ == ECreatureType::TowerDefense;
  if (IActorSource::current && IsShowInScene()) {
    IActorSource::current->RemoveInstance(*actor_, keep);
  } else {
    actor_->object().Destroy();
  }
  actor_ = nullptr;
}
void CharacterEntity::InitNavMeshAgent() {
  if (actor_) actor_->InitNavMeshAgent(radius(), height(), runSpeed());
}

void CharacterEntity::OnModelLoaded(ActorInstance&) {
  if (!actor_) return;
  actor_->rootTrans().SetPosition(position);
  SetSignature();
  if (currentStateId() != ID::BORN) PlayAnimation();
  actor_->object().SetLayerOfAll(GetLayerMask());
  if (!Map::HasInstance() || !Map::GetInstance().IsFightScene()) return;
  if (auto* const view = dynamic_cast<CharacterInstance*>(actor_.get())) view->InitBottomEffect();
  for (const std::string& name : preloadAnimations_) actor_->AsyncLoadAnimation(name);
}

engine::Transform* CharacterEntity::tran() const {
  return actor_ ? &actor_->rootTrans() : nullptr;
}
engine::Transform* CharacterEntity::pivotTran() {
  if (!pivot_ && actor_) {
    pivot_ = &actor_->object().AddChild("pivot").transform();
    pivot_->localPosition = {0, 1, 0};
  }
  return pivot_.get();
}
bool CharacterEntity::IsPrepared() const {
  return actor_ && actor_->IsReady();
}
bool CharacterEntity::IsModelShow() const {
  return actor_ && actor_->object().active();
}
engine::Transform* CharacterEntity::GetBoneByIndex(int index) {
  return actor_ ? actor_->GetBoneByIndex(index, true, false) : nullptr;
}
engine::Transform* CharacterEntity::GetBoneByHashName(int hash) {
  return actor_ ? actor_->GetBoneByNameHash(hash, false) : nullptr;
}

void CharacterEntity::Show(EntityShowState state, bool hideHeadInfo) {
  auto& events = ClientEventManager::GetInstance();
  if (state == EntityShowState::ShowMode || state == EntityShowState::ShowFull) {
    ShowActor();
    events.PushEvent(Common::GEAddHeadInfo, {entityId_});
  } else if (state == EntityShowState::Hide) {
    HideActor();
    events.PushEvent(hideHeadInfo ? Common::GEHideHeadInfo : Common::GEShowHeadInfo, {entityId_});
  }
  EntityBase::Show(state, hideHeadInfo);
  if (actor_) actor_->SetVisible(state == EntityShowState::ShowFull);
}
void CharacterEntity::ShowActor() {
  if (!actor_) return;
  actor_->object().SetActive(true);
  actor_->SetVisible(true);
  actor_->ResetAnimationCullType();
}
void CharacterEntity::HideActor() {
  if (!actor_) return;
  actor_->object().SetActive(false);
  actor_->StopAnimation();
}

void CharacterEntity::OnFreezeFrame(float simulateTimeScale) {
  if (actor_) {
    ObjectCommon::SetObjectAndChildrenLayerEx(&actor_->object(), LayerDefine::PlayerLayer,
                                              LayerDefine::FreezeFramePlayerLayer);
    ObjectCommon::SetObjectAndChildrenLayerEx(&actor_->object(), LayerDefine::FightEffect,
                                              LayerDefine::FreezeFrameEffectLayer);
    actor_->SimulateTimeScale(simulateTimeScale);
  }
  simulateTimeScale_ = simulateTimeScale;
  if (auto* const state = stateManager_->GetCurrentState()) state->OnFreezeFrame();
}
void CharacterEntity::OnUnfreezeFrame() {
  if (actor_) {
    ObjectCommon::SetObjectAndChildrenLayerEx(&actor_->object(), LayerDefine::FreezeFramePlayerLayer,
                                              LayerDefine::PlayerLayer);
    ObjectCommon::SetObjectAndChildrenLayerEx(&actor_->object(), LayerDefine::FreezeFrameEffectLayer,
                                              LayerDefine::FightEffect);
    actor_->SimulateTimeScale(0);
  }
  simulateTimeScale_ = 0;
  if (auto* const state = stateManager_->GetCurrentState()) state->OnUnfreezeFrame();
}

std::string CharacterEntity::GetAnimationName(ID state) const {
  const auto& names = isInBuffAni_ ? buffAniDic_ : stateAnimations_;
  const auto found = names.find(state);
  return found == names.end() ? "" : found->second;
}
void CharacterEntity::PlayAnimation() {
  PlayAnimation(GetUseStateID(currentStateId()), false, 0.15f);
}
void CharacterEntity::PlayAnimation(ID id, bool restart, float transSeconds) {
  const std::string name = id == ID::NONE ? "" : GetAnimationName(id);
  if (name.empty()) return;
  PlayAnimation({.name = name, .transitionSeconds = Transition(id, transSeconds), .restart = restart}, {});
}
void CharacterEntity::PlayAnimation(const std::string& name) {
  if (isVisible_) PlayAnimation({.name = name}, {});
}
void CharacterEntity::PlayAnimation(const AnimationParameter& param, const AnimationParameter& petParam) {
  if (actor_) actor_->PlayAnimation(param, petParam);
}
void CharacterEntity::QueueAnimation() {
  QueueAnimation(currentStateId());
}
void CharacterEntity::QueueAnimation(ID id) {
  const std::string name = id == ID::NONE ? "" : GetAnimationName(id);
  if (!name.empty()) QueueAnimation(QueueAnimationParameter{.name = name, .transitionSeconds = Transition(id)});
}
void CharacterEntity::QueueAnimation(const std::string& name) {
  if (!name.empty()) QueueAnimation(QueueAnimationParameter{.name = name});
}
void CharacterEntity::QueueAnimation(const QueueAnimationParameter& param) {
  if (actor_ && isVisible_) actor_->QueueAnimation(param);
}
void CharacterEntity::PauseAnimation(bool pause) {
  if (actor_) actor_->Pause(pause);
}
void CharacterEntity::PlayAnimationWhenShow() {
  if (actor_) actor_->PlayAnimationWhenShow();
}
bool CharacterEntity::IsAnimationPlaying(const std::string& name) const {
  return actor_ && actor_->IsPlaying(name);
}

void CharacterEntity::SwitchBuffAniState(bool isBuffAni, std::map<ID, std::string> buffAniDic) {
  isInBuffAni_ = isBuffAni;
  buffAniDic_ = std::move(buffAniDic);
  const std::string name = actor_ ? GetAnimationName(GetUseStateID(currentStateId())) : "";
  if (name.empty()) return;
  AnimationParameter present = actor_->nowAniParamter;  // goes on as it was asked for, under the other name
  present.name = name;
  PlayAnimation(present, {});
}
void CharacterEntity::AddPreloadAnimation(const std::string& name) {
  if (IsPreloadedAnyway(name) || std::ranges::find(preloadAnimations_, name) != preloadAnimations_.end()) return;
  preloadAnimations_.push_back(name);
}

}  // namespace Game::Logic::Entity
