#pragma once

#include <string>

#include "entity/fsm/character_state.h"

namespace Game::Logic::Entity::FSM {

/// Plays the animation of its state once, then the character stands. Without an animation it does so at once.
class CharacterStateOnce : public CharacterState {
 public:
  CharacterStateOnce(CharacterStateManager& manager, ID id, float transitionSeconds)
      : CharacterState(manager, id), transitionSeconds_(transitionSeconds) {}

  void OnEnter(ID preState) override;
  Next Update(float deltaTime) override;

 private:
  void OnAnimationEnd(const std::string& modelName, const std::string& animationName, bool isFinished);

  const float transitionSeconds_;
  bool isPlaying_ = false;  // the animation will end the state
};

}  // namespace Game::Logic::Entity::FSM
