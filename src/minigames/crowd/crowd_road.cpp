#include "engine/scene/scene_object.h"
#include "entity/character_entity.h"
#include "minigames/crowd/count_master_battle_core.h"
#include "minigames/crowd/count_master_handler.h"
#include "script/config/crowd_runner_sheets.h"
#include "script/config/lua_data_manager.h"
#include "world/camera/tp_camera.h"

// The road grows, and the room's checkpoints are laid onto its points.
namespace Game::Logic::CountMasterNew {

script::Row<Config::ConfRoom> CountMasterBattleCore::room() const {
  return script::FindRow<Config::ConfRoom>(configID_);
}
int CountMasterBattleCore::checkpointCount() const {
  const auto row = room();
  return row ? static_cast<int>(row->checkpoint_list().size()) : 0;
}

void CountMasterBattleCore::InitRoad() {
  InitBaseData();
  sceneGenerator_ = std::make_unique<OfflineBattle::SceneGenerator>(*this);
  sceneGenerator_->InitSceneGenRoot();
  const engine::Transform* const land = sceneGenerator_->GetSceneGenRootTrans();
  cameraTarget_ = land ? land->Find("CountCameraTarget") : nullptr;
  if (cameraTarget_) cameraTarget_->SetPosition(leader()->position);
  Common::TPCamera::FollowRunner(cameraTarget_.get());
}

/// Keeps some points ahead of the runners, and at least those that the next stretch takes.
engine::Routine CountMasterBattleCore::GrowRoad() {
  constexpr int kStretch = BattleDefine::m_genPointMaxCount + 1;
  if (pointsAhead() > BattleDefine::m_restPointCountGenStage) co_return;
  for (int i = 0; i < 2 || (i == 2 && pointsAhead() < kStretch); ++i) {
    sceneGenerator_->ShowConn();
    sceneGenerator_->GenNext(false);
    co_await StillOn();
  }
  sceneGenerator_->ShowConn();
}

PointNode* CountMasterBattleCore::NextPoint() const {
  const std::size_t next = static_cast<std::size_t>(createPointStep_);
  const bool exists = next < points_.size() && points_[next].piece;
  return exists ? &points_[next].piece->GetListNode().at(points_[next].index) : nullptr;
}

/// Lays the next checkpoints onto the road, each with its monsters if nobody is to fight before.
engine::Routine CountMasterBattleCore::BuildStretch(bool hasMonsters) {
  for (int i = 0; i < BattleDefine::m_genPointMaxCount && createStep_ < checkpointCount(); ++i) {
    PointNode* const point = NextPoint();
    if (!point) co_return;  // the stop is missing as well
    point->SetLeftPos(ESceneNodeDir::Left);
    for (const auto& [organ, place] : GetPointData(createStep_, *point)) {
      CreateSceneObject(organ, place);
      co_await StillOn();
    }
    ++createPointStep_;
    if (hasMonsters) CreateMonster(createStep_);
    co_await StillOn();
    ++createStep_;
  }
}

/// At the next point of the road, where the runners will stop.
void CountMasterBattleCore::CreateMonster(int checkpoint) {
  hasMonster_ = false;
  genMonsterCount_ = 0;
  const auto row = room();
  const auto entry = row ? row->checkpoint_list().at(static_cast<std::size_t>(checkpoint)) : nullptr;
  const int id = entry ? entry->monsterformation_id() : 0;
  const auto formation = id != 0 ? script::FindRow<Config::ConfMonsterFormation>(id) : nullptr;
  PointNode* const point = NextPoint();
  if (!formation || !point) return;
  point->SetLeftPos(ESceneNodeDir::Mid);
  const int asked = CountMasterHandler::CreateMonster(*formation, point->m_leftNode.get());
  genMonsterCount_ += asked;  // some may have come already
  hasMonster_ = asked > 0;
}

}  // namespace Game::Logic::CountMasterNew
