#include "entity/fsm/character_state_run.h"

#include "common/events/client_event_manager.h"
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
  nextFightAction_ = std::make_unique<PBProto::FightAction>(action);
}

void CharacterStateRun::OnEnter(ID) {
  CharacterEntity& entity = GetCharacterEntity();
  nextCheckTime_ = engine::Clock::preciseTime() + s_CheckInternal;
  lastPosition_ = entity.position;
  Begin(entity, ID::RUN, 0.15f);
  autoChangeState_ = entity.creatureType() != ECreatureType::TowerDefense;
}
void CharacterStateRun::OnExit(ID nextState, bool force) {
  CharacterState::OnExit(nextState, force);
  if (const auto action = std::move(nextFightAction_)) {
    Common::ClientEventManager::GetInstance().PushEvent(Common::GEHandleFightAction, false, 0.001f,
                                                        {core::ToValue(*action)});
  }
}
void CharacterStateRun::Update(float deltaTime) {
  if (autoChangeState_) {
    if (!IsMoving()) return Stand();
    CheckProgress();
  }
  CharacterState::Update(deltaTime);
}
void CharacterStateRun::CheckProgress() {
  const double now = engine::Clock::preciseTime();
  if (now < nextCheckTime_) return;
  const Vector3 position = GetCharacterEntity().position;
  nextCheckTime_ = now + s_CheckInternal;
  if (Common::MathUtils::IfValueApproximate(position, std::exchange(lastPosition_, position))) Stand();
}
void CharacterStateRun::CancelMove() {
  CharacterState::CancelMove();
  Stand();
}

bool CharacterStateWalk::IsMovingByUser() const {
  return GetMoveManager().GetCurrentID() == MoveID::USER;
}
void CharacterStateWalk::Update(float deltaTime) {
  if (!IsMoving()) Stand();
  CharacterState::Update(deltaTime);
}
void CharacterStateWalk::CancelMove() {
  CharacterState::CancelMove();
  Stand();
}

void CharacterStatePassiveRun::OnEnter(ID) {
  Begin(GetCharacterEntity(), ID::PASSIVE_MOVE, 0);
}
void CharacterStatePassiveRun::Update(float deltaTime) {
  if (!IsMoving()) return Stand();
  CharacterState::Update(deltaTime);
}

}  // namespace Game::Logic::Entity::FSM
