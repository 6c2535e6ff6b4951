#pragma once

#include <string>

#include "entity/fsm/character_state_once.h"

namespace Game::Logic::Entity::FSM {

/// Dies, lies there for the character's delete time, and leaves the map.
class CharacterStateDeath final : public CharacterState {
 public:
  explicit CharacterStateDeath(CharacterStateManager& manager);

  static void PlayEffect(CharacterEntity& entity);
  static void PlayDeathSound();

  void OnEnter(ID preState) override;
  Next Update(float deltaTime) override;
  bool CanChangeTo(ID id) const override { return id == ID::NONE || id == ID::STAND || id == ID::RELIVE; }

 private:
  static inline std::string s_DeathSoundName;

  double deleteTime_ = 0;  // game time
};

/// Gets up again.
class CharacterStateRelive final : public CharacterStateOnce {
 public:
  explicit CharacterStateRelive(CharacterStateManager& manager) : CharacterStateOnce(manager, ID::RELIVE, 0) {}
};

}  // namespace Game::Logic::Entity::FSM
