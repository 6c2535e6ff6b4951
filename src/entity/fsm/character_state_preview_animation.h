#pragma once

#include <string>

#include "entity/fsm/character_state.h"

namespace Game::Logic::Entity::FSM {

/// Shows an animation, once or again and again. Passes as standing.
class CharacterStatePreviewAnimation final : public CharacterState {
 public:
  explicit CharacterStatePreviewAnimation(CharacterStateManager& manager) : CharacterState(manager, ID::STAND) {}

  void PlayAnimation(const std::string& animationName, bool isLoop);

 private:
  void Play(const std::string& animationName, bool restart);
  void OnAnimationEnd(const std::string& modelName, const std::string& animationName, bool isFinished);

  bool isLoop_ = false;
};

}  // namespace Game::Logic::Entity::FSM
