/*
 * Casts an artifact's skill by showing the effects that its config row lists, each at the place
 * the row names. CastSkill looks up the row and ShowEffect sends each effect to targets or to a
 * position. Update counts real time, and Finish gives the battle its speed back and resumes the
 * replay. The flag isActing_ links the cast to its Finish.
 */
#include "entity/skill/artifact_skill_info.h"

#include <stdexcept>

#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"
#include "core/parse.h"
#include "engine/clock.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "fight/action_report_manager.h"
#include "fight/battle_speed.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"
#include "world/camera/camera_stage.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Skill {

using Common::GameDebugLog;
using Common::LayerDefine;
using Common::ParticleInstance;
using Common::TPCamera;

namespace {

/// Plays on real time.
ParticleInstance* Play(const std::string& effectName, float duration, int layer) {
  ParticleInstance* const particle = Common::ParticleManager::GetInstance().GetParticleInstance(
      Common::ParticleResMgr::GetEffectLodName(effectName), Common::EParticleType::Player, layer);
  if (!particle) {
    GameDebugLog::LogError("particle instance is null");
    return nullptr;
  }
  particle->SetDuration(duration);
  particle->SetSimulateTimeScale(1);
  return particle;
}

}  // namespace

// This overload carries no list of targets, which the effects need, so calling it is a programming
// error.
void ArtifactSkillInfo::CastSkill(int, int) {
  throw std::logic_error("an artifact casts skill " + std::to_string(id_) + " at all its targets");
}
void ArtifactSkillInfo::CastSkill(int targetId, const std::vector<int>& actionTargetIds, float timeScale) {
  // Qualified with the base class, as a plain call with two ints would pick the overload above,
  // which throws.
  SkillBase::CastSkill(targetId, 0);
  // Set before the row is looked up, so that Finish resumes the replay even when there is no row
  // and nothing was shown.
  isActing_ = true;
  timeScale_ = timeScale;
  passTime_ = duration_ = 0;
  const auto row = character_ ? script::FindRow<Config::ConfArtifact>(character_->templateId()) : nullptr;
  if (!row) return;
  duration_ = row->artifact_skill_effect_time();
  for (const auto& each : row->artifact_skill_effect_list()) {
    const auto effect = each ? script::FindRow<Config::ConfEffect>(each->effect()) : nullptr;
    // An entry that is empty or whose effect has no row is skipped; the others still play.
    if (!effect) continue;
    ShowEffect(each->effect(), effect->remove_time(), static_cast<EEffectPos>(each->effect_pos()), actionTargetIds);
  }
}

void ArtifactSkillInfo::ShowEffect(const std::string& effectName, float duration, EEffectPos place,
                                   const std::vector<int>& targets) {
  // A place that matches no case shows nothing.
  switch (place) {
    case EEffectPos::ALL_EMEMIES:
      for (const int id : targets) ShowEffectOnTarget(effectName, duration, id);
      return;
    case EEffectPos::SELF:
      // The character exists here, because without it CastSkill finds no row and returns earlier.
      return ShowEffectOnTarget(effectName, duration, character_->entityId());
    case EEffectPos::SCENE_CENTER:
      // The middle of the fight is optional; without one the effect is left out.
      if (const auto middle = Common::CameraStage::MiddleOfFight()) {
        ShowEffectAtPosition(effectName, duration, *middle);
      }
      return;
    case EEffectPos::CAMERA_FOCUS:
      if (const auto* const camera = TPCamera::Find(); camera && camera->Target) {
        ShowEffectAtPosition(effectName, duration, camera->Target->position());
      }
      return;
  }
}
void ArtifactSkillInfo::ShowEffectOnTarget(const std::string& effectName, float duration, int targetId) {
  // A target may be gone from the entity manager by now; it is passed over before a particle is
  // taken for it.
  if (!Entity::EntityManager::GetInstance().GetEntity<CharacterEntity>(targetId)) return;
  if (ParticleInstance* const particle = Play(effectName, duration, 0)) {
    // Handed to the effects of the casting character, with the target's id saying whom it is for.
    character_->effects().Place(effectName, particle, targetId);
  }
}
void ArtifactSkillInfo::ShowEffectAtPosition(const std::string& effectName, float duration, engine::Vector3 position) {
  ParticleInstance* const particle = Play(effectName, duration, LayerDefine::FightEffect);
  if (!particle) return;
  // Positioned before it plays, so that it does not start somewhere else.
  particle->transform().SetPosition(position);
  particle->Play();
}

void ArtifactSkillInfo::Update(float) {
  // The parameter is ignored: the unscaled delta goes on counting while the game's time scale is
  // slowed or zero.
  passTime_ += engine::Clock::unscaledDelta();
}

void ArtifactSkillInfo::Finish(StopActionParams param) {
  SkillInfo::Finish(param);
  // Reads and clears the flag in one go, so a second Finish, or one without a cast, does not touch
  // the time scale, the replay or the camera.
  if (!std::exchange(isActing_, false)) return;
  auto& replay = Fight::ActionReportManager::GetInstance();
  // The speed is worked out from the battle as it is now, not from the timeScale_ given at the
  // cast; outside a fight it is 1.
  engine::Clock::timeScale = replay.isFighting() ? Fight::BattleSpeed() : 1;
  GameDebugLog::Log("ArtifactSkill->Finish. timeScale:" + core::NumberText(timeScale_));
  // Lifts only the pause named Artifact.
  replay.Resume(Fight::EReplayPause::Artifact);
  TPCamera::Shake(s_ShakeConfId, true, 0);
}

}  // namespace Game::Logic::Skill
