#pragma once

#include "common/events/game_event_id.h"
#include "common/events/notice.h"

namespace engine {
class SceneObject;
}

/// The numbers are those of events and scripts.
namespace Game::Logic::CountMasterNew {

/// What a run does.
enum class EBattleState : int { UNREADY, BEFORE_BATTLE, RUN_TO_BATTLE, BATTLE, AFTER_BATTLE, Finish, PAUSE };
/// How far a fight is.
enum class EFightStatus : int {
  NONE,
  BFFOREFIGHTING,
  FIGHTING,
  PAUSED,
  FINISHED,
  AFTERFINISH,
  AFTERBATTLERUN,
  AFTERBATTLE
};

enum class ESceneNodeType : int { Born, Point, Door1, Door2, Monster, NodeRoot };
enum class ECreateType : int { Init, Add, Delect };
struct SDoorData;

/// Something is to be made, or a piece of land has come or gone.
inline constexpr Common::Notice<ESceneNodeType, ECreateType, engine::Object*> LandChanged{
    Common::GESceneNoticeGenEntity};
inline constexpr Common::Notice<> BeginRun{Common::GESetBattleStart};
/// An organ stands there, or a hero has reached it: which one comes last.
inline constexpr Common::Notice<engine::SceneObject*, SDoorData, bool, std::optional<int>> OrganChanged{
    Common::GESceneDoorPositionChange};

struct BattleDefine {
  static constexpr int m_genMaxCount = 5;              // runners
  static constexpr int m_genPointMaxCount = 2;         // checkpoints that are built at once
  static constexpr int m_restPointCountGenStage = 10;  // road points that are kept ahead
  static constexpr float m_speedUpDistance = 0.05f;
  static constexpr float m_DoorDis = 1;  // units before a stop where the runners have arrived
};

}  // namespace Game::Logic::CountMasterNew
