/*
 * Plays an animation by name and decides at its end whether to repeat it or to call the entity's
 * Play without arguments.
 */
#include "entity/fsm/character_state_preview_animation.h"

#include "entity/animation_parameter.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state_manager.h"

namespace Game::Logic::Entity::FSM {

void CharacterStatePreviewAnimation::PlayAnimation(const std::string& animationName, bool isLoop) {
  isLoop_ = isLoop;
  Play(animationName, false);
}
void CharacterStatePreviewAnimation::Play(const std::string& animationName, bool restart) {
  GetCharacterEntity().animations().Play({.name = animationName,
                                          .restart = restart,
                                          .onEnd = engine::Bind<&CharacterStatePreviewAnimation::OnAnimationEnd>(this)},
                                         {});
}
void CharacterStatePreviewAnimation::OnAnimationEnd(const std::string&, const std::string& animationName,
                                                    bool isFinished) {
  // The manager's id is compared with PREVIEW_ANIMATION, not with id(), which is STAND here and
  // would not match.
  if (!isFinished || manager().GetCurrentID() != ID::PREVIEW_ANIMATION) return;  // another one plays now
  if (isLoop_) {
    // The callback brings the name, so a loop needs no field for it. The restart makes the
    // animation begin anew although it was the last one played.
    Play(animationName, true);
  } else {
    GetCharacterEntity().animations().Play();
  }
}

}  // namespace Game::Logic::Entity::FSM
