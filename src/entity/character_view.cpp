/*
 * Creates, shows, swaps and removes the actor that stands for a character on the screen. The actor
 * may exist before its model has loaded, so much of the setup is done or repeated in
 * OnModelLoaded. An outfit leads to a model id, then to new animation states, a changed avatar and
 * renewed skills, in that order. Many methods accept that there is no actor and then do nothing or
 * return null.
 */
#include "common/events/notices.h"
#include "common/objects/object_common.h"
#include "common/settings/layer_define.h"
#include "common/state/present_map.h"
#include "engine/graphics/camera.h"
#include "entity/actor_instance.h"
#include "entity/character_animations.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "entity/character_materials.h"
#include "entity/character_skills.h"
#include "entity/fsm/character_state.h"
#include "entity/fsm/character_state_hit.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/view/character_instance.h"
#include "resources/assets/loader_status.h"
#include "script/config/hero_outfit_sheets.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"

// What a character asks of its view, and which model that has.
namespace Game::Logic::Entity {

using Common::LayerDefine;
using Common::ObjectCommon;
using script::FindRow;

void CharacterEntity::CreateActorInstance() {
  std::vector<std::string> animations{animations_->NameOf(ID::STAND_BATTLE)};
  // A giant snake is not asked for a run animation.
  if (creatureType_ != ECreatureType::GiantSnake) animations.push_back("run");
  using enum Common::EPriorityLevel;
  // False also when there is an actor already, so its setup is not done twice.
  if (!TakeActorInstance(animations, fightGroup == EFightGroup::ATTACKER ? Urgent : Medium)) return;
  // The actor is there at once, even if its model is still to come; visibility is set on it
  // without waiting.
  actor_->SetVisible(IsShowInScene());
  if (Common::presentMap.IsCountMaster()) {
    actor_->AddCharacterControllerComponent();
    actor_->SetControllerBound(radius(), height());
  }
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
  // Materials and effects are cleared even without an actor, and before the actor they may belong
  // to goes.
  materials_->Clear();
  effects_->Clear();
  if (!actor_) return;
  FSM::CharacterStateHit::RestoreHightList(*this);
  const bool keep = fightGroup == EFightGroup::ATTACKER || creatureType_ == ECreatureType::WorldBoss ||
                    creatureType_ == ECreatureType::TowerDefense;
  // An actor shown in the scene goes back to its source, with the wish to keep it for attackers,
  // world bosses and tower defense. Otherwise its object is destroyed.
  if (IActorSource::current && IsShowInScene()) {
    IActorSource::current->RemoveInstance(*actor_, keep);
  } else {
    actor_->object().Destroy();
  }
  // Must be empty afterwards, or TakeActorInstance would refuse to create another.
  actor_ = nullptr;
}
void CharacterEntity::InitNavMeshAgent() {
  if (actor_) actor_->InitNavMeshAgent(radius(), height(), runSpeed());
}

void CharacterEntity::OnModelLoaded(ActorInstance&) {
  // The actor may have been cleared before the load was reported.
  if (!actor_) return;
  actor_->rootTrans().SetPosition(position);
  SetSignature();
  // A character that is being born is left alone here; its animation is not started.
  if (const ID state = currentStateId(); state != ID::BORN) {
    animations_->Play();
    if (currentStateId() != state) animations_->Play();  // what it played before has ended, and the state with it
  }
  // Repeats the layer set at creation, since the loaded model may have brought objects that were
  // not there then.
  actor_->object().SetLayerOfAll(GetLayerMask());
  if (!Common::presentMap.isFight) return;
  if (auto* const view = dynamic_cast<CharacterInstance*>(actor_.get())) view->InitBottomEffect();
  animations_->LoadNoted();
}

engine::Transform* CharacterEntity::tran() const {
  return actor_ ? &actor_->rootTrans() : nullptr;
}
engine::Transform* CharacterEntity::pivotTran() {
  // Made on the first call, one unit above the actor's object, and reused after that.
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
  // Both modes make the object active, but the last line of this method leaves only ShowFull
  // visible. States other than these and Hide merely lose their visibility.
  if (state == EntityShowState::ShowMode || state == EntityShowState::ShowFull) {
    ShowActor();
    Common::AddHeadInfo.Push(entityId_, {}, nullptr);
  } else if (state == EntityShowState::Hide) {
    HideActor();
    (hideHeadInfo ? Common::HideHeadInfo : Common::ShowHeadInfo).Push(entityId_);
  }
  EntityBase::Show(state, hideHeadInfo);
  // Has to follow ShowActor, which makes the actor visible in either mode.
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
    // Body and effects have a freeze layer each. OnUnfreezeFrame names the same pairs the other
    // way round, so a change here needs one there.
    ObjectCommon::SetObjectAndChildrenLayerEx(&actor_->object(), LayerDefine::PlayerLayer,
                                              LayerDefine::FreezeFramePlayerLayer);
    ObjectCommon::SetObjectAndChildrenLayerEx(&actor_->object(), LayerDefine::FightEffect,
                                              LayerDefine::FreezeFrameEffectLayer);
    actor_->SimulateTimeScale(simulateTimeScale);
  }
  // Stored even without an actor, and before the state is told, so that the state finds the new
  // scale.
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
  // A scale of 0 stands for no freeze, in the character as in the actor.
  simulateTimeScale_ = 0;
  if (auto* const state = stateManager_->GetCurrentState()) state->OnUnfreezeFrame();
}

