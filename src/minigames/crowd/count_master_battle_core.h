#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "idle/generation/scene_generator.h"
#include "minigames/crowd/ccm_pool.h"
#include "minigames/crowd/crowd_kinds.h"
#include "minigames/crowd/gen_secen_root_node_new.h"
#include "minigames/crowd/i_core.h"
#include "minigames/crowd/s_door_data.h"
#include "script/config/lua_row.h"

namespace Game::Config {
class ConfRoom;
}

namespace Game::Logic::CountMasterNew {

class CMTrapOrDoor;

/// A run of "Follow me!": the runners run along a road that grows before them, from stop to stop. On the way they meet
/// doors and traps, and at some stops a fight. It ends behind the last checkpoint, or when nobody is left; event 543
/// says so, once. What doors do to the runners, scripts and the local service decide.
class CountMasterBattleCore final : public ICore, public OfflineBattle::ISceneGeneratorLogic {
 public:
  using Vector3 = engine::Vector3;
  using CharacterEntity = Entity::CharacterEntity;
  /// What a step of the road is for.
  enum class GenStatue { beforBattle, endBattle, None };

  void Init(int configId, int needPassPoint) override;
  void InitAfterPanelShow() override;
  void OnBeforeLoadSceneEnd(const ClientEvent&) override {}
  void OnLoadSceneResFinished(const ClientEvent& event) override;
  void OnEntityDeath(const ClientEvent& event) override;
  void OnDisableUpdate(const ClientEvent& event) override;
  void OnFightStart(const ClientEvent&) override {}
  void Tick() override;
  void FixedTick() override;
  void LateTick() override;
  void Pause() override {}
  void Resume() override;
  void MoveActor(float x, float y, float z) override;
  void Shutdown() override;
  const Heroes& GetHeroList() const override { return playerHeroes_; }
  engine::SceneObject* GetMonsterRoot() const override;
  float GetMoveDistance() const override;
  float GetHeroListHp() const override;

  Vector3 GetStartPosition() override;
  bool IsCanGeneratorConn() override { return true; }

  static float GetRunSpeed(float distance, float playerSpeed);
  void OnPause() { isWaitBegin_ = true; }

 private:
  /// Where a runner runs, from the one who leads, and how far to the sides.
  struct Slot {
    Vector3 offset;
    float least = 0, most = 0;  // z in the world
  };
  using Doors = std::vector<std::optional<SDoorData>>;  // the left and the right one
  struct RoadPoint {
    engine::Ptr<GenSecenRootNodeNew> piece;
    std::size_t index;  // on the piece
  };

  // Its life (count_master_battle_core.cpp).
  void Listen(bool on);
  void Clear();
  void InitAfterSceneReady();
  void InitBaseData();
  void OnNotice(const ClientEvent& event);
  void OnBegin(const ClientEvent&) { isWaitBegin_ = false; }
  void LookForHero();
  void OnEntityAdded(const ClientEvent& event);
  void OnModelChange(const ClientEvent& event);
  void FindPlayer();
  void SetGenPlayerStatus();
  void SetPlayerPos(int entityId);
  CharacterEntity* leader() const { return playerHeroes_.empty() ? nullptr : playerHeroes_.front().get(); }
  engine::Transform* leaderView() const;

  // Running (crowd_run.cpp).
  void SetPlayerTargetPos();
  void RunOn(CharacterEntity& hero, std::size_t slot);
  void GetRunTargetPos();
  void RunToBattle();
  void JudgePassDoorOrTrap();
  void UpdateMoveZ();
  void DealNoMonster();
  void OnAfterBattle();
  void OnFinish();
  /// Ends the run; scripts hear of it once.
  void EndRun();

  // Fights (crowd_fight.cpp).
  void StepFight();
  void BattleInit();
  void BeforeBattle();
  void JudgeBattleEnd();
  void BringTogether(std::int64_t strength, const CharacterEntity& monster);
  void JudgeBattleEndState();
  void ResetMoveFormation();
  void JudeAfterBattleEndRun();
  void StandInLine(CharacterEntity& hero, std::size_t slot);
  bool AreHeroesOnTheWay() const;

  // The road (crowd_road.cpp).
  script::Row<Config::ConfRoom> room() const;
  int checkpointCount() const;
  void GenNextStage();
  void GenStage(GenStatue kind);
  bool GenBuildingAndMonster();
  void GenBuilding();
  bool GenMonster();
  /// Returns a point of the road, which grows once more for it. Null when it still does not reach so far.
  PointNode* PointAt(int index);
  bool CreateDoorOrTrap(const Config::ConfRoom& room);
  bool CreateMonster(const Config::ConfRoom& room, int checkpoint);

  // Doors and traps (crowd_organs.cpp).
  static Doors GetPointData(const Config::ConfRoom& room, int checkpoint);
  static std::optional<SDoorData> AddOrganConf(int id, int checkpoint, bool isLeft);
  void CreateSceneObject(const Doors& doors, PointNode& point);
  void SetObject(const SDoorData& data, Vector3 position);
  void DealTrigerDoor(std::size_t door, std::size_t hero);
  void OnCollideDoor(const ClientEvent& event);
  void ReBackItem();

  std::unique_ptr<OfflineBattle::SceneGenerator> sceneGenerator_;
  int configID_ = 0;
  bool isHeroThere_ = false, isSceneThere_ = false, isPanelThere_ = false, isReady_ = false;
  bool isWaitBegin_ = true;  // until the panel lets the run begin
  bool isOver_ = false;

  EBattleState sceneStatus_ = EBattleState::UNREADY;
  EFightStatus fightStatus_ = EFightStatus::NONE;

  Heroes playerHeroes_;  // the one who leads first
  std::vector<Slot> slots_;
  float moveZ_ = 0;  // where the player steers, in units a second
  std::size_t resetHeroCount_ = 0;
  std::int64_t strength_ = 0;  // of all who fight, ...
  float strengthSince_ = 0;    // ... and since when it is that, in seconds
  EGenStatus genPlayerStatus_ = EGenStatus::NONE;
  int genPlayerCount_ = 0;  // asked for, and not there yet

  std::vector<RoadPoint> points_;  // of all pieces that have come, in their order
  engine::Ptr<engine::Transform> runPoint_, cameraTarget_;
  int createStep_ = 0;       // the next checkpoint to build, ...
  int createPointStep_ = 0;  // ... and the point that it takes
  int monsterStep_ = -1;     // the checkpoint whose monsters were asked for last
  int passPointIndex_ = 0;   // how many checkpoints the leader has reached
  bool passPointChanged_ = false;

  EGenStatus genDoorStatus_ = EGenStatus::NONE, genMonsterStatus_ = EGenStatus::NONE;
  bool hasMonster_ = false;                        // at the next stop
  int genMonsterCount_ = 0;                        // asked for, and not there yet
  int pendingDoors_ = 0;                           // models that are being loaded, ...
  int stretch_ = 0;                                // ... for this part of the road
  std::map<std::string, CCMPool> pools_;           // by the model's path
  std::vector<engine::Ptr<CMTrapOrDoor>> organs_;  // that stand on the road
};

/// Gives a runner a tree. Scripts, and those that decide for the runners, name trees by these.
void SetTree(Entity::CharacterEntity& hero, const char* tree);

}  // namespace Game::Logic::CountMasterNew
