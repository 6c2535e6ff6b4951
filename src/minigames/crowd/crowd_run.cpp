/*
 * Drives a run as one routine that Tick() steps: it waits for panel and leader, builds the road,
 * then goes from stop to stop with a fight where monsters stand. Run() alone decides the order,
 * while the fixed and late ticks move the camera, test the organs and apply the steering between
 * its steps. They share sceneStatus_, which says whether steering and organs count, and runPoint_,
 * the stop ahead. After each event the routine checks that it is still the current one before it
 * goes on.
 */
#include <algorithm>

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "core/enum_names.h"
#include "core/parse.h"
#include "engine/clock.h"
#include "engine/vector_text.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_manager.h"
#include "fight/ai/behaviour_tree_manager.h"
#include "minigames/crowd/cm_trap_or_door.h"
#include "minigames/crowd/count_master_battle_core.h"
#include "world/camera/tp_camera.h"

// The run from stop to stop, along +x.
namespace Game::Logic::CountMasterNew {

using ID = Entity::FSM::CharacterStateID;

namespace {

constexpr float kRoadMiddle = 25.46f;  // z, where the camera looks

void LetEverybodyStand() {
  for (Entity::CharacterEntity* const each : Entity::EntityManager::GetInstance().characters()) {
    if (!each->IsShowInScene() || each->IsDead()) continue;
    each->characterStateManager().SetCurrentID(ID::SIMPLE_STAND, false);
  }
}

}  // namespace

engine::Routine CountMasterBattleCore::Run() {
  while (!IsReady()) co_await NextTick();
  InitRoad();
  sceneGenerator_->BeginProcess();
  co_await StillOn();
  co_await GrowRoad();
  co_await BuildStretch(true);
  sceneStatus_ = EBattleState::RUN_TO_BATTLE;
  // Hands control back once the status has left UNREADY. From here on Tick() holds the run while
  // isWaitBegin_ is set, so nobody sets off before the panel allows it.
  co_await NextTick();

  for (bool isLast = false; !isLast && leader() && TakeNextStop();) {
    co_await RunToStop();
    if (!leader()) break;
    // Kept as a copy, because CreateMonster() overwrites hasMonster_ for the next stop while this
    // one is still being dealt with.
    const bool isFight = hasMonster_;
    if (isFight) {
      // Ends the running state before the wait, so that organs are no longer tested and new
      // steering counts as 0.
      sceneStatus_ = EBattleState::BATTLE;
      fightStatus_ = EFightStatus::NONE;
      while (!IsEverybodyThere()) co_await NextTick();
    }
    // Has to come before BuildStretch(), or the new organs would be taken back with the old ones.
    ReBackItem();
    co_await Tell(Common::GENoticeBattleBeginState, isFight);
    co_await GrowRoad();
    // With six checkpoints, createStep_ is 2, 4 and 6 at the stops, and the third is the last.
    // With five, it is 4 at the second stop, which ends the run without the fifth.
    isLast = createStep_ + 1 >= checkpointCount();  // they are built in pairs
    if (isFight) sceneGenerator_->BuildNavMesh();   // whoever fights looks for a way to the others
    // During a fight the next monsters are not asked for yet: Fight() counts every living defender
    // in the scene, and would take them for part of this one.
    if (!isLast) co_await BuildStretch(!isFight);
    if (isFight) co_await Fight();
    if (isFight || isLast) co_await Tell(Common::GENoticeBattleEndState);
    if (isFight && !isLast && leader()) {
      co_await LineUp();
      // Makes up for the monsters held back above. createStep_ - 1 is the checkpoint built last,
      // and the next free point is still the coming stop, as TakeNextStop() has not used it up.
      CreateMonster(createStep_ - 1);
      co_await StillOn();
    }
  }

  sceneStatus_ = EBattleState::Finish;
  co_await Tell(Common::GENoticeGameOverState, leader() != nullptr);
  sceneStatus_ = EBattleState::UNREADY;
  LetEverybodyStand();
}

/// Takes the run as far as it goes by now. Nothing happens while it is paused on the way, or when somebody who hears of
/// it asks for this.
void CountMasterBattleCore::Tick() {
  // While UNREADY, the run is stepped even before the panel lets it begin, so the road can be
  // built behind it. A set stepping_ means that this call comes from within a step.
  if (!run_ || stepping_ || (isWaitBegin_ && sceneStatus_ != EBattleState::UNREADY)) return;
  // Shares ownership, so the routine outlives its own step even if run_ is dropped or replaced in
  // the middle of it.
  stepping_ = run_;
  stepping_->Step(false);
  // Cleared before an error is passed on; otherwise a failed step would block each later tick.
  std::exchange(stepping_, nullptr)->Rethrow();
}

engine::Routine CountMasterBattleCore::StillOn() {
  // Tick() steps only run_, so a routine that has been replaced stays suspended here. If it is
  // still current, this finishes without losing a tick.
  if (stepping_ != run_) co_await NextTick();  // which does not come
}

void CountMasterBattleCore::InitAfterPanelShow() {
  if (!std::exchange(isPanelThere_, true)) Tick();  // a run that is under way takes its own time
}

/// Heroes are announced a second after they have come. The road need not wait for that.
bool CountMasterBattleCore::IsReady() {
  if (!leader()) FindPlayer();
  return isPanelThere_ && leader();
}

// --- To the next stop ------------------------------------------------------------------------------------------------

bool CountMasterBattleCore::TakeNextStop() {
  const PointNode* const point = NextPoint();
  // The stop uses up a point of its own, so a full stretch takes three: two checkpoints and the
  // stop.
  ++createPointStep_;
  runPoint_ = point ? point->m_leftNode : nullptr;
  if (!runPoint_) return false;
  sceneStatus_ = EBattleState::RUN_TO_BATTLE;
  SetOff();
  return true;
}

void CountMasterBattleCore::SetOff() {
  TreeAI::BehaviourTreeManager::GetInstance().SetUpdateFlag(false);
  Common::TPCamera::FollowRunner(cameraTarget_.get());
  SetPlayerTargetPos();
}

/// Ends on the way when nobody is left.
engine::Routine CountMasterBattleCore::RunToStop() {
  int told = passPointIndex_;
  while (leader() && !IsAtStop()) {
    co_await NextTick();
    // Compares with the number told last, so a rise from 2 to 4 between two ticks is told once, as
    // 4.
    if (told == passPointIndex_) continue;
    told = passPointIndex_;
    co_await Tell(Common::GENoticeEntityDoorChange, told);
  }
}

bool CountMasterBattleCore::IsAtStop() const {
  if (!runPoint_ || !leaderView()) return false;
  // With a stop at x = 50 and a stopping distance of 0.5, the reach is 1.5 and the leader has
  // arrived beyond 48.5.
  const float reach = leader()->stoppingDistance() + BattleDefine::m_DoorDis;
  return leaderView()->position().x > runPoint_->position().x - reach;
}

void CountMasterBattleCore::SetPlayerTargetPos() {
  for (std::size_t i = 0; runPoint_ && i < playerHeroes_.size() && i < slots_.size(); ++i) {
    if (!playerHeroes_[i] || playerHeroes_[i]->IsDead()) continue;
    SetTree(*playerHeroes_[i], "RunNextStage");
    RunOn(*playerHeroes_[i], i);
  }
}
void CountMasterBattleCore::RunOn(CharacterEntity& hero, std::size_t slot) {
  auto& states = hero.characterStateManager();
  // The state must be changed first, since the target below goes to whichever state is current.
  states.SetCurrentID(ID::RUN, true);
  if (auto* const state = states.GetCurrentState()) {
    state->MoveByDir(runPoint_->position() + slots_[slot].offset, engine::kRight);
  }
}

// --- What the player does --------------------------------------------------------------------------------------------

void CountMasterBattleCore::MoveActor(float, float, float z) {
  moveZ_ = sceneStatus_ == EBattleState::RUN_TO_BATTLE && !playerHeroes_.empty() ? z : 0;
}

/// Moves the runners to the side. Where one has no more room, those behind it stay as well.
void CountMasterBattleCore::UpdateMoveZ() {
  if (moveZ_ == 0) return;
  for (std::size_t i = 0; i < playerHeroes_.size() && i < slots_.size(); ++i) {
    if (!playerHeroes_[i]) continue;
    CharacterEntity& hero = *playerHeroes_[i];
    // At z = 25, with moveZ_ 3 and a frame of 0.02 seconds, this gives 25.06, or 25.04 if that is
    // the slot's most.
    const float z =
        std::min(std::max(hero.position.z + moveZ_ * engine::Clock::delta(), slots_[i].least), slots_[i].most);
    // Whoever just reaches the limit still moves, and so do those behind; only in the next frame
    // is z unchanged and the loop left.
    if (z == hero.position.z) return;
    hero.SetPosition({hero.position.x, hero.position.y, z});
  }
}

void CountMasterBattleCore::FixedTick() {
  if (isWaitBegin_) return;
  // Takes only x from the leader, so steering to the side does not move the camera's target.
  if (leaderView() && cameraTarget_) cameraTarget_->SetPosition({leaderView()->position().x, 0, kRoadMiddle});
  if (sceneStatus_ == EBattleState::RUN_TO_BATTLE && runPoint_) JudgePassDoorOrTrap();
}
void CountMasterBattleCore::LateTick() {
  if (!isWaitBegin_) UpdateMoveZ();
}

void CountMasterBattleCore::JudgePassDoorOrTrap() {
  for (const auto& organ : organs_) {
    // Deals with one organ at most in a fixed tick. Returning at once also means that the loop
    // does not go on in organs_ after others have heard of it.
    if (organ && organ->IsTriggerDoor(leader(), passPointIndex_)) return DealTrigerDoor(*organ);
  }
}

void CountMasterBattleCore::Resume() {
  if (isWaitBegin_) return;
  if (auto* const camera = Common::TPCamera::Find()) camera->SetActive(true);
  using Common::GameDebugLog;
  GameDebugLog::Log("-----------m_sceneStatus " + core::EnumName(sceneStatus_) + "playerCount " +
                    std::to_string(playerHeroes_.size()) + "  m_fightStatus " + core::EnumName(fightStatus_));
  // LineUp() runs while the status is still BATTLE. This part only logs how far each runner is
  // from his place.
  if (sceneStatus_ == EBattleState::BATTLE && fightStatus_ == EFightStatus::AFTERBATTLERUN) {
    for (std::size_t i = 1; i < playerHeroes_.size() && i < slots_.size() && leader(); ++i) {
      if (!playerHeroes_[i]) continue;
      const CharacterEntity& hero = *playerHeroes_[i];
      const Vector3 end = leader()->position + slots_[i].offset;
      GameDebugLog::Log("----------- JudeAfterBattleEndRun i " + std::to_string(i) +
                        " == dis  == " + core::NumberText(Distance(hero.position, end)) + "  ----  " +
                        VectorText(hero.position) + " == end " + VectorText(end));
      GameDebugLog::Log("----------- JudeAfterBattleEndRun m_resetHeplayerHeroes[i].GetCurrentID " +
                        core::EnumName(hero.currentStateId()));
    }
  }
  // Gives the runners their trees and the same stop again; in other states nobody is sent
  // anywhere.
  if (sceneStatus_ == EBattleState::RUN_TO_BATTLE) SetOff();
}

}  // namespace Game::Logic::CountMasterNew