// --- Outfits --------------------------------------------------------------------------------------------------

void CharacterEntity::ResetCharacterOutfit(int heroOutfitId) {
  if (heroOutfitId == heroOutfitId_) return;
  if (heroOutfitId > 0) {
    const auto outfit = FindRow<Config::ConfHeroOutfit>(heroOutfitId);
    // An unknown outfit changes nothing, and the old id stays, so the same request is looked up
    // again next time.
    if (!outfit) return;
    if (outfit->model_id() > 0) {
      heroOutfitId_ = heroOutfitId;
      return TakeModel(outfit->model_id(), outfit->fsm_id());
    }
  }
  // Reached for no outfit, and for one without a model of its own. The id is noted in both cases,
  // but the hero's model is taken.
  heroOutfitId_ = heroOutfitId;
  const auto hero = FindRow<Config::ConfHero>(templateId_);
  if (hero && hero->model_id() > 0) TakeModel(hero->model_id(), hero->fsminfo_id());
}
void CharacterEntity::TakeModel(int modelId, int fsmId) {
  if (modelId == modelId_ || !FindRow<Config::ConfModel>(modelId)) return;
  // The states must be taken before the model changes, because ResetChangeModel asks them for the
  // name of the standing animation. The skills come last, to be built for the new model.
  if (fsmId > 0) animations_->TakeStates(fsmId, false);
  ResetChangeModel(modelId);
  skills_->OnModelChanged();
}

void CharacterEntity::ResetChangeModel(int changeId) {
  auto* const view = dynamic_cast<CharacterInstance*>(actor_.get());
  if (!view || changeId == view->templateId() || !FindRow<Config::ConfModel>(changeId)) return;
  modelId_ = changeId;
  effects_->Play("fx_nm_shengji");
  // In a state without an animation it stands.
  const std::string stand = animations_->NameOf(ID::STAND_BATTLE), run = "run";
  // Picks what plays first. If the present state has no animation and standing has one, it stands;
  // otherwise it starts with "run", until OnModelLoaded plays what the state asks for.
  const bool stands = animations_->NameOf(CharacterAnimations::InBattle(currentStateId())).empty() && !stand.empty();
  view->ChangeAvatorObj(changeId, {stand, run}, stands ? stand : run);
  view->AddLoadedCallBack(engine::Bind<&CharacterEntity::OnModelLoaded>(this));  // it does what the state asks for
}

}  // namespace Game::Logic::Entity
