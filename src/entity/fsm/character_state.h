#pragma once

#include <optional>

#include "engine/math.h"
#include "engine/object.h"
#include "entity/fsm/character_state_id.h"
#include "entity/fsm/cs_move_id.h"

namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::Entity::FSM {

class CharacterStateManager;
namespace CharacterStateMove {
class CSMove;
class CSMoveManager;
}  // namespace CharacterStateMove

/// What a character does at present. There is one object for each state of a character, which is used again.
class CharacterState : public engine::Object {
 public:
  using ID = CharacterStateID;
  using MoveID = CharacterStateMove::CSMoveID;
  using Next = std::optional<ID>;  // what follows on a state; none while it lasts
  using Vector3 = engine::Vector3;

  CharacterState(CharacterStateManager& manager, ID id) : manager_(manager), id_(id) {}

  /// Returns what it passes as: one that is thrown back says HIT.
  ID id() const { return id_; }
  CharacterEntity& GetCharacterEntity() const;
  CharacterStateMove::CSMoveManager& GetMoveManager() const;

  /// Forgets the present move, which does not end.
  virtual void Clear();
  virtual void OnEnter(ID preState);
  /// The present move has ended before.
  virtual void OnExit(ID nextState, bool force);
  /// Goes on for a frame, and says what follows. It may end itself also where it lets nobody else end it.
  virtual Next Update(float deltaTime);
  virtual bool CanChangeTo(ID) const { return true; }
  virtual bool CanMove() const { return true; }
  virtual bool CanChangeDirection() const { return true; }
  virtual void CancelMove();
  virtual void OnMoveFinished() {}
  virtual void OnFreezeFrame() {}
  virtual void OnUnfreezeFrame() {}

  // Ways to move. A move starts when the state allows it; those of the server start anyway, and where there is none the
  // character is put in its place.
  /// Null when it does not start.
  CharacterStateMove::CSMove* StartMove(MoveID id, bool force);
  /// Logs an error: players do not steer characters directly.
  bool MoveByUser(Vector3 dir);
  /// Runs there around obstacles. A `speed` of 0 or less is the character's own.
  bool AutoMove(Vector3 targetPos, bool isFollow, bool force, float speed, bool updateRotation);
  bool MoveDirectlyToTargetThenStop(Vector3 targetPos, Vector3 targetDir);
  /// Pushes it there in half a second.
  bool MovePassively(Vector3 targetPos, int animationID);
  bool MoveByElseEntity(Vector3 anchorPos, Vector3 anchorDir);
  bool MoveByFollow(Vector3 anchorPos, Vector3 anchorDir);
  bool MoveByElseEntityThenStop(Vector3 targetPos, Vector3 targetDir);
  /// Moves until it has passed the target, as seen along the direction.
  bool MoveByDir(Vector3 targetPos, Vector3 targetDir);

 protected:
  CharacterStateManager& manager() const { return manager_; }
  bool IsMoving() const;
  void Stand();

  double startTime_ = 0;  // game time of the last entry

 private:
  /// Starts the move and tells it where to go, or puts the character there.
  template <class Move, class Start>
  bool Force(MoveID id, Start start, Vector3 place, Vector3 direction);

  CharacterStateManager& manager_;
  const ID id_;
};

/// The character has left the map.
class CharacterStateNone final : public CharacterState {
 public:
  explicit CharacterStateNone(CharacterStateManager& manager) : CharacterState(manager, ID::NONE) {}
  bool CanMove() const override { return false; }
};

}  // namespace Game::Logic::Entity::FSM
