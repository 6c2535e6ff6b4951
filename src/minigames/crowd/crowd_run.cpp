#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/state/quality_levels.h"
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

// The way from stop to stop, along +x.
namespace Game::Logic::CountMasterNew {

using Common::ClientEventManager;
using ID = Entity::FSM::CharacterStateID;

namespace {

constexpr float kRoadMiddle = 25.46f;  // z, where the camera looks

}  // namespace

void CountMasterBattleCore::Tick() {
  LookForHero();
  if (isWaitBegin_) return;
  switch (sceneStatus_) {
    case EBattleState::RUN_TO_BATTLE:
      if (std::exchange(passPointChanged_, false)) {
        ClientEventManager::GetInstance().PushEvent(Common::GENoticeEntityDoorChange, {passPointIndex_});
      }
      break;
    case EBattleState::BATTLE:
      return StepFight();
    case EBattleState::AFTER_BATTLE:
      return OnAfterBattle();
    case EBattleState::Finish:
      return OnFinish();
    default:
      break;
  }
}

void CountMasterBattleCore::FixedTick() {
  if (isWaitBegin_) return;
  if (leaderView() && cameraTarget_) cameraTarget_->SetPosition({leaderView()->position().x, 0, kRoadMiddle});
  if (sceneStatus_ == EBattleState::BATTLE && fightStatus_ == EFightStatus::AFTERBATTLERUN) JudeAfterBattleEndRun();
  if (sceneStatus_ != EBattleState::RUN_TO_BATTLE) return;
  const engine::Ptr<CountMasterBattleCore> self = this;
  JudgePassDoorOrTrap();
  if (self && sceneStatus_ == EBattleState::RUN_TO_BATTLE) RunToBattle();
}

void CountMasterBattleCore::LateTick() {
  if (!isWaitBegin_) UpdateMoveZ();
}

void CountMasterBattleCore::MoveActor(float, float, float z) {
  moveZ_ = sceneStatus_ == EBattleState::RUN_TO_BATTLE && !playerHeroes_.empty() ? z : 0;
}

/// Moves the runners to the side. Where one has no more room, those behind it stay as well.
void CountMasterBattleCore::UpdateMoveZ() {
  if (moveZ_ == 0) return;
  for (std::size_t i = 0; i < playerHeroes_.size() && i < slots_.size(); ++i) {
    if (!playerHeroes_[i]) continue;
    CharacterEntity& hero = *playerHeroes_[i];
    const float z =
        std::min(std::max(hero.position.z + moveZ_ * engine::Clock::delta(), slots_[i].least), slots_[i].most);
    if (z == hero.position.z) return;
    hero.SetPosition({hero.position.x, hero.position.y, z});
  }
}

void CountMasterBattleCore::RunOn(CharacterEntity& hero, std::size_t slot) {
  auto& states = hero.characterStateManager();
  states.SetCurrentID(ID::RUN, true);
  if (auto* const state = states.GetCurrentState()) {
    state->MoveByDir(runPoint_->position() + slots_[slot].offset, engine::kRight);
  }
}

void CountMasterBattleCore::SetPlayerTargetPos() {
  for (std::size_t i = 0; runPoint_ && i < playerHeroes_.size() && i < slots_.size(); ++i) {
    if (!playerHeroes_[i] || playerHeroes_[i]->IsDead()) continue;
    SetTree(*playerHeroes_[i], "RunNextStage");
    RunOn(*playerHeroes_[i], i);
  }
}

void CountMasterBattleCore::GetRunTargetPos() {
  const PointNode* const point = PointAt(createPointStep_ - 1);
  if (!point || !point->m_leftNode) return EndRun();
  runPoint_ = point->m_leftNode;
  TreeAI::BehaviourTreeManager::GetInstance().SetUpdateFlag(false);
  Common::TPCamera::FollowRunner(cameraTarget_.get());
  SetPlayerTargetPos();
}

void CountMasterBattleCore::RunToBattle() {
  if (!runPoint_) return GetRunTargetPos();
  if (!leaderView()) return;
  const float reach = leader()->stoppingDistance() + BattleDefine::m_DoorDis;
  if (!(leaderView()->position().x > runPoint_->position().x - reach)) return;
  if (!hasMonster_) return DealNoMonster();
  sceneStatus_ = EBattleState::BATTLE;
  fightStatus_ = EFightStatus::NONE;
}

void CountMasterBattleCore::JudgePassDoorOrTrap() {
  for (std::size_t i = 0; i < organs_.size() && leader(); ++i) {
    if (organs_[i] && organs_[i]->IsTriggerDoor(leader(), 0, passPointIndex_, passPointChanged_)) {
      return DealTrigerDoor(i, 0);
    }
  }
}

// --- Stops and the end -----------------------------------------------------------------------------------------------

void CountMasterBattleCore::DealNoMonster() {
  auto& events = ClientEventManager::GetInstance();
  const engine::Ptr<CountMasterBattleCore> self = this;
  ReBackItem();
  events.PushEvent(Common::GENoticeBattleBeginState, {false});
  if (!self || sceneStatus_ != EBattleState::RUN_TO_BATTLE) return;
  GenNextStage();
  if (sceneStatus_ != EBattleState::RUN_TO_BATTLE) return;
  if (leader() && passPointIndex_ < checkpointCount()) {
    GenStage(GenStatue::None);
    if (sceneStatus_ == EBattleState::RUN_TO_BATTLE) GetRunTargetPos();
    return;
  }
  events.PushEvent(Common::GENoticeBattleEndState);
  if (self) EndRun();
}

void CountMasterBattleCore::OnAfterBattle() {
  if (QualityLevels::IsHardWareLowQuality()) TreeAI::BehaviourTreeManager::GetInstance().SetUpdateFlag(false);
  GenStage(GenStatue::endBattle);
}

void CountMasterBattleCore::EndRun() {
  sceneStatus_ = EBattleState::Finish;
  if (std::exchange(isOver_, true)) return;
  ClientEventManager::GetInstance().PushEvent(Common::GENoticeGameOverState, {leader() != nullptr});
}

void CountMasterBattleCore::OnFinish() {
  sceneStatus_ = EBattleState::UNREADY;
  for (CharacterEntity* const each : Entity::EntityManager::GetInstance().characters()) {
    if (!each->IsShowInScene() || each->IsDead()) continue;
    each->characterStateManager().SetCurrentID(ID::SIMPLE_STAND, false);
  }
}

void CountMasterBattleCore::Resume() {
  if (isWaitBegin_) return;
  if (auto* const camera = Common::TPCamera::Find()) camera->SetActive(true);
  using Common::GameDebugLog;
  GameDebugLog::Log("-----------m_sceneStatus " + core::EnumName(sceneStatus_) + "playerCount " +
                    std::to_string(playerHeroes_.size()) + "  m_fightStatus " + core::EnumName(fightStatus_));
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
  if (sceneStatus_ == EBattleState::RUN_TO_BATTLE) GetRunTargetPos();
}

}  // namespace Game::Logic::CountMasterNew
