/*
 * Keeps what skills have in common: the owner, the slot, the target and the actions by animation
 * id. CastSkill only selects the action for an id and does not start it; Pause and Resume then go
 * to the one selected.
 */
#include "entity/skill/skill_base.h"

#include <stdexcept>

#include "common/log/game_debug_log.h"
#include "entity/character_entity.h"

namespace Game::Logic::Skill {

void SkillBase::Init(int skillId, ESkillSlot slot, CharacterEntity& entity) {
  character_ = &entity;
  id_ = skillId;
  slot_ = slot;
  isCostRage_ = false;
  costRage_ = targetId_ = 0;
  distance_ = passTime_ = 0;
  targetType_ = {};
  rule_ = {};
}

void SkillBase::CastSkill(int targetId, int animationId) {
  isInterrupted_ = false;
  targetId_ = targetId;
  // Without an animation or any actions there is nothing to select: action_ stays as it is, and no
  // error is logged.
  if (animationId < 1 || actions_.empty()) return;
  const auto found = actions_.find(animationId);
  action_ = found == actions_.end() ? nullptr : found->second.get();
  if (action_) return;
  Common::GameDebugLog::LogError("SkillAction not exist. skillId:" + std::to_string(id_) +
                                 ", animationId:" + std::to_string(animationId));
}
// A skill that can start actions has to override this; the base has none to offer.
void SkillBase::StartAction(int trrigerId, int) {
  throw std::logic_error("skill " + std::to_string(id_) + " has no action " + std::to_string(trrigerId) + " to start");
}
void SkillBase::Finish(StopActionParams) {
  targetId_ = 0;
}
void SkillBase::Pause() {
  if (action_) action_->Pause();
}
void SkillBase::Resume() {
  if (action_) action_->Resume();
}

void SkillBase::OnRelease() {
  // Points to an action that the map owns, so it is reset before the map is cleared.
  action_ = nullptr;
  actions_.clear();
  isInterrupted_ = false;
  character_ = nullptr;
}

}  // namespace Game::Logic::Skill
