/*
 * Runs a passive skill: Init collects its triggers and starts its halo, and each cast starts an
 * optional action of its own, then the triggers, and finishes within the same call. The halo
 * outlasts the casts and ends in OnRelease.
 */
#include "entity/skill/passive_skill_info.h"

#include "entity/character_effects.h"
#include "entity/character_entity.h"
#include "net/proto/enumerations.h"
#include "render/effects/particle_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"

namespace Game::Logic::Skill {

void PassiveSkillInfo::Init(int skillId, ESkillSlot slot, CharacterEntity& entity) {
  SkillBase::Init(skillId, slot, entity);
  type_ = ESkillType::SKILL_TYPE_PASSIVE;
  triggers_.clear();
  const auto row = script::FindRow<Config::ConfPassive>(skillId);
  if (!row) return;
  for (const auto& action : row->action_list()) {
    // A null entry counts as 0 and is skipped like one without an action.
    const int id = action ? static_cast<int>(action->action()) : 0;
    if (id <= 0) continue;
    triggers_.push_back(Common::TakePooled<SkillTrigger>());
    triggers_.back()->Init(id, entity);
  }
  if (row->halo_effect_perform().empty()) return;
  halo_ = entity.effects().Play(row->halo_effect_perform());
  if (halo_) halo_->SetDuration(-1);
}

void PassiveSkillInfo::CastSkill(int targetId, int animationId) {
  SkillBase::CastSkill(targetId, animationId);
  if (animationId > 0 && character_) {
    if (!own_) own_ = Common::TakePooled<SkillAction>();
    // The action is kept between casts and prepared again only when the animation changes.
    if (own_->id() != animationId) own_->Init(animationId, *character_);
    own_->Start(targetId, 0);
  }
  for (const auto& trigger : triggers_) trigger->Start(targetId, *this);
  Finish();
}

void PassiveSkillInfo::Finish(StopActionParams param) {
  SkillBase::Finish(param);
  if (own_) own_->Finish(param);
  for (const auto& trigger : triggers_) trigger->Finish(param);
}

void PassiveSkillInfo::OnRelease() {
  // The member is emptied as the halo ends, so the pooled object keeps no pointer to it.
  Common::ParticleManager::End(std::exchange(halo_, nullptr));
  own_.reset();
  triggers_.clear();
  SkillBase::OnRelease();
}

}  // namespace Game::Logic::Skill
