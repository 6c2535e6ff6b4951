/*
 * Pushes a character along a straight line by a tween, which calls Stop when its time is up.
 * OnExit sets the character on the target, so a push that is cut short ends there as well.
 */
#include "entity/fsm/cs_move_passive.h"

#include "entity/character_entity.h"

namespace Game::Logic::Entity::FSM::CharacterStateMove {

bool CSMovePassive::StartMove(Vector3 targetPos, float duration) {
  targetPosition_ = targetPos;
  // Written as a negation so that NaN also counts as no time left.
  if (!(duration > 0)) {
    Put(targetPos);
    Stop();
    return false;
  }
  engine::Tweens::Kill(tween_);
  CharacterEntity& entity = GetCharacterEntity();
  // It belongs to the character, and ends with it.
  tween_ = engine::Tweens::Run(entity, {.seconds = duration, .whenDone = [this] { Stop(); }},
                               [this, start = entity.position, targetPos](float t) { Put(Lerp(start, targetPos, t)); });
  return true;
}

bool CSMovePassive::CanChangeTo(CSMoveID id) const {
  CSMove::CanChangeTo(id);  // for its warning
  return false;
}

void CSMovePassive::OnExit() {
  // Killed first, so that no later step of the tween moves the character off the target again.
  engine::Tweens::Kill(tween_);
  Put(targetPosition_);
  Clear();
}

}  // namespace Game::Logic::Entity::FSM::CharacterStateMove
