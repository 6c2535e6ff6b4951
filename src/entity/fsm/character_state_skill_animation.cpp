/*
 * Plays a skill action on its own, driven by the updates of this state. The map owns the actions
 * and keeps one for each animation id, while current_ only points to the one that runs.
 */
#include "entity/fsm/character_state_skill_animation.h"

#include <utility>

#include "entity/character_entity.h"
#include "entity/skill/skill_action.h"

namespace Game::Logic::Entity::FSM {

CharacterStateSkillAnimation::CharacterStateSkillAnimation(CharacterStateManager& manager)
    : CharacterState(manager, ID::SKILL_ANIMATION) {}
CharacterStateSkillAnimation::~CharacterStateSkillAnimation() = default;

void CharacterStateSkillAnimation::Play(int animationId) {
  // Finishes before the lookup, because the same id leads to the same object, which must end
  // before it starts again.
  if (Skill::SkillAction* const last = std::exchange(current_, nullptr)) last->Finish();
  Common::Pooled<Skill::SkillAction>& action = actions_[animationId];
  if (!action) {
    action = Common::TakePooled<Skill::SkillAction>();
    action->Init(animationId, GetCharacterEntity());
  }
  current_ = action.get();
  current_->Start(0, 0);
}

CharacterState::Next CharacterStateSkillAnimation::Update(float deltaTime) {
  if (current_) current_->Update(deltaTime);
  return CharacterState::Update(deltaTime);
}
void CharacterStateSkillAnimation::OnExit(ID nextState, bool force) {
  if (Skill::SkillAction* const last = std::exchange(current_, nullptr)) {
    // Only a forced change asks for effects and sound to be stopped and cleared as well.
    last->Finish({.stopEffect = force, .stopAudio = force, .clear = force});
  }
  CharacterState::OnExit(nextState, force);
}

}  // namespace Game::Logic::Entity::FSM
