#include "common/events/client_event_manager.h"
#include "minigames/crowd/cm_trap_or_door.h"
#include "minigames/crowd/count_master_battle_core.h"
#include "minigames/crowd/count_master_handler.h"
#include "script/config/crowd_runner_sheets.h"
#include "script/config/lua_data_manager.h"

// The road grows, and the room's checkpoints are laid onto its points.
namespace Game::Logic::CountMasterNew {

script::Row<Config::ConfRoom> CountMasterBattleCore::room() const {
  return script::FindRow<Config::ConfRoom>(configID_);
}
int CountMasterBattleCore::checkpointCount() const {
  const auto row = room();
  return row ? static_cast<int>(row->checkpoint_list().size()) : 0;
}

void CountMasterBattleCore::GenNextStage() {
  const int ahead = static_cast<int>(points_.size()) - createPointStep_;
  if (!sceneGenerator_ || ahead > BattleDefine::m_restPointCountGenStage) return;
  for (int i = 0; i < 2 && sceneGenerator_; ++i) {
    sceneGenerator_->ShowConn();
    sceneGenerator_->GenNext(false);
  }
  if (sceneGenerator_) sceneGenerator_->ShowConn();
}

PointNode* CountMasterBattleCore::PointAt(int index) {
  if (index < 0) return nullptr;
  const std::size_t at = static_cast<std::size_t>(index);
  if (at >= points_.size() && sceneGenerator_) {
    sceneGenerator_->ShowConn();
    sceneGenerator_->GenNext(false);
  }
  const bool exists = at < points_.size() && points_[at].piece;
  return exists ? &points_[at].piece->GetListNode().at(points_[at].index) : nullptr;
}

void CountMasterBattleCore::GenStage(GenStatue kind) {
  if (points_.empty() || createStep_ >= static_cast<int>(points_.size())) return EndRun();
  if (kind != GenStatue::endBattle) {
    ReBackItem();
    genDoorStatus_ = EGenStatus::NONE;
  }
  if (kind == GenStatue::beforBattle) return GenBuilding();
  runPoint_ = nullptr;
  genMonsterStatus_ = EGenStatus::NONE;
  if (kind == GenStatue::None) genPlayerStatus_ = EGenStatus::FINISHED;
  const bool goesOn = kind == GenStatue::None ? GenBuildingAndMonster() : GenMonster();
  if (goesOn) {
    sceneStatus_ = EBattleState::RUN_TO_BATTLE;
    return;
  }
  // There is nothing left that was not used before: the same as behind the last checkpoint.
  const engine::Ptr<CountMasterBattleCore> self = this;
  if (kind == GenStatue::None) Common::ClientEventManager::GetInstance().PushEvent(Common::GENoticeBattleEndState);
  if (self) EndRun();
}

bool CountMasterBattleCore::GenBuildingAndMonster() {
  const auto row = room();
  if (!row || createStep_ + 1 >= checkpointCount()) {
    genMonsterStatus_ = EGenStatus::FINISHED;
    return false;
  }
  for (int i = 0; i < BattleDefine::m_genPointMaxCount && createStep_ < checkpointCount(); ++i) {
    if (!CreateDoorOrTrap(*row)) return false;
    ++createPointStep_;
    if (!CreateMonster(*row, createStep_)) return false;
    ++createStep_;
  }
  ++createPointStep_;
  return true;
}

void CountMasterBattleCore::GenBuilding() {
  const auto row = room();
  if (!row || createStep_ + 1 >= checkpointCount()) return;
  for (int i = 0; i < BattleDefine::m_genPointMaxCount && createStep_ < checkpointCount(); ++i) {
    if (!CreateDoorOrTrap(*row)) return EndRun();
    ++createStep_;
    ++createPointStep_;
  }
}

bool CountMasterBattleCore::GenMonster() {
  const auto row = room();
  if (!row || createStep_ - 1 == monsterStep_) return false;
  if (!CreateMonster(*row, createStep_ - 1)) return false;
  ++createPointStep_;
  return true;
}

/// False when the road does not reach so far.
bool CountMasterBattleCore::CreateDoorOrTrap(const Config::ConfRoom& row) {
  PointNode* const point = PointAt(createPointStep_);
  if (point) CreateSceneObject(GetPointData(row, createStep_), *point);
  return point != nullptr;
}
bool CountMasterBattleCore::CreateMonster(const Config::ConfRoom& row, int checkpoint) {
  hasMonster_ = false;
  monsterStep_ = checkpoint;
  const auto& entry = row.checkpoint_list()[static_cast<std::size_t>(checkpoint)];
  const int id = entry ? entry->monsterformation_id() : 0;
  const auto formation = id != 0 ? script::FindRow<Config::ConfMonsterFormation>(id) : nullptr;
  PointNode* const point = PointAt(createPointStep_);
  if (!point) return false;
  if (formation) {
    point->SetLeftPos(ESceneNodeDir::Mid);
    genMonsterStatus_ = EGenStatus::Gening;
    genMonsterCount_ = static_cast<int>(formation->monster_list().size());  // they may come at once
    const int asked = CountMasterHandler::CreateMonster(*formation, point->m_leftNode.get());
    genMonsterCount_ -= static_cast<int>(formation->monster_list().size()) - asked;
    hasMonster_ = asked > 0;
  }
  if (!hasMonster_ || genMonsterCount_ < 1) genMonsterStatus_ = EGenStatus::FINISHED;
  return true;
}

}  // namespace Game::Logic::CountMasterNew
