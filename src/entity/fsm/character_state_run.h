#pragma once

#include <memory>

#include "entity/fsm/character_state.h"

namespace PBProto {
struct FightAction;
}

// States that last as long as a move. Who asks for one starts the move right after.
namespace Game::Logic::Entity::FSM {

/// Ends also when the character does not get on.
class CharacterStateRun final : public CharacterState {
 public:
  explicit CharacterStateRun(CharacterStateManager& manager);
  ~CharacterStateRun() override;

  /// Pushes HandleFightAction with it when the run ends, however it ends.
  void SetNextFightAction(const PBProto::FightAction& action);

  void OnEnter(ID preState) override;
  void OnExit(ID nextState, bool force) override;
  Next Update(float deltaTime) override;
  void CancelMove() override;
  void OnMoveFinished() override { Stand(); }

 private:
  static constexpr double s_CheckInternal = 2;  // seconds between two looks at how far it has come

  /// Looks from time to time how far it has come. False when it stands still.
  bool GetsOn();

  Vector3 lastPosition_;
  double nextCheckTime_ = 0;
  std::unique_ptr<PBProto::FightAction> nextFightAction_;
  bool autoChangeState_ = true;
};

class CharacterStateWalk final : public CharacterState {
 public:
  explicit CharacterStateWalk(CharacterStateManager& manager) : CharacterState(manager, ID::WALK) {}

  bool IsMovingByUser() const;
  Next Update(float deltaTime) override;
  void CancelMove() override;
  void OnMoveFinished() override { Stand(); }
};

/// Others move it.
class CharacterStatePassiveRun final : public CharacterState {
 public:
  explicit CharacterStatePassiveRun(CharacterStateManager& manager) : CharacterState(manager, ID::PASSIVE_MOVE) {}

  void OnEnter(ID preState) override;
  Next Update(float deltaTime) override;
};

}  // namespace Game::Logic::Entity::FSM
