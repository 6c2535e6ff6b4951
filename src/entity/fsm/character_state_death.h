#pragma once

#include <string>

#include "entity/fsm/character_state.h"

namespace Game::Logic::Entity::FSM {

/// Dies, lies there for the character's delete time, and leaves the map.
class CharacterStateDeath final : public CharacterState {
 public:
  explicit CharacterStateDeath(CharacterStateManager& manager);

  static void PlayEffect(CharacterEntity& entity);
  static void PlayDeathSound();

  void OnEnter(ID preState) override;
  void Update(float deltaTime) override;
  bool CanChangeTo(ID id) const override { return id == ID::NONE || id == ID::STAND || id == ID::RELIVE; }

 private:
  static inline std::string s_DeathSoundName;

  double deleteTime_ = 0;  // game time
};

/// Gets up again.
class CharacterStateRelive final : public CharacterState {
 public:
  explicit CharacterStateRelive(CharacterStateManager& manager) : CharacterState(manager, ID::RELIVE) {}

  void OnEnter(ID preState) override;
  void Update(float deltaTime) override;

 private:
  void OnAnimationEnd(const std::string& modelName, const std::string& animationName, bool isFinished);

  bool isPlaying_ = false;  // the animation will end the state
};

}  // namespace Game::Logic::Entity::FSM
