#include "entity/character_entity.h"

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/utils.h"
#include "engine/animation/tween.h"
#include "engine/clock.h"
#include "entity/actor_instance.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_materials.h"
#include "entity/character_sheep_state.h"
#include "entity/entity_hooks.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/i_battle_agent.h"
#include "entity/skill/skill_manager.h"
#include "entity/skill/target_manager.h"
#include "net/proto/fight_report_messages.h"
#include "net/proto/scene_messages.h"
#include "render/effects/particle_instance.h"
#include "script/config/hero_growth_sheets.h"
#include "script/config/hero_outfit_sheets.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"

// How a character is built, lives from frame to frame, and goes.
namespace Game::Logic::Entity {
namespace {

using Common::GameDebugLog;
using script::FindRow;

/// Raw floats come from the server; one that is no number would spread into every distance.
float Finite(float value) {
  return std::isfinite(value) ? value : 0;
}

}  // namespace

CharacterEntity::CharacterEntity() : stateManager_(std::make_unique<FSM::CharacterStateManager>(*this)) {}
CharacterEntity::~CharacterEntity() = default;

bool CharacterEntity::BuildEntity(const PBProto::PBEntity& pbEntity, bool enableAI, bool actorInstanceSys) {
  buffMgr_.reset();  // takes back what buffs have changed
  isVisible_ = true;
  actorInstanceSys_ = actorInstanceSys;
  TakeValues(pbEntity);
  InitSheetData(pbEntity.custom_model_id);
  CreateActorInstance();
  if (actor_) {
    actor_->SetScale(scale_);
    actor_->entityId = entityId_;
    ResetChangeModel(modelId_);  // one that was there may wear something else
    actor_->AddLoadedCallBack(engine::Bind<&CharacterEntity::OnModelLoaded>(this));
  }
  SetPosition(PlaceOf(pbEntity));
  SetDirection(Finite(pbEntity.angle), 0);
  SetServerState(pbEntity.state);
  if (actor_) ShowModelLoading(actor_->templateId());
  if (IsShowInScene()) PrepareToWalk(enableAI);
  buffMgr();
  return true;
}

CharacterEntity::Vector3 CharacterEntity::PlaceOf(const PBProto::PBEntity& pbEntity) {
  const PBProto::PBPosition place = pbEntity.position.value_or(PBProto::PBPosition());
  return {Finite(place.x), Finite(place.y), Finite(place.z)};
}

void CharacterEntity::TakeValues(const PBProto::PBEntity& pbEntity) {
  heroId_ = pbEntity.hero_id;
  entityId_ = pbEntity.entity_id;
  templateId_ = pbEntity.template_id;
  SetScale(pbEntity.scale);
  runSpeed_ = Finite(pbEntity.run_speed);
  modes_ = pbEntity.modes;
  fightGroup = static_cast<EFightGroup>(pbEntity.fight_group);
  isLeader = pbEntity.is_leader;
  creatureType_ = static_cast<ECreatureType>(pbEntity.entity_type);
  hp = pbEntity.hp;
  maxHp = pbEntity.max_hp;
  rage_ = pbEntity.rage;
  maxRage_ = pbEntity.max_rage;
  level = pbEntity.level;
  stage_ = pbEntity.stage;
  attack = Finite(pbEntity.attack);
  assistId_ = pbEntity.assist_id;
  slotId_ = pbEntity.slot_id;
  signatureLevel_ = pbEntity.signature_level;
  isClone = false;
  heroOutfitId_ = pbEntity.outfit_id;
}

void CharacterEntity::ChangeEntity(const PBProto::PBEntity& pbEntity) {
  hp = pbEntity.hp;
  maxHp = pbEntity.max_hp;
  rage_ = pbEntity.rage;
  maxRage_ = pbEntity.max_rage;
  level = pbEntity.level;
  signatureLevel_ = pbEntity.signature_level;
  ResetCharacterOutfit(pbEntity.outfit_id);
  SetSignature();
}

void CharacterEntity::SetSignature() {
  if (signatureLevel_ < 1 || !actor_) return;
  const auto row = FindRow<Config::ConfSignatureLevel>(signatureLevel_);
  if (!row) return;
  const bool isBlackWhite = raceType_ == Common::ERaceType::RACE_TYPE_3 || raceType_ == Common::ERaceType::RACE_TYPE_4;
  actor_->BindSignatureEffect(isBlackWhite ? row->display_level_bw() : row->display_level_rgb());
}

void CharacterEntity::PrepareToWalk(bool enableAI) {
  const bool staysPut = creatureType_ == ECreatureType::GiantSnake || creatureType_ == ECreatureType::TowerDefense;
  if (!staysPut) {
    if (runSpeed_ <= 0 && creatureType_ != ECreatureType::WorldBoss) {
      GameDebugLog::LogError("speed is zero." + std::to_string(templateId_));
    }
    InitNavMeshAgent();
  }
  if (enableAI) InitAIBehavior();
  PlayAnimationWhenShow();
}

void CharacterEntity::InitSheetData(int customModelId) {
  const auto hero = templateId_ == 0 ? nullptr : FindRow<Config::ConfHero>(templateId_);
  if (!hero) return;
  height_ = hero->height();
  radius_ = hero->radius();
  int fsmId = 0;
  if (heroOutfitId_ > 0) {
    if (const auto outfit = FindRow<Config::ConfHeroOutfit>(heroOutfitId_)) {
      fsmId = outfit->fsm_id();
      modelId_ = outfit->model_id();
    }
  }
  if (modelId_ < 1) modelId_ = customModelId >= 1 ? customModelId : hero->model_id();
  headPos = {0, height(), 0};
  headPosOffset = {};
  occupation_ = static_cast<Common::EOccupationType>(hero->job());
  raceType_ = static_cast<Common::ERaceType>(hero->race());
  deleteTime_ = hero->delete_time();
  name_ = hero->short_name();
  BuildFsm(fsmId < 1 ? hero->fsminfo_id() : fsmId, true);
  const int skills = Common::Utils::Utils::GetStageSkillConfKey(hero->root_id(), stage_);
  if (const auto row = FindRow<Config::ConfHeroStageSkill>(skills, false); row && row->skill_active() > 0) {
    SetBuffRageInfo(row->skill_active());
  }
  AddPreloadAnimation(hero->blink_anim());
}

void CharacterEntity::BuildFsm(int fsmId, bool preloadAnimation) {
  if (fsmId == 0) return;
  const auto row = FindRow<Config::ConfFSMInfo>(fsmId, false);
  if (!row) {
    GameDebugLog::LogWarning("创建状态机失败. templateId ID:" + std::to_string(templateId_) +
                             " ConfFSMInfo ID: " + std::to_string(fsmId));
    return;
  }
  stateAnimations_.clear();
  for (const auto& state : row->state_list()) {
    if (!state || state->state_type() <= 0 || state->animation().empty()) continue;
    stateAnimations_[static_cast<ID>(state->state_type())] = state->animation();
    if (preloadAnimation) AddPreloadAnimation(state->animation());
  }
}

void CharacterEntity::OnUpdate(float deltaTime) {
  const float step = simulateTimeScale_ > 0 ? engine::Clock::unscaledDelta() * simulateTimeScale_ : deltaTime;
  UpdateTurn(step);
  stateManager_->Update(step);
  if (skillManager_) skillManager_->Update();
  if (sheepState) sheepState->Update(step);
  UpdateAI();
  UpdateActionQueue(deltaTime);
}

void CharacterEntity::Clear() {
  if (sheepState) sheepState->OnExit();
  OnDeathEvent.Clear();
  OnReliveEvent.Clear();
  OnHPChangeEvent.Clear();
  OnRageChangeEvent.Clear();
  OnExpChangeEvent.Clear();
  OnCastSkillEvent.Clear();
  if (auto* const targets = Skill::TargetManager::Find()) targets->Forget(entityId_);
  Common::ClientEventManager::GetInstance().PushEvent(Common::GERemoveHeadInfo, {entityId_});
  engine::Guard("telling that a character goes", [this] { std::exchange(RemoveShow, nullptr)(this); });
  radius_ = 0;
  // Forced: a character that is thrown back would refuse, and go on as one that lives.
  stateManager_->SetCurrentID(ID::NONE, true);
  engine::Tweens::KillAll(*this);  // that blink and push it
  DestroyLoading();
  if (blackShadow_) blackShadow_->DestroyNow();  // the view may serve another one at once
  ClearActorInstance();
  buffMgr_.reset();
  skillManager_.reset();
  enemyList_.clear();
  preloadAnimations_.clear();
  battleAgent_ = nullptr;
  actionQueue_.clear();
  isShowDebugPosition = false;
  isShowActionNum = true;
  changeAttackParticle = nullptr;
  EntityBase::Clear();
}

void CharacterEntity::InitAIBehavior() {
  battleAgent_ = IBattleAgent::attach(*this);
}

Buff::BuffManager* CharacterEntity::buffMgr() {
  if (!buffMgr_) {
    buffMgr_ = Common::TakePooled<Buff::BuffManager>();
    buffMgr_->Init(*this);
  }
  return buffMgr_.get();
}

}  // namespace Game::Logic::Entity
