/*
 * Moves the team in formation between fights, one pass per call of RunWithFormation. It computes
 * places around the leader and sends each follower to its own, faster the further it lags. Heroes
 * that have entered a navigation link are instead moved by hand with their agent off, and
 * LeaveLink gives them back to the agent. The crosser's bEnterLink and bExitLink choose the path,
 * while lastFrameOnOffMeshLink tells the first frame on a link from later ones.
 */
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "engine/clock.h"
#include "engine/navigation/navigation.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/fsm/cs_move_auto.h"
#include "entity/fsm/cs_move_manager.h"
#include "idle/generation/nav_link_custom.h"
#include "idle/offline_battle_logic.h"
#include "script/config/formation_sheets.h"
#include "script/config/lua_data_manager.h"

// The heroes run to the next fight: the leader on its way, the others behind it, and all across links.
namespace Game::Logic::OfflineBattle {

using Common::GameDebugLog;
using engine::Vector3;
using ID = Entity::FSM::CharacterStateID;

namespace {

constexpr float kAcceleration = 1000;
constexpr float kCatchUp = 0.5f;  // more speed for each unit that one lags behind

}  // namespace

// Turns each sheet offset with the leader and then by a quarter turn around it. A slot without a
// usable row is skipped, so later places move up in the list. The result refers to a member that
// the next call overwrites.
const std::vector<Vector3>& OfflineBattleLogic::GetFormationPositions(const engine::Transform& leaderTran) {
  formationPositions_.clear();
  const Vector3 middle = leaderTran.position();
  for (int slot = 2; slot <= 5; ++slot) {
    const auto row = script::FindRow<Config::ConfFormationPosition>(slot);
    if (!row || row->position().size() < 2) continue;
    const Vector3 place = middle + leaderTran.rotation() * Vector3{row->position()[0], 0, row->position()[1]};
    formationPositions_.push_back(Common::MathUtils::RotateAround(place, middle, -90, engine::kUp));
  }
  return formationPositions_;
}

void OfflineBattleLogic::RunWithFormation() {
  const Hero* const first = leader();
  if (!first || !first->tran()) return;
  const std::vector<Vector3>& slots = GetFormationPositions(*first->tran());
  if (slots.empty()) return;
  // The leader needs no place, so three places serve up to four heroes, indexes 0 to 3; those
  // beyond that are not moved here.
  for (std::size_t i = 0; i < playerHeroes_.size() && i <= slots.size(); ++i) {
    Hero* const hero = playerHeroes_[i].get();
    if (!hero || !hero->actorInstance() || !hero->actorInstance()->navMeshAgent()) continue;
    const auto* const crosser = hero->actorInstance()->navAgentCustom();
    const Vector3 slot = slots[i > 0 ? i - 1 : 0];
    if (crosser && crosser->bEnterLink) {
      i > 0 ? FollowAcrossLink(*hero, slot) : LeadAcrossLink(*hero);
      if (!hero->actorInstance()) continue;
      // Set only after the crossing code has run, which still has to see the value of the last
      // frame.
      hero->actorInstance()->lastFrameOnOffMeshLink = true;
      hero->SetCurrentStateId(ID::RUN);
    } else {
      hero->actorInstance()->lastFrameOnOffMeshLink = false;
      if (i > 0) FollowLeader(*hero, slot);
    }
  }
}

// Beyond speedUpDistance the speed grows by half the excess. At a run speed of 4, a threshold of 2
// and a lag of 6 it is 4 + (6 - 2) * 0.5 = 6, and the animation plays at 6 / 4 = 1.5 so that the
// steps match. A run speed of 0 leaves the animation at 1 and avoids the division.
void OfflineBattleLogic::FollowLeader(Hero& hero, Vector3 slot) {
  const float behind = engine::Distance(hero.tran()->position(), slot), speed = hero.runSpeed();
  const bool isClose = behind < speedUpDistance;
  const float faster = isClose ? speed : speed + (behind - speedUpDistance) * kCatchUp;
  engine::NavAgent& agent = *hero.actorInstance()->navMeshAgent();
  agent.speed = faster;
  agent.acceleration = isClose ? kAcceleration : playerSpeedSmoothParam;
  hero.actorInstance()->SetAnimationSpeed(speed > 0 ? faster / speed : 1);
  if (!RunTo(hero, slot, true)) GameDebugLog::Log("Player " + hero.name() + " find path error");
}

void OfflineBattleLogic::FollowAcrossLink(Hero& hero, Vector3 slot) {
  Entity::ActorInstance& actor = *hero.actorInstance();
  engine::NavAgent& agent = *actor.navMeshAgent();
  auto& crosser = *actor.navAgentCustom();
  const Vector3 target = slot + engine::kUp * agent.baseOffset;
  const float behind = engine::Distance(hero.position, target);
  const float speed = hero.runSpeed() + std::max(behind - speedUpDistance, 0.0f) * kCatchUp;
  const Vector3 next = MoveTowards(hero.position, target, speed * engine::Clock::delta());
  // The step is pulled onto the nearest walkable surface; where none is found the plain step
  // stands.
  hero.SetPosition(engine::NavSurface::Nearest(next, 0, agent.agentType).value_or(next));
  if (crosser.bExitLink) {
    LeaveLink(hero, crosser);
  } else if (!actor.lastFrameOnOffMeshLink) {
    // Only the first frame on the link switches the agent off, so that it does not steer against
    // the positions set here.
    agent.SetEnabled(false);
  }
}

// Moves the leader straight to the link's exit at its agent's speed. On leaving, the agent is
// switched on before the next run is ordered, and curRunIndex is raised to at least 1 before
// PointToRunTo is asked.
void OfflineBattleLogic::LeadAcrossLink(Hero& hero) {
  Entity::ActorInstance& actor = *hero.actorInstance();
  engine::NavAgent& agent = *actor.navMeshAgent();
  auto& crosser = *actor.navAgentCustom();
  if (crosser.bExitLink) {
    if (curRunIndex < 1) {
      GameDebugLog::LogError("play 0 bExitLink == true but curRunIndex < 1, force curRunIndex = 1");
      curRunIndex = 1;
    }
    LeaveLink(hero, crosser);
    RunTo(hero, PointToRunTo(), false);
  } else {
    if (!actor.lastFrameOnOffMeshLink && agent.enabled()) {
      GameDebugLog::Log("play 0 bExitLink == true but agent.enabled = true");
      agent.SetEnabled(false);
    }
    hero.SetPosition(MoveTowards(hero.position, crosser.vExit, agent.speed * engine::Clock::delta()));
    auto* const move = dynamic_cast<Entity::FSM::CharacterStateMove::CSMoveAuto*>(
        hero.characterStateManager().GetMoveManager().GetCurrentMove());
    if (move) move->IsFollow = true;  // it does not end while its agent rests
  }
  hero.SetDirection(crosser.vExit - crosser.vEnter, 0, true);
}

void OfflineBattleLogic::LeaveLink(Hero& hero, NavAgentCustom& crosser) {
  hero.actorInstance()->SetNavMeshAgentEnabled(true);
  // With this cleared, the next pass of RunWithFormation treats the hero as an ordinary runner
  // again.
  crosser.bEnterLink = false;
  crosser.SetEnabled(false);
}

}  // namespace Game::Logic::OfflineBattle
