/*
 * Holds what the ways of moving share: reports to the server, turns, and steps in the direction
 * the character faces. Everything acts on the entity, which is reached through the manager, so the
 * only state that changes here is the time of the last report.
 */
#include "entity/fsm/cs_move.h"

#include "common/utils.h"
#include "core/enum_names.h"
#include "engine/clock.h"
#include "engine/log.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/fsm/cs_move_manager.h"

namespace Game::Logic::Entity::FSM::CharacterStateMove {

bool CSMove::CanChangeTo(CSMoveID id) const {
  if (id == CSMoveID::ELSE_ENTITY || id == CSMoveID::ELSE_ENTITY_THEN_STOP || id == CSMoveID::PASSIVE) return true;
  engine::Log::Warning(GetCharacterEntity().name() + ": Else entity should not move with type: " + core::EnumName(id));
  return false;
}

CharacterEntity& CSMove::GetCharacterEntity() const {
  return manager_.GetCharacterEntity();
}

void CSMove::SendMoveProtocolToServer() {
  const double now = engine::Clock::preciseTime();
  // After a report at 5.00 a call at 5.02 is dropped, not saved up, and one at 5.04 goes out.
  // Clear sets the time back to zero, so an earlier move does not hold up the first report of the
  // next.
  if (now - lastSendTime_ <= SEND_PROTOCOL_INTERVAL) return;
  lastSendTime_ = now;
  CharacterEntity& entity = GetCharacterEntity();
  const CharacterState* const state = entity.characterStateManager().GetCurrentState();
  const bool runs = state && (state->id() == CharacterStateID::RUN || state->id() == CharacterStateID::WALK);
  entity.Report(runs ? MoveReports::Run : MoveReports::Move);
}

void CSMove::Stop() {
  manager_.Stop();
}
void CSMove::TurnTo(Vector3 direction) {
  GetCharacterEntity().SetDirection(direction, 0.2f, false);
}
void CSMove::TurnTowards(Vector3 place) {
  TurnTo(place - GetCharacterEntity().position);
}
void CSMove::Put(Vector3 place) {
  GetCharacterEntity().SetPosition(place);
}
bool CSMove::IsAt(Vector3 place) const {
  return Common::Utils::Utils::IsXZEqual(GetCharacterEntity().position, place);
}
CSMove::Vector3 CSMove::Ahead(float speed) const {
  const CharacterEntity& entity = GetCharacterEntity();
  return entity.position + entity.direction() * (speed * engine::Clock::delta());
}
bool CSMove::StepTo(Vector3 place) {
  if (IsAt(place)) return false;
  // The turn comes first, because Ahead follows the direction of the character and not the place.
  TurnTowards(place);
  const CharacterEntity& entity = GetCharacterEntity();
  const Vector3 next = Ahead(entity.GetCurrentSpeed());
  const Vector3 before = place - entity.position, after = place - next;
  // The product tells whether the place still lies ahead, leaving height out. With 1 to go and a
  // step of 0.4 it is 1 * 0.6, so the step is made. With 0.3 to go it is 0.3 * -0.1, and the
  // character stays where it is.
  if (before.x * after.x + before.z * after.z <= 0) return false;
  Put(next);
  return true;
}

}  // namespace Game::Logic::Entity::FSM::CharacterStateMove
