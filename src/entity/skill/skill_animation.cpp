/*
 * Plays the animations of a caster and its pet once the delay is over, and queues the battle stand
 * behind each. Init keeps the names and the callback, and DelayStart plays them if the character
 * is still in a casting state. The end of an animation comes back through OnAnimationEnd, which
 * finishes the action and passes on whether it ran to its end.
 */
#include "entity/skill/skill_animation.h"

#include "entity/actor_instance.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state.h"
#include "entity/fsm/character_state_manager.h"

namespace Game::Logic::Skill {

using Entity::AnimationParameter;
using Entity::QueueAnimationParameter;
using ID = Entity::FSM::CharacterStateID;

bool SkillAnimation::Init(float delayTime, const std::string& animationName, CharacterEntity& character,
                          EndCallBack onAnimationEnd, const std::string& animationPetName) {
  animationName_ = animationName;
  animationNamePet_ = animationPetName;
  onAnimationEnd_ = std::move(onAnimationEnd);
  character.animations().Preload(animationName);
  return ActionBase::Init(delayTime, &character);
}

void SkillAnimation::DelayStart() {
  ActionBase::DelayStart();
  if (!character_) return;
  const Entity::FSM::CharacterState* const state = character_->characterStateManager().GetCurrentState();
  // The character may have left the cast during the delay; its new state then keeps its own
  // animation.
  if (!state || (state->id() != ID::CAST_SKILL && state->id() != ID::SKILL_ANIMATION)) return;
  const auto parameter = [this](const std::string& name, bool isPet) -> AnimationParameter {
    // An empty name gives an empty parameter without an end handler, so a pet without an animation
    // reports no end.
    if (name.empty()) return {};
    // Blends over 0.15 seconds, or not at all while simulateTimeScale is above 0.
    return {.name = name,
            .transitionSeconds = character_->simulateTimeScale() > 0 ? 0 : 0.15f,
            .restart = true,
            .startTime = cutTime_,
            .isPet = isPet,
            .onEnd = engine::Bind<&SkillAnimation::OnAnimationEnd>(this)};
  };
  character_->animations().Play(parameter(animationName_, false), parameter(animationNamePet_, true));
  if (!character_) return;  // whoever waited for the last one has removed it

  const std::string stand = character_->animations().NameOf(ID::STAND_BATTLE);
  if (!animationName_.empty() && !stand.empty()) character_->animations().Queue(QueueAnimationParameter{.name = stand});
  const Entity::ActorInstance* const actor = character_->actorInstance();
  // The pet's stand is looked up from the caster's, so it needs the actor, and is left out if no
  // pet animation was asked for.
  const std::string petStand = actor && !animationNamePet_.empty() ? actor->GetPetAniName(stand) : "";
  if (!petStand.empty()) character_->animations().Queue(QueueAnimationParameter{.name = petStand, .isPet = true});
}

void SkillAnimation::OnAnimationEnd(const std::string&, const std::string&, bool isFinished) {
  // Comes before the callback, so whoever hears of the end finds the action already finished.
  Finish();
  onAnimationEnd_(isFinished);
}
void SkillAnimation::OnRelease() {
  ActionBase::OnRelease();
  onAnimationEnd_ = nullptr;
}

}  // namespace Game::Logic::Skill
