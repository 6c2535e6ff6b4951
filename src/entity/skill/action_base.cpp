/*
 * Runs the clock of an action: Start resets it, Update adds time until the delay is over, and
 * DelayStart is then called once.
 */
#include "entity/skill/action_base.h"

#include <algorithm>

#include "entity/character_entity.h"

namespace Game::Logic::Skill {

bool ActionBase::Init(float delayTime, CharacterEntity* character) {
  character_ = character;
  delaySeconds_ = delayTime;
  targetId_ = 0;
  // Keeps Update from calling DelayStart before Start.
  isStarted_ = true;
  return true;
}

void ActionBase::Start(int targetId, float cutTime) {
  isFinished_ = isStarted_ = isPaused_ = false;
  targetId_ = targetId;
  passTime_ = cutTime;
  // With a delay of 0.5, a cutTime of 2 starts the work at once, 1.5 into its own time; a cutTime
  // of 0.2 gives 0 and leaves 0.3 to wait.
  cutTime_ = std::max(cutTime - delaySeconds_, 0.0f);
  if (cutTime >= delaySeconds_) DelayStart();
}
void ActionBase::Update(float deltaTime) {
  if (isPaused_ || !IsValid()) return;
  passTime_ += deltaTime;
  if (!isStarted_ && passTime_ >= delaySeconds_) DelayStart();
}
void ActionBase::Finish(StopActionParams) {
  targetId_ = 0;
  // Marked as started too, so that an action finished during its delay does not begin afterwards.
  isFinished_ = isStarted_ = true;
}

}  // namespace Game::Logic::Skill
