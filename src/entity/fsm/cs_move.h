#pragma once

#include "engine/math.h"
#include "engine/object.h"
#include "entity/fsm/cs_move_id.h"

namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::Entity::FSM::CharacterStateMove {

class CSMoveManager;

/// One way to move. There is one object for each way of a character, which is used again.
class CSMove : public engine::Object {
 public:
  using Vector3 = engine::Vector3;
  static constexpr double SEND_PROTOCOL_INTERVAL = 0.03;  // seconds between two reports

  CSMove(CSMoveManager& manager, CSMoveID id) : manager_(manager), id_(id) {}

  virtual void Clear() { lastSendTime_ = 0; }
  /// Goes on for a frame. Returns false once it has arrived.
  virtual bool Update(float /*deltaTime*/) { return true; }
  /// Returns whether another may take its place. Others than the server's own ways are refused and logged.
  virtual bool CanChangeTo(CSMoveID id) const;
  virtual void OnEnter() { Clear(); }
  virtual void OnExit() { Clear(); }
  virtual bool IsInObstacles() const { return false; }

  CharacterEntity& GetCharacterEntity() const;
  /// Tells the server where the character is, but not too often.
  void SendMoveProtocolToServer();

 protected:
  void Stop();
  /// Turns the character, if its state lets it.
  void TurnTo(Vector3 direction);
  void TurnTowards(Vector3 place);
  void Put(Vector3 place);
  bool IsAt(Vector3 place) const;  // seen from above
  /// Returns where this frame leads, straight on.
  Vector3 Ahead(float speed) const;
  /// Goes straight on towards a place. Returns false when it is there, or the next step would lead past it.
  bool StepTo(Vector3 place);

 private:
  CSMoveManager& manager_;
  const CSMoveID id_;
  double lastSendTime_ = 0;  // game time
};

}  // namespace Game::Logic::Entity::FSM::CharacterStateMove
