/*
 * Defines the orders that characters can be given. Init fills a task, Execute carries it out when
 * the tick of FightManager reaches it, and OnRelease lets go of the character. If the character
 * has gone by then, a cast or a move does nothing.
 */
#include "fight/fight_task.h"

#include <stdexcept>

#include "entity/character_entity.h"
#include "entity/character_skills.h"
#include "entity/fsm/character_state_manager.h"

namespace Game::Logic::Fight {

using Entity::CharacterEntity;

void FightTask::Init(CharacterEntity* character) {
  character_ = character;
}
void FightTask::OnRelease() {
  character_ = nullptr;
}

void CastSkillTask::Init(CharacterEntity* character, int skillId, int targetId) {
  FightTask::Init(character);
  skillId_ = skillId;
  targetId_ = targetId;
}
void CastSkillTask::OnRelease() {
  FightTask::OnRelease();
  skillId_ = targetId_ = 0;
}
void CastSkillTask::Execute() {
  // Readiness is asked now and not when the order was given, so a cast that was possible then can
  // still come to nothing.
  if (character_ && character_->skills().IsReady(skillId_)) character_->skills().Cast(skillId_, targetId_);
}

void MoveToPointTask::Init(CharacterEntity* character, engine::Vector3 position) {
  FightTask::Init(character);
  targetPos_ = position;
}
void MoveToPointTask::Execute() {
  if (character_) character_->RunTo(targetPos_);
}

void FightAction::Init(CharacterEntity* character, PBProto::EFightActionType actionType) {
  character_ = character;
  actionType_ = actionType;
}
void WalkAction::Execute() {
  throw std::logic_error("walks of this kind are not implemented");
}

void FightActonResult::OnRelease() {
  entityId = targetId = 0;
  params_.clear();
}

}  // namespace Game::Logic::Fight
