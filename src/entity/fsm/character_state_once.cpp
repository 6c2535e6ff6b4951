#include "entity/fsm/character_state_once.h"

#include "entity/animation_parameter.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state_manager.h"

namespace Game::Logic::Entity::FSM {

void CharacterStateOnce::OnEnter(ID) {
  CharacterEntity& entity = GetCharacterEntity();
  const std::string animation = entity.GetAnimationName(id());
  isPlaying_ = !animation.empty() && entity.actorInstance();
  if (!isPlaying_) return;
  entity.PlayAnimation({.name = animation,
                        .transitionSeconds = transitionSeconds_,
                        .restart = true,
                        .onEnd = engine::Bind<&CharacterStateOnce::OnAnimationEnd>(this)},
                       {});
}
void CharacterStateOnce::OnAnimationEnd(const std::string&, const std::string&, bool) {
  if (manager().GetCurrentID() == id()) Stand();
}
void CharacterStateOnce::Update(float deltaTime) {
  CharacterState::Update(deltaTime);
  if (!isPlaying_) Stand();
}

}  // namespace Game::Logic::Entity::FSM
