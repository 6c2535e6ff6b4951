/*
 * Keeps a boss hidden until its model and birth effects are loaded, then shows them all in one go.
 * CreateActorInstance hides the actor and starts loading the effects. Each load that finishes or
 * fails, and each request for the birth, ends in BeBornWhenReady, which goes on only if somebody
 * waits and nothing is still loading. The list of waiting callbacks is thus also the sign that a
 * birth was asked for.
 */
#include "entity/world_boss_entity.h"

#include "common/settings/layer_define.h"
#include "entity/actor_instance.h"
#include "entity/character_animations.h"
#include "entity/passive_skills.h"
#include "net/proto/enumerations.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "render/sound/sound_manager.h"
#include "resources/assets/loader_status.h"
#include "script/config/boss_sheets.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"

namespace Game::Logic::Entity {

using Common::ParticleManager;
using script::FindRow;

void WorldBossEntity::InitSheetData(int) {
  const auto row = FindRow<Config::ConfWorldBossMonster>(templateId_);
  if (!row) return;
  TakeBoss(static_cast<float>(row->height()), static_cast<float>(row->radius()), row->model_id(), row->fsm(), 0);
}

WorldBossEntity::ESkillSlot WorldBossEntity::GetSkillSlotFromConf(int skillId) const {
  // The boss's own row is asked first, and the skill sheets decide only what it leaves open. A
  // number found in both sheets counts as normal, and so does one found in neither.
  if (IsPassiveOf(FindRow<Config::ConfWorldBossMonster>(templateId_), skillId)) return ESkillSlot::SKILLSLOT_PASSIVE;
  const bool isPassive = !FindRow<Config::ConfSkill>(skillId, false) && FindRow<Config::ConfPassive>(skillId, false);
  return isPassive ? ESkillSlot::SKILLSLOT_PASSIVE : ESkillSlot::SKILLSLOT_NORMAL;
}

void WorldBossEntity::CreateActorInstance() {
  if (!TakeActorInstance({"stand", "birth"}, Common::EPriorityLevel::Medium)) return;
  actor_->SetVisible(false);
  const auto row = FindRow<Config::ConfWorldBossMonster>(templateId_);
  // Without a row there are no effects to wait for, and the birth depends on the model alone.
  if (!row) return;
  for (const std::string& name : row->birth_effect()) LoadBirthEffect(name);
}
void WorldBossEntity::OnModelLoaded(ActorInstance& actorInstance) {
  CharacterEntity::OnModelLoaded(actorInstance);  // which stands, as any other
  BeBornWhenReady();
}
void WorldBossEntity::LoadBirthEffect(const std::string& name) {
  const auto row = FindRow<Config::ConfEffect>(name);
  if (!row) return;
  auto* const effect = ParticleManager::GetInstance().GetParticleInstance(
      Common::ParticleResMgr::GetEffectLodName(name), Common::EParticleType::Static, Common::LayerDefine::PlayerLayer,
      false);
  if (!effect) return;
  effect->SetDuration(row->remove_time());
  // Listed before the callbacks are added, so that even a callback that comes at once finds the
  // effect counted.
  birthEffects_.emplace_back(effect);
  effect->AddLoadedCallBack([self = engine::Ptr(this)](Common::ParticleInstance&) {
    if (self) self->BeBornWhenReady();
  });
  // One that cannot be loaded is not waited for.
  effect->OnParticleEnd.Add([self = engine::Ptr(this)](Common::ParticleInstance& ended) {
    if (!self) return;
    std::erase(self->birthEffects_, engine::Ptr<Common::ParticleInstance>(&ended));
    self->BeBornWhenReady();
  });
}

bool WorldBossEntity::IsLoading() const {
  // A missing actor or an effect that is already gone does not count as loading, so neither can
  // hold up the birth.
  return (actor_ && !actor_->IsReady()) ||
         std::ranges::any_of(birthEffects_, [](const auto& effect) { return effect && !effect->particleObj(); });
}
void WorldBossEntity::BeBornWhenReady() {
  if (!waiting_.empty() && !IsLoading()) PlayBirth();
}
void WorldBossEntity::TryPlayBirthAnimation(engine::Delegate<> playCallback) {
  // Goes into the list even when all is ready, since PlayBirth calls back only from there. In that
  // case the callback runs before this method returns.
  waiting_.push_back(std::move(playCallback));
  BeBornWhenReady();
}

void WorldBossEntity::PlayBirth() {
  if (actor_) actor_->SetVisible(true);
  animations().Play({.name = "birth", .transitionSeconds = 0, .restart = true}, {});
  animations().Queue("stand");
  Common::Sound::SoundManager::GetInstance().PlaySound("Boss_Appear_Show");
  // Walks a copy, because an effect that ends during Play takes itself out of birthEffects_.
  for (const auto& effect : std::vector(birthEffects_)) {
    if (!effect) continue;
    effect->object().SetActive(true);
    effect->Play();
  }
  // The list is emptied before the calls, so a callback that asks for another birth does not
  // change the list being walked.
  for (const auto& each : std::exchange(waiting_, {})) engine::Guard("showing a boss", [&] { each(); });
}

void WorldBossEntity::Clear() {
  waiting_.clear();
  // The member is emptied first, since ending an effect may call OnParticleEnd, which erases from
  // it. With waiting_ already empty, the BeBornWhenReady called there does nothing.
  for (const auto& effect : std::exchange(birthEffects_, {})) ParticleManager::End(effect);
  CharacterEntity::Clear();
}

}  // namespace Game::Logic::Entity
