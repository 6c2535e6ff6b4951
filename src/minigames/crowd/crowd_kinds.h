#pragma once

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

// Of event 535.
enum class ESceneNodeType : int { Born, Point, Door1, Door2, Monster, NodeRoot };
enum class ECreateType : int { Init, Add, Delect };

struct BattleDefine {
  static constexpr int m_genMaxCount = 5;              // runners
  static constexpr int m_genPointMaxCount = 2;         // checkpoints that are built at once
  static constexpr int m_restPointCountGenStage = 10;  // road points that are kept ahead
  static constexpr float m_speedUpDistance = 0.05f;
  static constexpr float m_DoorDis = 1;  // units before a stop where the runners have arrived
};

}  // namespace Game::Logic::CountMasterNew
