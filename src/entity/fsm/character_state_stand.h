#pragma once

#include "entity/fsm/character_state.h"

namespace Game::Logic::Entity::FSM {

/// Stands, and that is all.
class CharacterStateSimpleStand : public CharacterState {
 public:
  explicit CharacterStateSimpleStand(CharacterStateManager& manager) : CharacterState(manager, ID::STAND) {}

  void OnEnter(ID preState) override;
  bool CanMove() const override;
  bool CanChangeDirection() const override;
};

/// Stands; a fighter that decides for itself strolls about while it has nobody to attack.
class CharacterStateStand final : public CharacterStateSimpleStand {
 public:
  explicit CharacterStateStand(CharacterStateManager& manager);

  void OnEnter(ID preState) override;
  Next Update(float deltaTime) override;
  bool IdleTimeInFighting() const;
  bool IsHaveAttackTarget() const;

 private:
  void StrollAbout();

  const float randomRadius_, randomIdleTime_;  // of a stroll, and seconds between two
  double nextIdleTime_ = 0;
  bool isRandomMove_ = false;  // the last attempt led to a stroll
};

}  // namespace Game::Logic::Entity::FSM
