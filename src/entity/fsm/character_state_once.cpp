/*
 * Ties the length of a state to one play of its animation: entering starts it, and the callback at
 * its end makes the character stand. If no such callback is to be expected, the next update
 * answers STAND instead, so the state cannot hang.
 */
#include "entity/fsm/character_state_once.h"

#include "entity/actor_instance.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state_manager.h"

namespace Game::Logic::Entity::FSM {

void CharacterStateOnce::OnEnter(ID) {
  CharacterEntity& entity = GetCharacterEntity();
  const std::string animation = entity.animations().NameOf(id());
  // A model that is still to come, or never will, does not tell of an end.
  isPlaying_ = !animation.empty() && entity.actorInstance() && !entity.actorInstance()->IsAnimationInValid();
  if (!isPlaying_) return;
  entity.animations().Play({.name = animation,
                            .transitionSeconds = transitionSeconds_,
                            .restart = true,
                            .onEnd = engine::Bind<&CharacterStateOnce::OnAnimationEnd>(this)},
                           {});
}
void CharacterStateOnce::OnAnimationEnd(const std::string&, const std::string&, bool) {
  // A late report must not end the state that has followed, hence the look at the current id.
  if (manager().GetCurrentID() == id()) Stand();
}
CharacterState::Next CharacterStateOnce::Update(float deltaTime) {
  CharacterState::Update(deltaTime);
  return isPlaying_ ? Next() : ID::STAND;
}

}  // namespace Game::Logic::Entity::FSM
