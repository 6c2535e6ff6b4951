/*
 * Leads the heroes from a won fight to the next as a state machine, of which OnAfterBattle runs
 * one state at a call. The states follow one another from GEN_MONSTER over GEN_SCENE, FIND_PATH,
 * RUN_TO_NEXT_STAGE and RUN to FINISH, and NONE rests. The first two are cut into steps counted by
 * step_, and what one step finds reaches the later ones through members such as genMonsterNode_.
 * FindWay fills nextPos with three points, which the running states follow by curRunIndex; without
 * a way the run is left out.
 */
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "engine/navigation/navigation.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/fsm/character_state_manager.h"
#include "fight/ai/battle_agent.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "idle/generation/gen_monster_node.h"
#include "idle/generation/nav_link_custom.h"
#include "idle/offline_battle_logic.h"
#include "local_service/entity_manager.h"
#include "local_service/fighters/character.h"
#include "local_service/pooled.h"
#include "net/net_manager.h"
#include "net/proto/common_messages.h"
#include "net/proto/message_ids.h"
#include "render/quality/game_quality.h"
#include "script/config/scene_sheets.h"
#include "world/camera/tp_camera.h"
#include "world/navigation/i_navigator.h"

// From a fight that is won to the next one. At most one costly step a frame.
namespace Game::Logic::OfflineBattle {

using Common::GameDebugLog;
using engine::Vector3;
using ID = Entity::FSM::CharacterStateID;

namespace {

constexpr float kNear = 1;  // from there on a point of the way counts as reached

bool IsWalkable(const Entity::CharacterEntity& hero, Vector3 position) {
  if (const auto* const agent = hero.battleAgent()) return agent->IsWalkable(position);
  return Common::Navigation::KilnNavMesh().IsWalkable(hero.entityId(), position);
}
engine::NavAgent* AgentOf(const Entity::CharacterEntity& hero) {
  return hero.actorInstance() ? hero.actorInstance()->navMeshAgent() : nullptr;
}
bool HasPath(const Entity::CharacterEntity& hero) {
  const engine::NavAgent* const agent = AgentOf(hero);
  return agent && agent->hasPath();
}
bool IsSameOrBelow(const engine::Transform& transform, const engine::Transform& top) {
  const engine::Transform* at = &transform;
  while (at && at != &top) at = at->parent();
  // Null means that the climb passed the root without meeting top. A transform counts as below
  // itself.
  return at != nullptr;
}

}  // namespace

void OfflineBattleLogic::OnAfterBattle() {
  // On weak hardware the behaviour trees are halted at the first call after a win; hasWon_ keeps
  // the later calls from doing it again.
  if (!hasWon_ && GameQuality::IsHardWareLowQuality()) {
    hasWon_ = true;
    TreeAI::BehaviourTreeManager::GetInstance().SetUpdateFlag(false);
  }
  switch (afterBattleStatus_) {
    case EAfterBattleStatus::GEN_MONSTER:
      return CreateMonsters();
    case EAfterBattleStatus::GEN_SCENE:
      return CreateLand();
    case EAfterBattleStatus::FIND_PATH:
      return FindPathOnAfterBattle();
    case EAfterBattleStatus::RUN_TO_NEXT_STAGE:
      return RunToNextStageOnAfterBattle();
    case EAfterBattleStatus::RUN:
      return RunOnAfterBattle();
    case EAfterBattleStatus::FINISH:
      return FinishOnAfterBattle();
    case EAfterBattleStatus::NONE:
      return;
  }
}

// --- The next wave --------------------------------------------------------------------------------------------------

void OfflineBattleLogic::Take(std::span<const Step> steps, EAfterBattleStatus next) {
  // The counter and the state move on before the step runs, so a state set by the step, or by
  // someone it calls, is not overwritten. Both lists of steps share step_, which is back at 0 when
  // a list has been finished.
  const Step step = steps[step_++];
  if (step_ == steps.size()) {
    step_ = 0;
    afterBattleStatus_ = next;
  }
  step(*this);
}

void OfflineBattleLogic::CreateMonsters() {
  using L = OfflineBattleLogic;
  // Each entry takes a call of its own. The second may find no node; the later ones then do
  // nothing, and the list still runs to its end, so the land grows without a new wave.
  static constexpr Step kSteps[] = {
      [](L& self) { self.BeginWave(); },
      [](L& self) { self.genMonsterNode_ = self.GetGenMonsterNodeScript(); },
      [](L& self) {
        self.playerPosition_ = self.FindPlayerPosition();
        if (self.genMonsterNode_) self.genMonsterNode_->InitMonster(self.playerPosition_, self.siteId_);
      },
      [](L& self) {
        if (self.genMonsterNode_) self.siteCfg_ = self.genMonsterNode_->GetSiteConf();
      },
      [](L& self) {
        if (self.genMonsterNode_) self.monsterGroupConf_ = self.genMonsterNode_->GetMonsterGroupConf();
        // BeginWave has cleared the group, so one that is set here came from the node, and the
        // node needs no second check.
        if (self.monsterGroupConf_) self.currentMonsterCount_ = self.genMonsterNode_->GetMonsterCount();
      },
      [](L& self) {
        if (!self.genMonsterNode_) return;
        self.genMonsterNode_->GenMonster(self.playerPosition_, self.siteCfg_, self.monsterGroupConf_);
      },
  };
  Take(kSteps, EAfterBattleStatus::GEN_SCENE);
}

void OfflineBattleLogic::BeginWave() {
  if (sceneGenerator_.IsOutOfMaxExtent()) {  // scripts lead the heroes to another site
    afterBattleStatus_ = EAfterBattleStatus::NONE;
    return Common::Net::NetManager::GetInstance().SendToClient(PBProto::ID_FIGHT_CHANGE_SITE_REQUEST,
                                                               PBProto::EmptyMsg());
  }
  // The later steps leave these untouched when they find nothing, so leftovers of the last wave
  // would otherwise be used again.
  genMonsterNode_ = nullptr;
  siteCfg_ = nullptr;
  monsterGroupConf_ = nullptr;
  currentMonsterCount_ = 0;
}

GenMonsterNode* OfflineBattleLogic::GetGenMonsterNode(const SceneNode& node) const {
  for (GenMonsterNode* const each : genMonsterComponents_) {
    if (IsSameOrBelow(each->transform(), node.transform())) return each;
  }
  return nullptr;
}
GenMonsterNode* OfflineBattleLogic::GetGenMonsterNodeScript() const {
  const NodeList* const road = sceneGenerator_.GetNearestNodeList();
  if (!road) return nullptr;
  // Goes from the end of the road backwards, so the piece nearest to the end that has a node wins.
  for (std::size_t i = road->size(); i-- > 0;) {
    const SceneNode* const piece = (*road)[i].get();
    if (!piece || !GetGenMonsterNode(*piece)) continue;
    // The check above also accepts a node below the piece, but the result is what its own object
    // yields. That may be null, and the search ends here all the same.
    auto* const found = piece->object().Get<GenMonsterNode>();
    if (!found) GameDebugLog::Log("GenMonsterNode component is missing for " + piece->object().name);
    return found;
  }
  GameDebugLog::LogError("can not find ground node");
  return nullptr;
}

// --- The next stretch of land ---------------------------------------------------------------------------------------

void OfflineBattleLogic::CreateLand() {
  using L = OfflineBattleLogic;
  static constexpr Step kShow = [](L& self) { self.sceneGenerator_.ShowConn(); };
  static constexpr Step kGrow = [](L& self) { self.sceneGenerator_.GenNext(false); };
  static constexpr Step kPave = [](L& self) { self.sceneGenerator_.BuildNavMesh(); };
  // Six calls in all. The mesh is built after both rounds of growth, so that one build takes in
  // the new land of both.
  static constexpr Step kSteps[] = {kShow, kGrow, kShow, kGrow, kPave, [](L& self) { self.LookAhead(); }};
  Take(kSteps, EAfterBattleStatus::FIND_PATH);
}

void OfflineBattleLogic::LookAhead() {
  sceneGenerator_.ShowConn();
  // Without a leader the notice at the end is not sent either; a missing camera alone does not
  // hold it back.
  if (!leader() || !leader()->tran()) return;
  if (auto* const camera = Common::TPCamera::Find()) {
    camera->SetTarget(leader()->tran());
    camera->SmoothFollow = camera->currentCameraState().runFollowSpeed;
  }
  Common::FollowedHeroCame.Push();
}

// --- The way --------------------------------------------------------------------------------------------------------

Vector3 OfflineBattleLogic::PointToRunTo() const {
  // The index is held to the three points that FindWay writes, whatever curRunIndex says.
  const auto index = static_cast<std::size_t>(std::clamp(curRunIndex, 0, 2));
  return index < nextPos.size() ? nextPos[index] : Vector3();  // scripts may have shortened the way
}

void OfflineBattleLogic::FindPathOnAfterBattle() {
  const LocalService::FightWork work;  // the client hears of it, and may end the fight
  const auto& fighters = LocalService::CEntityManager::GetInstance();
  // The loop runs over a copy, so a change of playerHeroes_ set off by a revival cannot break it.
  for (const auto& hero : std::vector(playerHeroes_)) {
    LocalService::CCharacter* const fallen = hero ? fighters.GetEntity(hero->entityId()) : nullptr;
    if (fallen && fallen->IsDeath()) fallen->OnReborn();  // it runs with the others
  }
  // This follows the revivals, so that the heroes who have just come back are healed and leave
  // fight mode too.
  for (LocalService::CCharacter* const each : fighters.GetAllEntity()) {
    each->RecoveryHealth();
    each->CancelFightMode();
  }
  const NodeList* const road = sceneGenerator_.GetNearestNodeList();
  if (!road) GameDebugLog::Log("!(nodeList != null)");
  // Without a way the next fight begins where the heroes stand.
  const bool found = road && FindWay(*road);
  afterBattleStatus_ = found ? EAfterBattleStatus::RUN_TO_NEXT_STAGE : EAfterBattleStatus::FINISH;
}

bool OfflineBattleLogic::FindWay(const NodeList& road) {
  if (lastNodeListCount_ == 8 && road.size() != 8) {
    GameDebugLog::LogError("nodeList.Count == " + std::to_string(road.size()));
  }
  lastNodeListCount_ = road.size();
  if (road.size() < 5) {
    GameDebugLog::Log("!(nearestIndex >= 0)");
    return false;
  }
  // Counted from the end of the road: with 8 pieces the run goes from piece 4 to piece 5, with 5
  // pieces from 1 to 2. The length check above keeps both inside the list.
  const SceneNode* const next = road[road.size() - 3].get();
  const SceneNode* const previous = road[road.size() - 4].get();
  // The way is drawn between the points by which the two pieces hang, so a piece that hangs on
  // nothing gives none.
  if (!next || !previous || !next->activeBaseCP || !previous->activeBaseCP) return false;
  const GenMonsterNode* const monsters = GetGenMonsterNode(*next);
  const bool hasTarget = monsters && monsters->currentCreatePoint;
  if (!hasTarget) GameDebugLog::LogError("!(genMonsterNode && genMonsterNode.currentCreatePoint)");
  // When no place for monsters is known the piece itself becomes the goal, and the run still takes
  // place.
  const engine::Transform& target = hasTarget ? monsters->currentCreatePoint->transform() : next->transform();

  const Vector3 from = previous->activeBaseCP->transform().position();
  const Vector3 to = next->activeBaseCP->transform().position();
  // The distance between the two bases plus one unit. With bases at 0 and 10 on an axis this is
  // 11, and the first two points become -11 and 21: on the same line, well outside the bases at
  // either end.
  const Vector3 further = to - from + (to - from).Normalized();
  nextPos = {from - further, to + further, target.position()};
  for (const auto& hero : playerHeroes_) {
    auto* const crosser = hero && hero->actorInstance() ? hero->actorInstance()->navAgentCustom() : nullptr;
    if (crosser) crosser->SetEnabled(true);
  }
  // The index belongs to the way just written; an old one would make the heroes skip its first
  // points.
  curRunIndex = 0;
  return true;
}

/// Whoever waits for the end of an animation may remove heroes, or end the battle.
void OfflineBattleLogic::RunToNextStageOnAfterBattle() {
  for (const auto& hero : std::vector(playerHeroes_)) {
    if (!hero) continue;
    ChangeTree(*hero, "RunNextStage");
    hero->characterStateManager().SetCurrentID(ID::RUN, true);
  }
  // Asked for after the loop, because the changes of state in it may have removed the hero that
  // led before.
  Hero* const first = leader();
  // Leaving here keeps the state, so the next call sets the trees and the running state again and
  // tries once more.
  if (!first || !IsWalkable(*first, PointToRunTo())) return;
  RunTo(*first, PointToRunTo(), false);
  // A way that one frame is enough for leaves no path behind.
  const bool isThere = Common::MathUtils::Distance(first->position, PointToRunTo()) < kNear;
  // Either one shows that the order to run took effect. If neither holds, the state stays and the
  // order is given again.
  if (isThere || HasPath(*first)) afterBattleStatus_ = EAfterBattleStatus::RUN;
}

void OfflineBattleLogic::RunOnAfterBattle() {
  Hero* const first = leader();
  if (!first || !first->tran()) return;
  const Vector3 target = PointToRunTo();
  // A leader that has dropped out of running and has no path would stand still, so it is sent to
  // the same point again.
  if (first->currentStateId() != ID::RUN && !HasPath(*first)) RunTo(*first, target, false);
  if (!first->tran()) return;  // whoever waited for the end of an animation has removed it
  const bool isLast = curRunIndex >= 2;
  // The last point counts as reached from less than 4 away, the two before it from less than 1. At
  // a distance of 3 the last leg is over, while an earlier one goes on.
  if (Common::MathUtils::Distance(first->tran()->position(), target) >= (isLast ? 4 : kNear)) {
    // Without an agent there is no path that carries the leader on between calls, so the order is
    // repeated each time.
    if (!AgentOf(*first)) RunTo(*first, target, false);
    return RunWithFormation();
  }
  if (isLast) {
    afterBattleStatus_ = EAfterBattleStatus::FINISH;
  } else {
    // The index has to move first, because PointToRunTo reads it for the new order.
    ++curRunIndex;
    RunTo(*first, PointToRunTo(), false);
  }
}

void OfflineBattleLogic::FinishOnAfterBattle() {
  // The first hero is left out; those behind it go back to their ordinary pace after the run in
  // formation.
  for (std::size_t i = 1; i < playerHeroes_.size(); ++i) {
    engine::NavAgent* const agent = playerHeroes_[i] ? AgentOf(*playerHeroes_[i]) : nullptr;
    if (!agent) continue;
    agent->acceleration = 1000;
    agent->speed = playerHeroes_[i]->runSpeed();
    playerHeroes_[i]->actorInstance()->SetAnimationSpeed(1);  // it may have had to catch up
  }
  // Set before BeforeBattle is called, so that a state chosen there is not overwritten.
  afterBattleStatus_ = EAfterBattleStatus::NONE;
  if (!isPaused_) return BeforeBattle();
  // A pause that was asked for during the way takes effect here, in place of the next fight.
  isPauseDone_ = false;
  sceneStatus_ = SceneStatus::PAUSE;
}

}  // namespace Game::Logic::OfflineBattle
