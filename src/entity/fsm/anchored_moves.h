#pragma once

#include "entity/fsm/cs_move.h"

// Ways along which the server leads: it says from time to time where the character is.
namespace Game::Logic::Entity::FSM::CharacterStateMove {

/// Looks every half second whether a hero gets on.
class StuckCheck {
 public:
  /// Whether it has come much less far than it should have since the last look.
  bool IsStuck(const CharacterEntity& entity) const;
  /// Watches the way, once a frame. Returns true when it finds the runner stuck.
  bool Look(const CharacterEntity& entity);
  void Clear() { *this = {}; }

 private:
  engine::Vector3 lastPosition_;
  double lastTime_ = 0;  // game time; 0 before the first look
};

/// Straight on, drawn towards the anchor until it has reached it.
class CSMoveElseEntity final : public CSMove {
 public:
  explicit CSMoveElseEntity(CSMoveManager& manager) : CSMove(manager, CSMoveID::ELSE_ENTITY) {}

  /// Moves on from a place that the server knows. Without a horizontal direction it is put there and stops.
  bool Move(Vector3 anchorPos, Vector3 anchorDir);
  void Clear() override;
  bool Update(float deltaTime) override;
  bool IsInObstacles() const override { return stuck_.IsStuck(GetCharacterEntity()); }

 private:
  Vector3 anchor_;
  bool moveWithAnchor_ = false;
  StuckCheck stuck_;
};

/// Straight to a place. However it ends, the character stands there and looks as it should.
class CSMoveElseEntityThenStop final : public CSMove {
 public:
  explicit CSMoveElseEntityThenStop(CSMoveManager& manager) : CSMove(manager, CSMoveID::ELSE_ENTITY_THEN_STOP) {}

  /// Runs there and stops. Returns false when it is there already.
  bool StopAt(Vector3 targetPos, Vector3 targetDir);
  void Clear() override;
  bool Update(float deltaTime) override;
  void OnExit() override;
  bool IsInObstacles() const override { return stuck_.IsStuck(GetCharacterEntity()); }

 private:
  Vector3 stopAtPos_, stopAtDir_ = engine::kForward;
  bool isMoving_ = false;
  StuckCheck stuck_;
};

/// Behind the latest of the server's positions, faster while that is far ahead. Does not end by itself.
class CSMoveFollow final : public CSMove {
 public:
  explicit CSMoveFollow(CSMoveManager& manager) : CSMove(manager, CSMoveID::FOLLOW) {}

  bool Move(Vector3 anchorPos, Vector3 anchorDir);
  void Clear() override;
  bool Update(float deltaTime) override;

 private:
  /// Whether it was so far that it is put there.
  bool IsTooLong();

  Vector3 nextServerPos_, nextDir_;
  bool moveWithAcceleration_ = false;
  float accelerationSpeed_ = 0;
  double endAcceleration_ = 0;  // real time
};

}  // namespace Game::Logic::Entity::FSM::CharacterStateMove
