#include "entity/fsm/character_state_cast_skill.h"

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "core/make_function.h"
#include "engine/clock.h"
#include "entity/character_entity.h"
#include "entity/character_skills.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/fsm/cs_move_manager.h"
#include "entity/skill/artifact_skill_info.h"
#include "fight/action_report_manager.h"
#include "fight/battle_speed.h"
#include "fight/cinema/cinema_manager.h"
#include "net/proto/enumerations.h"
#include "render/quality/game_quality.h"
#include "resources/updates/version_manager.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"
#include "script/host/call.h"

namespace Game::Logic::Entity::FSM {

using PBProto::ESkillSlot;
using PBProto::ESkillTargetType;
using Skill::ArtifactSkillInfo;
using Skill::SkillBase;
using Skill::SkillInfo;

// --- The cast ------------------------------------------------------------------------------------------------------

void CharacterStateCastSkill::CastSkill(int skillId, int targetId, int skillAnimationId,
                                        const std::vector<int>& actionTargetIds,
                                        Skill::EFreezeFrameType freezeFrameType) {
  if (skill_ && skill_->id() != skillId) skill_->Finish();  // a skill that is cast again does so itself
  Clear();
  Aim(skillId, targetId);
  CharacterEntity& entity = GetCharacterEntity();
  if (entity.creatureType() == ECreatureType::Artifact) return PresentArtifact(skillId, targetId, actionTargetIds);
  skill_ = entity.skills().FindOrAdd(skillId);
  StartSkill(targetId, skillAnimationId, freezeFrameType);
  if (!skill_) return;
  const bool isActive = skill_->slot() == ESkillSlot::SKILLSLOT_ACTIVE ||
                        (skill_->slot() == ESkillSlot::SKILLSLOT_NULL && skill_->isCostRage());
  if (isActive) entity.OnCastSkillEvent(skillId);
}
void CharacterStateCastSkill::Aim(int skillId, int targetId) {
  target_ = EntityManager::GetInstance().GetEntity(targetId);
  conf_ = script::FindRow<Config::ConfSkill>(skillId);
}
void CharacterStateCastSkill::StartSkill(int targetId, int skillAnimationId, Skill::EFreezeFrameType freezeFrameType) {
  auto* const skill = dynamic_cast<SkillInfo*>(skill_.get());
  if (!skill) return;
  CharacterEntity& entity = GetCharacterEntity();
  const bool turns = !entity.IsHaveBattleAgent() && entity.creatureType() != ECreatureType::GiantSnake &&
                     skill->skillTargetType() != ESkillTargetType::SKILL_TARGET_FORWARD;
  if (turns) entity.LookAtTarget(targetId, 0.3f);
  skill->CastSkill(targetId, skillAnimationId, freezeFrameType);
}

void CharacterStateCastSkill::InterruptSkill() {
  if (skill_) skill_->Interrupt();
}
int CharacterStateCastSkill::GetSkillID() const {
  return skill_ ? skill_->id() : 0;
}
bool CharacterStateCastSkill::IsInCommonCD() const {
  return GetCharacterEntity().skills().IsCoolingDown();
}

// --- Artifacts -----------------------------------------------------------------------------------------------------

bool CharacterStateCastSkill::GetArtifactStopTickTypeIsOpen() {
  const auto& versions = Common::VersionManager::GetInstance();
  if (versions.isCompatible() && versions.GetSwitchVersion() < 18) return true;
  return script::Call<bool>("GameDataMgr.FightMgr:GetCurFightArtifactStopTickTypeIsOpen").value_or(false);
}

void CharacterStateCastSkill::PresentArtifact(int skillId, int targetId, const std::vector<int>& actionTargetIds) {
  CharacterEntity& entity = GetCharacterEntity();
  if (!entity.IsHaveBattleAgent()) entity.LookAtTarget(targetId, 0.3f);
  if (Cinema::CinemaManager::GetInstance().isPlaying()) {
    return Common::GameDebugLog::LogError("Use Artifact Skill when playing cinema. id:" + std::to_string(skillId) +
                                          ", frameCount:" + std::to_string(engine::Clock::frame()) + " ");
  }
  auto& replay = Fight::ActionReportManager::GetInstance();
  auto& events = Common::ClientEventManager::GetInstance();
  const bool isNow = !GameQuality::IsHardWareLowQuality();
  const bool isOwnSide = replay.fightGroup() == entity.fightGroup;
  const auto row = script::FindRow<Config::ConfArtifact>(entity.templateId());
  if (row && row->if_charge() > 0) {
    return events.PushEvent(Common::GEChargeArtifactEffect, isNow, 0, {entity.templateId(), isOwnSide, skillId});
  }
  const float timeScale = stopped_.value_or(engine::Clock::timeScale);
  if (GetArtifactStopTickTypeIsOpen()) {
    stopped_ = timeScale;
    engine::Clock::timeScale = 0;
    replay.Pause(Fight::EReplayPause::Artifact);
  }
  const auto shown = core::MakeFunction([=, self = engine::Ptr<CharacterStateCastSkill>(this)] {
    if (self) self->CastArtifactSkill(skillId, targetId, actionTargetIds, timeScale);
  });
  events.PushEvent(Common::GEArtifactEffect, isNow, 0, {entity.templateId(), shown, timeScale, isOwnSide});
}

void CharacterStateCastSkill::CastArtifactSkill(int skillId, int targetId, const std::vector<int>& actionTargetIds,
                                                float timeScale) {
  if (manager().GetCurrentID() != ID::CAST_SKILL) return;  // its end has let the fight go on
  Aim(skillId, targetId);
  skill_ = GetCharacterEntity().skills().FindOrAdd(skillId);
  auto* const skill = dynamic_cast<ArtifactSkillInfo*>(skill_.get());
  if (!skill || !GetArtifactStopTickTypeIsOpen()) return GoOn(timeScale);
  stopped_.reset();  // the skill's end lets the fight go on
  skill->CastSkill(targetId, actionTargetIds, timeScale);
}
void CharacterStateCastSkill::GoOn(float timeScale) {
  stopped_.reset();
  auto& replay = Fight::ActionReportManager::GetInstance();
  engine::Clock::timeScale = replay.isFighting() ? Fight::BattleSpeed() : timeScale;  // the player may have changed it
  replay.Resume(Fight::EReplayPause::Artifact);
}

// --- The state -----------------------------------------------------------------------------------------------------

CharacterState::Next CharacterStateCastSkill::Update(float deltaTime) {
  CharacterState::Update(deltaTime);
  if (!skill_) return {};
  skill_->Update(deltaTime);
  const bool endsWithTarget = conf_ && conf_->end_type() == 1;
  if (!skill_ || skill_->IsFinished() || (endsWithTarget && target_ && target_->IsDead())) return ID::STAND;
  if (IsMoving() && !CanMove()) CancelMove();
  return {};
}
bool CharacterStateCastSkill::CanMove() const {
  return skill_ && skill_->CanMove();
}
void CharacterStateCastSkill::OnFreezeFrame() {
  if (skill_) skill_->OnFreezeFrame();
}
void CharacterStateCastSkill::OnUnfreezeFrame() {
  if (skill_) skill_->OnUnfreezeFrame();
}

void CharacterStateCastSkill::OnExit(ID nextState, bool force) {
  if (const engine::Ptr<SkillBase> skill = std::exchange(skill_, nullptr)) {
    const bool isCutShort = nextState == ID::DEATH || skill->IsInterrupted() || force;
    skill->Finish({.stopEffect = isCutShort, .stopAudio = isCutShort});
  }
  if (stopped_) GoOn(*stopped_);
  GetCharacterEntity().Report(MoveReports::Stand);
  CharacterState::OnExit(nextState, force);
}
void CharacterStateCastSkill::Clear() {
  skill_ = nullptr;
  CharacterState::Clear();
}

}  // namespace Game::Logic::Entity::FSM
