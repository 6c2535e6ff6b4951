/*
 * Keeps characters in a state for as long as their move lasts: updates answer STAND once nothing
 * moves them. The run also compares positions from time to time, and hands on a waiting fight
 * action when it is left. The run and the passive move share Begin to start their animation.
 */
#include "entity/fsm/character_state_run.h"

#include "common/events/notices.h"
#include "common/math_utils.h"
#include "engine/clock.h"
#include "entity/actor_instance.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"
#include "entity/character_sheep_state.h"
#include "entity/fsm/cs_move_manager.h"
#include "net/proto/fight_report_messages.h"

namespace Game::Logic::Entity::FSM {
namespace {

void Begin(CharacterEntity& entity, CharacterStateID id, float transitionSeconds) {
  // Comes before the check for an animation, since a moving character must not be an obstacle even
  // if it has nothing to play.
  if (ActorInstance* const actor = entity.actorInstance()) actor->SetNavMeshObstacleEnabled(false);
  if (entity.sheepState && id == CharacterStateID::RUN) entity.sheepState->PlayAnimation(id);
  const std::string animation = entity.animations().NameOf(id);
  if (animation.empty()) return;
  entity.animations().Play({.name = animation, .transitionSeconds = transitionSeconds, .restart = true}, {});
}

}  // namespace

CharacterStateRun::CharacterStateRun(CharacterStateManager& manager) : CharacterState(manager, ID::RUN) {}
CharacterStateRun::~CharacterStateRun() = default;

void CharacterStateRun::SetNextFightAction(const PBProto::FightAction& action) {
  // The copy frees the caller from keeping the message. An action that still waits is replaced and
  // never pushed.
  nextFightAction_ = std::make_unique<PBProto::FightAction>(action);
}

void CharacterStateRun::OnEnter(ID) {
  CharacterEntity& entity = GetCharacterEntity();
  nextCheckTime_ = engine::Clock::preciseTime() + s_CheckInternal;
  lastPosition_ = entity.position;
  Begin(entity, ID::RUN, 0.15f);
  // In tower defense Update does not end the run. It then lasts until the move is finished or
  // cancelled, or another state is requested.
  autoChangeState_ = entity.creatureType() != ECreatureType::TowerDefense;
}
void CharacterStateRun::OnExit(ID nextState, bool force) {
  CharacterState::OnExit(nextState, force);
  // Moving the action out empties the field, so it is pushed once and the next run starts without
  // it.
  if (const auto action = std::move(nextFightAction_)) {
    Common::HandleFightAction.PushLater(0.001f, *action);
  }
}
CharacterState::Next CharacterStateRun::Update(float deltaTime) {
  if (autoChangeState_ && (!IsMoving() || !GetsOn())) return ID::STAND;
  return CharacterState::Update(deltaTime);
}
// A run entered at 10.0 is first looked at from 12.0 on. If it gets stuck at 12.1, it has still
// moved a little by 14.0, so this may show only at 16.0.
bool CharacterStateRun::GetsOn() {
  const double now = engine::Clock::preciseTime();
  if (now < nextCheckTime_) return true;
  const Vector3 position = GetCharacterEntity().position;
  nextCheckTime_ = now + s_CheckInternal;
  return !Common::MathUtils::IfValueApproximate(position, std::exchange(lastPosition_, position));
}
void CharacterStateRun::CancelMove() {
  CharacterState::CancelMove();
  Stand();
}

bool CharacterStateWalk::IsMovingByUser() const {
  return GetMoveManager().GetCurrentID() == MoveID::USER;
}
CharacterState::Next CharacterStateWalk::Update(float deltaTime) {
  return IsMoving() ? CharacterState::Update(deltaTime) : ID::STAND;
}
void CharacterStateWalk::CancelMove() {
  CharacterState::CancelMove();
  Stand();
}

void CharacterStatePassiveRun::OnEnter(ID) {
  Begin(GetCharacterEntity(), ID::PASSIVE_MOVE, 0);
}
CharacterState::Next CharacterStatePassiveRun::Update(float deltaTime) {
  return IsMoving() ? CharacterState::Update(deltaTime) : ID::STAND;
}

}  // namespace Game::Logic::Entity::FSM
