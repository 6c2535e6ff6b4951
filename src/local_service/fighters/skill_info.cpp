/*
 * Plays an active skill over time. Init builds the actions from the config, CastSkill fixes the
 * end times and arms the actions, and OnUpdate fires those that are due, then ends the wind-up,
 * then the cast. Effects may end or restart the cast while an update is running, so Fire tells
 * OnUpdate whether to go on.
 */
#include "local_service/fighters/skill_info.h"

#include "common/log/game_debug_log.h"
#include "local_service/fight_time.h"
#include "local_service/fighters/character.h"
#include "net/proto/enumerations.h"
#include "script/config/lua_data_manager.h"
#include "script/config/skill_sheets.h"

namespace Game::LocalService {

void CSkillInfo::Init(int skillId, ESkillSlot ofSlot, CCharacter& owner) {
  CSkillBase::Init(skillId, ofSlot, owner);
  isAttackRollFinished = false;
  actions_.clear();
  const auto row = script::FindRow<Config::ConfSkill>(skillId);
  if (!row) return;
  endType = row->end_type();
  duration_ = row->keep_time();
  attackRollDuration_ = row->start_time();
  ownCdTime = row->cd();
  sharedCdTime = row->common_cd();
  isCostRage = row->isnormal() == 2;
  costRage = row->energy_cost();
  cdType = static_cast<ESkillCdType>(row->pro_cd());
  distance = row->distance() * owner.scale;
  order = row->order();
  level = row->level();
  attackTargetType = static_cast<PBProto::ESkillTargetType>(row->target());

  // The last action group is the one that counts. Without it the skill keeps its times and costs
  // but has no actions.
  if (row->action_groups().empty() || !row->action_groups().back()) return;
  const Config::ConfSkillActionGroup& group = *row->action_groups().back();
  animationId = group.animation_id();
  const auto& ids = group.single_action();
  const auto& times = group.single_time();
  if (ids.size() != times.size()) {
    Common::GameDebugLog::LogError("技能" + std::to_string(skillId) + "的single_trriger和single_time不匹配");
  }
  // Pairs ids with times by index as far as both lists reach: three ids and two times give two
  // actions.
  for (std::size_t i = 0; i < std::min(ids.size(), times.size()); ++i) {
    const auto action = script::FindRow<Config::ConfAction>(ids[i]);
    if (!action) {
      Common::GameDebugLog::LogError("Missing ConfAction " + std::to_string(ids[i]));
      // Skipped actions leave no gap, so positions in actions_ may differ from those in the
      // config.
      continue;
    }
    actions_.push_back(Take<CSkillAction>());
    actions_.back()->Init(ids[i], times[i], owner.scale, *this, *action);
  }
}

void CSkillInfo::CastSkill(CCharacter& attacker, CCharacter* target) {
  // Lets a Fire that is still running notice that a new cast has begun.
  ++casts_;
  isAttackRollFinished = false;
  isCasting = true;
  attacker_ = &attacker;
  target_ = target;
  endTime_ = Now() + duration_;
  for (const auto& action : actions_) action->OnCast();
  if (attackRollDuration_ > 0) {
    attackRollFinishTime_ = Now() + attackRollDuration_;
  } else {
    // Without a wind-up, the rage is paid and the cool-downs start during the cast call.
    OnAttackRollFinished();
  }
}

void CSkillInfo::OnAttackRollFinished() {
  isAttackRollFinished = true;
  // The manager finds the skill again by this id, takes the rage and starts the cool-downs.
  character->skillMgr.OnSkillAttackRollFinished(id);
}

bool CSkillInfo::Fire(CSkillAction& action) {
  const int cast = casts_;
  if (attacker_) action.OnTrigger(*attacker_, target_.get());
  // isCasting alone isn't enough: a cast that ended and began again inside OnTrigger would look
  // like the old one, but its number differs.
  return isCasting && casts_ == cast;  // its caster may have died of it
}

void CSkillInfo::OnUpdate(float) {
  const double now = Now();
  if (endType == 1 && !actions_.empty()) {
    // isTriggered isn't checked here, which is why this action repeats on every update once its
    // time has passed.
    CSkillAction& action = *actions_[actions_.size() > 1 ? 1 : 0];
    if (now > action.triggerTime && !Fire(action)) return;
  } else {
    for (std::size_t i = 0; i < actions_.size(); ++i) {
      CSkillAction& action = *actions_[i];
      // When Fire returns false, the times and targets here no longer belong to this cast, so the
      // whole update stops.
      if (!action.isTriggered && action.triggerTime < now && !Fire(action)) return;
    }
  }
  // One long frame may hold the end of the wind-up and that of the cast.
  const bool isWoundUp = now >= attackRollFinishTime_ && attackRollFinishTime_ < endTime_;
  // A wind-up that lasts as long as the cast or longer isn't completed here: the cast then ends
  // without cost or cool-down.
  if (!isAttackRollFinished && isWoundUp) OnAttackRollFinished();
  if (now >= endTime_) Finish();
}

void CSkillInfo::Finish() {
  // Makes Fire return false and keeps the manager from updating this skill.
  isCasting = false;
  attacker_ = target_ = nullptr;
  for (const auto& action : actions_) action->Finish();
}

void CSkillInfo::OnRelease() {
  Finish();
  CSkillBase::OnRelease();
  // casts_ is not reset and keeps counting when the object is reused.
  actions_.clear();
  attackTargetType = {};
  endType = 0;
  duration_ = attackRollDuration_ = 0;
}

}  // namespace Game::LocalService
