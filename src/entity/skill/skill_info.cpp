/*
 * Carries an active skill from its ConfSkill row through its casts. Init makes a SkillAction for
 * each animation id, and during a cast the calls are handed on to action_. The skill counts as
 * finished once passTime_ reaches duration_, so Finish ends it by setting the two equal, and a
 * cast must set passTime_ back before it starts the action.
 */
#include "entity/skill/skill_info.h"

#include "common/events/client_event_manager.h"
#include "entity/character_entity.h"
#include "fight/action_report_manager.h"
#include "fight/freeze_frame_manager.h"
#include "net/proto/enumerations.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"

namespace Game::Logic::Skill {

void SkillInfo::Init(int skillId, ESkillSlot slot, CharacterEntity& entity) {
  SkillBase::Init(skillId, slot, entity);
  type_ = ESkillType::SKILL_TYPE_ACTIVE;
  // Set before the lookup, so that a skill without a row has no length, counts as finished at once
  // and cannot freeze the frame.
  duration_ = freezeFrameDuration_ = 0;
  const auto row = script::FindRow<Config::ConfSkill>(skillId);
  if (!row) return;
  isCostRage_ = row->isnormal() == 2;
  costRage_ = row->energy_cost();
  duration_ = row->keep_time();
  // The reach is fixed with the scale at this moment: 4 in the sheet and a scale of 1.5 give 6.
  distance_ = row->distance() * entity.scale();
  targetType_ = static_cast<ESkillTargetType>(row->target());
  rule_ = static_cast<ESkillRuleType>(row->rules());
  for (const auto& group : row->action_groups()) {
    if (!group) continue;
    for (const int animationId : {group->animation_id(), group->sec_animation_id()}) {
      if (animationId <= 0) continue;
      auto action = Common::TakePooled<SkillAction>();
      action->Init(*group, animationId, entity);
      // If two groups name the same animation, the later one takes the place of the former.
      actions_[animationId] = std::move(action);
    }
  }
  if (row->freez() == 1) freezeFrameDuration_ = row->frzeffect_time();
}

void SkillInfo::CastSkill(int targetId, int animationId, EFreezeFrameType freezeFrameType) {
  Finish();
  CastSkill(targetId, animationId);
  passTime_ = 0;
  // CUTOFF leaves the freeze out: with a freeze of 0.8 the cast begins at 0.8, and the action is
  // started that far in. NORMAL begins at 0 and holds the frame instead.
  if (canFreezeFrame() && freezeFrameType == EFreezeFrameType::CUTOFF) passTime_ = freezeFrameDuration_;
  if (canFreezeFrame() && freezeFrameType == EFreezeFrameType::NORMAL) {
    Fight::FreezeFrameManager& freeze = Fight::FreezeFrameManager::GetInstance();
    freeze.FreezeFrame(freezeFrameDuration_);
    if (character_) freeze.AddFreezeFrameBehaviour(character_.get());
  }
  if (action_) action_->Start(targetId, passTime_);
  TriggerGuideEvent();
}

void SkillInfo::StartAction(int trrigerId, int targetId) {
  if (action_) action_->StartAction(trrigerId, targetId, *this);
}
void SkillInfo::Update(float deltaTime) {
  if (action_) action_->Update(deltaTime);
  SkillBase::Update(deltaTime);
}
void SkillInfo::Finish(StopActionParams param) {
  SkillBase::Finish(param);
  if (action_) action_->Finish(param);
  passTime_ = duration_;
  TriggerGuideEvent();
}
void SkillInfo::OnFreezeFrame() {
  if (action_) action_->OnFreezeFrame();
}
void SkillInfo::OnUnfreezeFrame() {
  if (action_) action_->OnUnfreezeFrame();
}

void SkillInfo::TriggerGuideEvent() const {
  if (!character_ || !Fight::ActionReportManager::HasInstance()) return;
  const auto& guide = Fight::ActionReportManager::GetInstance().fightGuideData();
  // Both Finish and the cast with a freeze type come here, and that cast calls Finish first, so it
  // can push the event twice.
  if (!guide.isEnable || guide.heroId != character_->templateId() || guide.skillId != id_) return;
  Common::ClientEventManager::GetInstance().PushEvent(Common::GEOnGuideFightPause);
}

}  // namespace Game::Logic::Skill
