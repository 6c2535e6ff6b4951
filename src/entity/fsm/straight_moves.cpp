/*
 * Moves a character in a straight line, in three variants that differ in when they end: on
 * reaching a place, on passing it, or not by themselves. The two with a target are set going by
 * StopAt, which stops at once if there is no way left; Update then takes one step per call and
 * returns false at the end.
 */
#include "entity/fsm/straight_moves.h"

#include "engine/log.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"

namespace Game::Logic::Entity::FSM::CharacterStateMove {

bool CSMoveDirectlyToTargetThenStop::StopAt(Vector3 targetPos, Vector3 targetDir) {
  if (IsAt(targetPos)) {
    Put(targetPos);
    TurnTo(targetDir);
    Stop();
    return false;
  }
  // Height is dropped, so the character stays upright when it turns at the end.
  stopAtDir_ = Vector3{targetDir.x, 0, targetDir.z}.Normalized();
  stopAtPos_ = targetPos;
  TurnTowards(targetPos);
  GetCharacterEntity().animations().Play();
  return true;
}
bool CSMoveDirectlyToTargetThenStop::Update(float) {
  if (StepTo(stopAtPos_)) {
    SendMoveProtocolToServer();
    return true;
  }
  Put(stopAtPos_);
  TurnTo(stopAtDir_);
  return false;
}

// Compares how far both points lie along dir, so a sideways offset does not matter. With dir
// (0,0,1) and pos (0,0,10), a character at (3,0,12) has arrived, since 12 >= 10. The length of dir
// does not matter either, as it scales both sides.
bool CSMoveDirectly::IsArrival(const CharacterEntity& entity, Vector3 pos, Vector3 dir) {
  return pos.SquaredLength() < 1e-10f || Dot(dir, entity.position) >= Dot(pos, dir);
}
bool CSMoveDirectly::StopAt(Vector3 targetPos, Vector3 targetDir) {
  if (IsArrival(GetCharacterEntity(), targetPos, targetDir)) {
    Stop();
    return false;
  }
  stopAtDir_ = targetDir.Normalized();
  stopAtPos_ = targetPos;
  TurnTo(targetDir);
  GetCharacterEntity().animations().Play();
  return true;
}
bool CSMoveDirectly::Update(float) {
  // Tested before the step, so the character can end up to one step past the place; it is not put
  // back.
  if (IsArrival(GetCharacterEntity(), stopAtPos_, stopAtDir_)) return false;
  Put(Ahead(GetCharacterEntity().GetCurrentSpeed()));
  SendMoveProtocolToServer();
  return true;
}

bool CSMoveUser::Move(Vector3) {
  engine::Log::Error("Only user can call CSRunByUser.Move(Vector3 dir)");
  Stop();
  return false;
}
bool CSMoveUser::Update(float) {
  Put(Ahead(GetCharacterEntity().GetCurrentSpeed()));
  return true;
}
// Stop still works, since the manager does not ask this for NUM.
bool CSMoveUser::CanChangeTo(CSMoveID id) const {
  if (id == CSMoveID::PASSIVE) return true;
  CSMove::CanChangeTo(id);  // for its warning
  return false;
}

}  // namespace Game::Logic::Entity::FSM::CharacterStateMove
