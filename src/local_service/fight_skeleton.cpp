/*
 * Carries out the tasks and actions of fights that go by ticks. A task is given its fighter by
 * Init, acts in Execute and forgets its data on release.
 */
#include "local_service/fight_skeleton.h"

#include <stdexcept>

#include "local_service/fighters/character.h"
#include "local_service/scene_instance.h"

namespace Game::LocalService::Fight {

void FightTask::Init(CCharacter& character) {
  character_ = &character;
}

void CastSkillTask::Init(CCharacter& character, int skillId, int targetId) {
  FightTask::Init(character);
  skillId_ = skillId;
  targetId_ = targetId;
}
void CastSkillTask::Execute() {
  // The target is kept as an id and looked up only now, so the task holds no pointer to a fighter
  // that may leave meanwhile.
  character_->CastSkill(skillId_, character_->fight->entities.GetEntity(targetId_));
}
void CastSkillTask::OnRelease() {
  FightTask::OnRelease();
  skillId_ = targetId_ = 0;
}

void FightAction::Init(CCharacter& character, PBProto::EFightActionType actionType) {
  character_ = &character;
  actionType_ = actionType;
}
void WalkAction::Execute() {
  throw std::logic_error("walking is not implemented");
}

}  // namespace Game::LocalService::Fight
