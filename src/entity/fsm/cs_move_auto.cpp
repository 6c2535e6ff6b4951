/*
 * Moves a character along a path of the navigation mesh. Move sets speed and goal, SetDestination
 * asks the agent for a path, and Update puts the character where the agent has advanced to and
 * reports the arrival. With a local service the path is asked for in the next update, otherwise
 * within Move. Both Move and Update need an actor with an agent.
 */
#include "entity/fsm/cs_move_auto.h"

#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/state/present_map.h"
#include "engine/clock.h"
#include "engine/navigation/navigation.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"

namespace Game::Logic::Entity::FSM::CharacterStateMove {

engine::NavAgent& CSMoveAuto::Agent() const {
  return *GetCharacterEntity().actorInstance()->navMeshAgent();  // or this move could not be current
}

bool CSMoveAuto::Move(Vector3 targetPos, bool isFollow, float speed, bool updateRotation) {
  const CharacterEntity& entity = GetCharacterEntity();
  entity.actorInstance()->SetNavMeshObstacleEnabled(false);  // or it would be in its own way
  engine::NavAgent& agent = Agent();
  turns_ = updateRotation;
  const bool stands = agent.speed <= 0.0001f || agent.velocity.Length() <= 0.0001f;
  // Without a speed of its own, a call leaves an agent that is under way as it is, and one that
  // stands gets the run speed. Setting the velocity too spares it the time to gather speed.
  if (speed > 0 || stands) {
    agent.speed = speed > 0 ? speed : entity.runSpeed();
    agent.velocity = (updateRotation ? entity.direction() : (targetPos - entity.position).Normalized()) * agent.speed;
  }
  IsFollow = isFollow;
  targetPos_ = targetPos;
  resetPathFlag_ = Common::presentMap.IsLocalService();
  if (!resetPathFlag_ && !SetDestination()) Stop();
  // True even if no place on the mesh was found and the move has just been stopped.
  return true;
}

bool CSMoveAuto::SetDestination() {
  resetPathFlag_ = false;
  engine::NavAgent& agent = Agent();
  agent.SetEnabled(true);
  const auto place = engine::NavSurface::Nearest(targetPos_, 3, agent.agentType);
  if (!place) return false;
  // The goal becomes the place on the mesh, since the character is put exactly there on arrival.
  targetPos_ = *place;
  if (!agent.SetDestination(targetPos_)) {
    Common::GameDebugLog::LogError("SetDestination fail." + std::to_string(GetCharacterEntity().entityId()) + " " +
                                   std::to_string(engine::Clock::frame()));
  }
  return true;
}

bool CSMoveAuto::Update(float) {
  engine::NavAgent& agent = Agent();
  if (resetPathFlag_) {
    if (!SetDestination()) return false;
    // The path may take a while. The flag is down by now, so later updates do not ask again.
    if (!agent.hasPath()) return true;
  }
  if (!agent.activeAndEnabled()) return true;
  CharacterEntity& entity = GetCharacterEntity();
  const float seconds = engine::Clock::delta();
  Put(agent.Advance(seconds));
  // Who was told to look somewhere, as at whom it strikes next, looks there first.
  if (turns_ && !entity.IsChangingDirection() && !entity.LooksAlong(agent.velocity)) {
    entity.SetDirection(agent.Turn(entity.tran()->rotation(), seconds) * engine::kForward, 0, true);
  }
  // A follower does not arrive, so something else has to end its move.
  if (IsFollow) return true;
  // While a path is pending, the remaining distance does not count as an arrival.
  if (agent.stopped || (!agent.pathPending() && agent.remainingDistance() < entity.stoppingDistance())) {
    Put(targetPos_);
    return false;
  }
  if (Common::presentMap.IsLocalService()) SlowDown(agent);
  return true;
}

void CSMoveAuto::SlowDown(engine::NavAgent& agent) const {
  const CharacterEntity& entity = GetCharacterEntity();
  const float distance = Common::MathUtils::Distance(entity.position, targetPos_);
  // Within kStopDistance the speed falls with the distance, but not below 0.7 of the run speed: at
  // 0.9 of that distance the share is 0.9, at half of it 0.7.
  const float share = distance < kStopDistance ? std::max(0.7f, distance / kStopDistance) : 1;
  const float speed = entity.runSpeed() * share;
  if (std::abs(speed - agent.speed) > 0.001f) agent.speed = speed;
}

void CSMoveAuto::Clear() {
  CSMove::Clear();
  resetPathFlag_ = false;
  const ActorInstance* const actor = GetCharacterEntity().actorInstance();
  // Clear also runs when a move is entered or left, and the character may have no actor or agent
  // then.
  if (!actor || !actor->navMeshAgent()) return;
  actor->navMeshAgent()->ResetPath();
  actor->navMeshAgent()->velocity = {};
}

}  // namespace Game::Logic::Entity::FSM::CharacterStateMove
