/*
 * Builds a character from a server message, moves it on from frame to frame and takes it apart
 * again. BuildEntity takes the raw values, then the sheet data that those values select, then
 * makes the view and places it. OnUpdate advances turning, states, skills and AI in a fixed order,
 * and Clear lets go of tweens, shadow and buffs before the view that they work on. Animations,
 * effects, skills and other parts are objects of their own that get a reference to the character.
 * The buff manager is made on first use and dropped by both BuildEntity and Clear.
 */
#include "entity/character_entity.h"

#include "common/common_utils.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "common/utils.h"
#include "engine/animation/tween.h"
#include "engine/clock.h"
#include "entity/actor_instance.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_animations.h"
#include "entity/character_effects.h"
#include "entity/character_materials.h"
#include "entity/character_rage.h"
#include "entity/character_sheep_state.h"
#include "entity/character_skills.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/loading_bubble.h"
#include "entity/round_shadow.h"
#include "entity/skill/target_manager.h"
#include "fight/ai/battle_agent.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "net/proto/enumerations.h"
#include "net/proto/fight_report_messages.h"
#include "net/proto/scene_messages.h"
#include "script/config/hero_growth_sheets.h"
#include "script/config/hero_outfit_sheets.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"

// How a character is built, lives from frame to frame, and goes.
namespace Game::Logic::Entity {
namespace {

using Common::GameDebugLog;
using script::FindRow;

/// Raw floats come from the server; one that is no number would spread into every distance.
float Finite(float value) {
  // Turns NaN and both infinities into 0.
  return std::isfinite(value) ? value : 0;
}

template <class Row>
PBProto::ESkillSlot SlotIn(const Row& row, int skillId) {
  using enum PBProto::ESkillSlot;
  if (skillId == row.skill_normal()) return SKILLSLOT_NORMAL;
  if (skillId == row.skill_active()) return SKILLSLOT_ACTIVE;
  if (skillId == row.skill_assist()) return SKILLSLOT_ASSIST;
  // The named slots have been tested by now. An id in none of them still counts as passive if it
  // has a row in ConfPassive and none in ConfSkill.
  const bool isPassive = skillId == row.skill_passive1() || skillId == row.skill_passive2() ||
                         skillId == row.skill_passive3() ||
                         (!FindRow<Config::ConfSkill>(skillId, false) && FindRow<Config::ConfPassive>(skillId, false));
  return isPassive ? SKILLSLOT_PASSIVE : SKILLSLOT_NULL;
}

}  // namespace

// The parts receive a character that is still being constructed, so their constructors must not
// count on its members being ready; keeping the reference is fine.
CharacterEntity::CharacterEntity()
    : stateManager_(std::make_unique<FSM::CharacterStateManager>(*this)),
      animations_(std::make_unique<CharacterAnimations>(*this)),
      effects_(std::make_unique<CharacterEffects>(*this)),
      materials_(std::make_unique<CharacterMaterials>(*this)),
      rage_(std::make_unique<CharacterRage>(*this)),
      loadingBubble_(std::make_unique<LoadingBubble>(*this)),
      roundShadow_(std::make_unique<RoundShadow>(*this)),
      skills_(std::make_unique<CharacterSkills>(*this)) {}
// Stands here because unique_ptr can delete the parts only where their types are complete, which
// the includes above see to.
CharacterEntity::~CharacterEntity() = default;

bool CharacterEntity::BuildEntity(const PBProto::PBEntity& pbEntity, bool enableAI, bool actorInstanceSys) {
  // Must come before TakeValues: buffs that took back their changes later would spoil the new
  // values.
  buffMgr_.reset();  // takes back what buffs have changed
  rage_->ForgetStacks();
  isVisible_ = true;
  actorInstanceSys_ = actorInstanceSys;
  TakeValues(pbEntity);
  // Reads the template, outfit and stage that TakeValues has just set, and chooses the modelId_
  // that the view is given below.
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
  if (!IsDead()) OnBlackShadow(Common::GlobalDefine::BALCK_SHADOW_NAME);  // its death has hidden it
  if (actor_) loadingBubble_->Show(actor_->templateId());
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
  rage_->Take(pbEntity.rage, pbEntity.max_rage);
  level = pbEntity.level;
  stage_ = pbEntity.stage;
  attack = Finite(pbEntity.attack);
  assistId_ = pbEntity.assist_id;
  slotId_ = pbEntity.slot_id;
  signatureLevel_ = pbEntity.signature_level;
  isClone = false;
  heroOutfitId_ = pbEntity.outfit_id;
}

// Takes over new strength and outfit, while place, state and template stay. SetSignature comes
// last, as it reads the new level and binds to the view that the outfit change leaves.
void CharacterEntity::ChangeEntity(const PBProto::PBEntity& pbEntity) {
  hp = pbEntity.hp;
  maxHp = pbEntity.max_hp;
  rage_->Take(pbEntity.rage, pbEntity.max_rage);
  level = pbEntity.level;
  signatureLevel_ = pbEntity.signature_level;
  ResetCharacterOutfit(pbEntity.outfit_id);
  SetSignature();
}

void CharacterEntity::SetSignature() {
  if (signatureLevel_ < 1 || !actor_) return;
  const auto row = FindRow<Config::ConfSignatureLevel>(signatureLevel_);
  if (!row) return;
  // Races 3 and 4 take the bw level of the row, others the rgb one.
  const bool isBlackWhite = raceType_ == Common::ERaceType::RACE_TYPE_3 || raceType_ == Common::ERaceType::RACE_TYPE_4;
  actor_->BindSignatureEffect(isBlackWhite ? row->display_level_bw() : row->display_level_rgb());
}

void CharacterEntity::PrepareToWalk(bool enableAI) {
  const bool staysPut = creatureType_ == ECreatureType::GiantSnake || creatureType_ == ECreatureType::TowerDefense;
  if (!staysPut) {
    // A speed of 0 is reported, but the agent is still set up; a world boss may have it without a
    // report.
    if (runSpeed_ <= 0 && creatureType_ != ECreatureType::WorldBoss) {
      GameDebugLog::LogError("speed is zero." + std::to_string(templateId_));
    }
    InitNavMeshAgent();
  }
  if (enableAI) InitAIBehavior();
  animations_->PlayWhenShown();
}

void CharacterEntity::InitSheetData(int customModelId) {
  const auto hero = templateId_ == 0 ? nullptr : FindRow<Config::ConfHero>(templateId_);
  // Without a template or its row, the former height, model and animations stay.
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
  // With modelId_ at 0, a customModelId of 12 wins over the hero's 30, and a customModelId of 0
  // gives 30. A modelId_ above 0, such as that of the outfit, is kept.
  if (modelId_ < 1) modelId_ = customModelId >= 1 ? customModelId : hero->model_id();
  headPos = {0, height(), 0};
  headPosOffset = {};
  occupation_ = static_cast<Common::EOccupationType>(hero->job());
  raceType_ = static_cast<Common::ERaceType>(hero->race());
  deleteTime_ = hero->delete_time();
  name_ = hero->short_name();
  animations_->TakeStates(fsmId < 1 ? hero->fsminfo_id() : fsmId, true);
  const int skills = Common::Utils::Utils::GetStageSkillConfKey(hero->root_id(), stage_);
  if (const auto row = FindRow<Config::ConfHeroStageSkill>(skills, false); row && row->skill_active() > 0) {
    rage_->TakeSkill(row->skill_active());
  }
  animations_->Preload(hero->blink_anim());
}

PBProto::ESkillSlot CharacterEntity::GetSkillSlotFromConf(int skillId) const {
  const auto hero = FindRow<Config::ConfHero>(templateId_);
  if (!hero) return ESkillSlot::SKILLSLOT_NULL;
  // The switch decides which sheet holds the slots: the hero's own row, or the one for its root id
  // and stage.
  if (!Common::CommonUtils::IsNewSkillFunctionOpen()) return SlotIn(*hero, skillId);
  const int key = Common::Utils::Utils::GetStageSkillConfKey(hero->root_id(), stage_);
  const auto row = FindRow<Config::ConfHeroStageSkill>(key);
  return row ? SlotIn(*row, skillId) : ESkillSlot::SKILLSLOT_NULL;
}

void CharacterEntity::OnUpdate(float deltaTime) {
  // A simulated scale replaces deltaTime: with 0.02 unscaled seconds and a scale of 2 the step is
  // 0.04, whatever deltaTime says.
  const float step = simulateTimeScale_ > 0 ? engine::Clock::unscaledDelta() * simulateTimeScale_ : deltaTime;
  UpdateTurn(step);
  stateManager_->Update(step);
  skills_->Update();
  if (sheepState) sheepState->Update(step);
  UpdateAI();
  UpdateActionQueue(deltaTime);
}

void CharacterEntity::Clear() {
  // Leaves the sheep state first, while the view and the buffs are still there.
  if (sheepState) sheepState->OnExit();
  OnDeathEvent.Clear();
  OnReliveEvent.Clear();
  OnHPChangeEvent.Clear();
  OnRageChangeEvent.Clear();
  OnExpChangeEvent.Clear();
  OnCastSkillEvent.Clear();
  if (auto* const targets = Skill::TargetManager::Find()) targets->Forget(entityId_);
  Common::RemoveHeadInfo.Push(entityId_);
  // RemoveShow is emptied before it runs, so the callback cannot be reached a second time through
  // this field.
  engine::Guard("telling that a character goes", [this] { std::exchange(RemoveShow, nullptr)(this); });
  radius_ = 0;
  // Forced: a character that is thrown back would refuse, and go on as one that lives.
  stateManager_->SetCurrentID(ID::NONE, true);
  engine::Tweens::KillAll(*this);  // that blink and push it
  loadingBubble_->Hide();
  roundShadow_->Clear();
  buffMgr_.reset();  // while it has the model that they have changed
  ClearActorInstance();
  skills_->Clear();
  enemyList_.clear();
  animations_->ForgetNoted();
  // The agent sits on the view's object, so the pointer must not outlive the view.
  battleAgent_ = nullptr;
  actionQueue_.clear();
  isShowDebugPosition = false;
  isShowActionNum = true;
  EntityBase::Clear();
}

void CharacterEntity::InitAIBehavior() {
  battleAgent_ = nullptr;
  if (!TreeAI::BehaviourTreeManager::HasInstance() || !actorInstance()) return;
  battleAgent_ = &actorInstance()->object().GetOrAdd<TreeAI::BattleAgent>();
  // A view that was used before may bring its agent along; it is set to drive this character
  // unless it does so already.
  if (battleAgent_->entity != this) battleAgent_->Drive(this);
}

Buff::BuffManager* CharacterEntity::buffMgr() {
  if (!buffMgr_) {
    buffMgr_ = Common::TakePooled<Buff::BuffManager>();
    // buffMgr_ is set before Init, so a call of buffMgr() from inside Init returns this manager
    // instead of taking another.
    buffMgr_->Init(*this);
  }
  return buffMgr_.get();
}

}  // namespace Game::Logic::Entity
