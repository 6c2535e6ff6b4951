/*
 * Plays one particle effect for each start and gives it back to the ParticleManager cache when it
 * is stopped. DelayStart sets up the instance from its ConfEffect row; Update, Pause, Resume and
 * the freeze calls then act on that newest instance alone. Instances of earlier starts move to
 * particles_, where only a finish with `clear` stops them. Finish otherwise decides by the time
 * played and by coexistsWithSkill_ whether the newest one stops or plays on.
 */
#include "entity/skill/skill_effect.h"

#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"
#include "entity/actor_kinds.h"
#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/skill/outfit_animations.h"
#include "net/proto/enumerations.h"
#include "render/effects/line_wave.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "render/quality/game_quality.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_animation_sheets.h"
#include "script/config/skill_sheets.h"

namespace Game::Logic::Skill {

using Common::EParticleType;
using Common::LayerDefine;
using Common::ParticleManager;
using Common::ParticleResMgr;

namespace {

// An effect that starts during a freeze needs the layer that OnFreezeFrame would have given it, as
// that call has already gone by.
int LayerFor(const Entity::CharacterEntity& caster) {
  return caster.simulateTimeScale() > 0 ? LayerDefine::FreezeFrameEffectLayer : LayerDefine::FightEffect;
}

}  // namespace

bool SkillEffect::Init(float delayTime, const std::string& effectName, CharacterEntity& character) {
  effectName_ = effectName;
  return ActionBase::Init(delayTime, &character);
}
bool SkillEffect::IsValid() const {
  return !isFinished_ && character_ && character_->IsModelReady();
}

void SkillEffect::DelayStart() {
  ActionBase::DelayStart();
  if (!IsValid()) return;
  const auto row = script::FindRow<Config::ConfEffect>(effectName_);
  if (!row) return;
  // Instances that have ended read as null and are dropped, so the list does not grow with each
  // cast. The newest one joins it still playing, which frees particle_ for this start.
  std::erase_if(particles_, [](const engine::Ptr<ParticleInstance>& each) { return !each; });
  if (particle_) particles_.push_back(std::exchange(particle_, nullptr));
  // A start can come late by cutTime_: with a remove time of 2 and a cut of 2.5 nothing is left to
  // show. Zero or less means no set end, so such a row passes.
  if (row->remove_time() > 0 && cutTime_ >= row->remove_time()) return;  // over already

  const std::string name = ParticleResMgr::GetEffectLodName(effectName_);
  const int layer = LayerFor(*character_);
  ParticleManager& particles = ParticleManager::GetInstance();
  particle_ = particles.PreGetParticleInstance(EParticleType::FreezeFrameSkill, layer);
  if (!particle_) return Common::GameDebugLog::LogError("effectName:" + name + " particle instance is null");
  particle_->SetSimulateTimeScale(character_->simulateTimeScale());
  character_->effects().Place(effectName_, particle_.get(), targetId_);
  // Set after Place, so that the facing given here is the one that stays.
  if (row->attatch_mode() == 0 && character_->IsChangingDirection()) {
    particle_->transform().SetForward(character_->direction());
  }
  // An effect on the caster without a remove time has no end of its own. It gets the duration -1
  // and relies on Update or Finish to stop it.
  coexistsWithSkill_ = row->attach_on_target() == Entity::ATTACH_SELF_TARGET && row->remove_time() <= 0;
  removeTime_ = coexistsWithSkill_ ? 0 : row->remove_time();
  particle_->SetDuration(coexistsWithSkill_ ? -1 : removeTime_);
  particles.PlayParticle(particle_.get(), name, EParticleType::FreezeFrameSkill, layer, true, cutTime_);
}

void SkillEffect::Update(float deltaTime) {
  ActionBase::Update(deltaTime);
  if (!coexistsWithSkill_ || !particle_) return;
  // Without a target id there is nobody to lose, so only an id that no longer finds a character
  // counts as gone.
  const bool isTargetGone =
      targetId_ > 0 && !Entity::EntityManager::GetInstance().GetEntity<CharacterEntity>(targetId_);
  if (!character_ || character_->IsDead() || isTargetGone) StopEffect();
}

void SkillEffect::Finish(StopActionParams param) {
  if (param.clear) ClearParticles();
  // With a delay of 0.5 and a remove time of 2, a finish at 1 leaves 1.5 and the effect plays on;
  // at 3 the rest is -0.5 and it stops.
  const bool isOver = delaySeconds_ + removeTime_ - passTime_ <= 0;
  if (param.stopEffect || coexistsWithSkill_ || isOver) StopEffect();
  ActionBase::Finish(param);
}

void SkillEffect::StopEffect() {
  if (particle_) StopEffect(*std::exchange(particle_, nullptr));
}
void SkillEffect::StopEffect(ParticleInstance& particle) {
  // The instance goes into a cache for later use, so its beams must let go of this cast's target
  // first.
  for (LineWave* const beam : particle.object().GetAllBelow<LineWave>(true)) beam->targetOptional = nullptr;
  particle.Stop();
  ParticleManager::GetInstance().AddToCache(&particle);
}
void SkillEffect::ClearParticles() {
  for (const engine::Ptr<ParticleInstance>& each : std::exchange(particles_, {})) {
    if (each) StopEffect(*each);
  }
}

void SkillEffect::Pause() {
  ActionBase::Pause();
  if (particle_) particle_->Pause();
}
void SkillEffect::Resume() {
  ActionBase::Resume();
  if (particle_) particle_->Resume();
}
void SkillEffect::OnFreezeFrame() {
  if (!particle_ || !character_) return;
  particle_->SetSimulateTimeScale(character_->simulateTimeScale());
  particle_->object().SetLayerOfAll(LayerDefine::FreezeFrameEffectLayer);
}
void SkillEffect::OnUnfreezeFrame() {
  if (!particle_) return;
  // Zero is also what LayerFor takes as not frozen, so time scale and layer change together.
  particle_->SetSimulateTimeScale(0);
  particle_->object().SetLayerOfAll(LayerDefine::FightEffect);
}
void SkillEffect::OnRelease() {
  ActionBase::OnRelease();
  StopEffect();
  // Earlier instances are only forgotten here, not stopped.
  particles_.clear();
}

void SkillEffect::PreloadGuajiSkillEffect(const CharacterEntity& entity, int skillId, PBProto::ESkillSlot slot) {
  if (!GameQuality::IsHardWareLowQuality() || slot != PBProto::ESkillSlot::SKILLSLOT_NORMAL) return;
  const auto skill = script::FindRow<Config::ConfSkill>(skillId);
  if (!skill) return;
  for (const auto& group : skill->action_groups()) {
    // The row depends on what the character wears, so this has to run with the outfit already
    // known. Only the first animation of each group is loaded, not the second.
    const auto row = group ? GetSkillAnimationConfWithOutfit(group->animation_id(), &entity) : nullptr;
    if (!row) continue;
    for (const std::string& effect : row->effect()) {
      ParticleResMgr::GetInstance().PreloadParticleRes(ParticleResMgr::GetEffectLodName(effect),
                                                       Pool::EPoolType::Effect);
    }
  }
}

}  // namespace Game::Logic::Skill
