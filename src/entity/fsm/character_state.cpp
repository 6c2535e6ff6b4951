#include "entity/fsm/character_state.h"

#include "engine/clock.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"
#include "entity/fsm/anchored_moves.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/fsm/cs_move_auto.h"
#include "entity/fsm/cs_move_manager.h"
#include "entity/fsm/cs_move_passive.h"
#include "entity/fsm/straight_moves.h"

namespace Game::Logic::Entity::FSM {

using namespace CharacterStateMove;

CharacterEntity& CharacterState::GetCharacterEntity() const {
  return manager_.GetCharacterEntity();
}
CSMoveManager& CharacterState::GetMoveManager() const {
  return manager_.GetMoveManager();
}

void CharacterState::Clear() {
  GetMoveManager().Clear();
}
void CharacterState::OnEnter(ID) {
  Clear();
  startTime_ = engine::Clock::preciseTime();
  GetCharacterEntity().animations().Play();
}
void CharacterState::OnExit(ID, bool) {
  Clear();
}
CharacterState::Next CharacterState::Update(float deltaTime) {
  GetMoveManager().Update(deltaTime);
  return {};
}
void CharacterState::CancelMove() {
  GetMoveManager().Stop();
}
bool CharacterState::IsMoving() const {
  return GetMoveManager().IsMoving();
}
void CharacterState::Stand() {
  manager_.SetCurrentID(ID::STAND, false);
}

CSMove* CharacterState::StartMove(MoveID id, bool force) {
  if (!force && !CanMove()) return nullptr;
  CSMoveManager& moves = GetMoveManager();
  return moves.SetCurrentID(id, force) ? moves.GetCurrentMove() : nullptr;
}

bool CharacterState::MoveByUser(Vector3 dir) {
  if (auto* const move = dynamic_cast<CSMoveUser*>(StartMove(MoveID::USER, false))) move->Move(dir);
  return false;
}
bool CharacterState::AutoMove(Vector3 targetPos, bool isFollow, bool force, float speed, bool updateRotation) {
  auto* const move = dynamic_cast<CSMoveAuto*>(StartMove(MoveID::AUTO, force));
  return move && move->Move(targetPos, isFollow, speed, updateRotation);
}
bool CharacterState::MoveDirectlyToTargetThenStop(Vector3 targetPos, Vector3 targetDir) {
  auto* const move =
      dynamic_cast<CSMoveDirectlyToTargetThenStop*>(StartMove(MoveID::DIRECTLY_TO_TARGET_THEN_STOP, false));
  return move && move->StopAt(targetPos, targetDir);
}

template <class Move, class Start>
bool CharacterState::Force(MoveID id, Start start, Vector3 place, Vector3 direction) {
  if (auto* const move = dynamic_cast<Move*>(StartMove(id, true))) return (move->*start)(place, direction);
  GetCharacterEntity().SetPosition(place);
  GetCharacterEntity().SetDirection(direction, 0.2f, false);
  return false;
}
bool CharacterState::MoveByElseEntity(Vector3 anchorPos, Vector3 anchorDir) {
  return Force<CSMoveElseEntity>(MoveID::ELSE_ENTITY, &CSMoveElseEntity::Move, anchorPos, anchorDir);
}
bool CharacterState::MoveByFollow(Vector3 anchorPos, Vector3 anchorDir) {
  return Force<CSMoveFollow>(MoveID::FOLLOW, &CSMoveFollow::Move, anchorPos, anchorDir);
}
bool CharacterState::MoveByElseEntityThenStop(Vector3 targetPos, Vector3 targetDir) {
  return Force<CSMoveElseEntityThenStop>(MoveID::ELSE_ENTITY_THEN_STOP, &CSMoveElseEntityThenStop::StopAt, targetPos,
                                         targetDir);
}
bool CharacterState::MoveByDir(Vector3 targetPos, Vector3 targetDir) {
  if (auto* const move = dynamic_cast<CSMoveDirectly*>(StartMove(MoveID::MOVE_BY_DIR, true))) {
    return move->StopAt(targetPos, targetDir);
  }
  GetCharacterEntity().SetPosition(targetPos);
  return false;
}
bool CharacterState::MovePassively(Vector3 targetPos, int /*animationID*/) {
  if (auto* const move = dynamic_cast<CSMovePassive*>(StartMove(MoveID::PASSIVE, true))) {
    return move->StartMove(targetPos, 0.5f);
  }
  GetCharacterEntity().SetPosition(targetPos);
  GetMoveManager().Stop();
  return false;
}

}  // namespace Game::Logic::Entity::FSM
