#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "common/entity_kinds.h"
#include "core/value.h"
#include "engine/scene/routine.h"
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
///
/// Run() is all of this from top to bottom. Whoever hears of an event may end the run in the middle of it.
class CountMasterBattleCore final : public ICore, public OfflineBattle::ISceneGeneratorLogic {
 public:
  using Vector3 = engine::Vector3;
  using CharacterEntity = Entity::CharacterEntity;

  void Init(int configId, int needPassPoint) override;
  void InitAfterPanelShow() override;
  void OnBeforeLoadSceneEnd() override {}
  void OnLoadSceneResFinished(int sceneId) override;
  void OnEntityDeath(int entityId) override;
  void OnDisableUpdate() override;
  void OnFightStart() override {}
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
  struct RoadPoint {
    engine::Ptr<GenSecenRootNodeNew> piece;
    std::size_t index;  // on the piece
  };
  struct Place {
    SDoorData organ;
    Vector3 position;
  };

  // Its life (count_master_battle_core.cpp).
  void Clear();
  void OnLandChanged(ESceneNodeType node, ECreateType what, engine::Object* place);
  void OnBegin() { isWaitBegin_ = false; }
  void OnEntityAdded(int id, Common::EFightGroup group);
  void OnModelChange(int id, int hero, int level);
  void FindPlayer();
  void SetGenPlayerStatus();
  void SetPlayerPos(int entityId);
  CharacterEntity* leader() const { return playerHeroes_.empty() ? nullptr : playerHeroes_.front().get(); }
  engine::Transform* leaderView() const;

  // The run (crowd_run.cpp).
  engine::Routine Run();
  engine::Routine RunToStop();
  static std::suspend_always NextTick() { return {}; }
  /// Follows whatever others hear of: when they have ended the run, or begun another one, it goes no further.
  engine::Routine StillOn();
  template <class... Arguments>
  engine::Routine Tell(int event, Arguments... arguments) {
    Common::ClientEventManager::GetInstance().PushEvent(event, {arguments...});
    return StillOn();
  }
  bool IsReady();
  void InitBaseData();
  bool TakeNextStop();
  void SetOff();
  void SetPlayerTargetPos();
  void RunOn(CharacterEntity& hero, std::size_t slot);
  bool IsAtStop() const;
  void JudgePassDoorOrTrap();
  void UpdateMoveZ();

  // Fights (crowd_fight.cpp).
  engine::Routine Fight();
  engine::Routine LineUp();
  bool IsEverybodyThere();
  void BeginFight();
  void BringTogether(const CharacterEntity& monster);
  void RunIntoLine();
  bool IsInLine();

  // The road (crowd_road.cpp).
  script::Row<Config::ConfRoom> room() const;
  int checkpointCount() const;
  int pointsAhead() const { return static_cast<int>(points_.size()) - createPointStep_; }
  void InitRoad();
  engine::Routine GrowRoad();
  engine::Routine BuildStretch(bool hasMonsters);
  /// Returns the next point to use; null when the road does not reach so far.
  PointNode* NextPoint() const;
  void CreateMonster(int checkpoint);

  // Doors and traps (crowd_organs.cpp).
  std::vector<Place> GetPointData(int checkpoint, const PointNode& point) const;
  static std::optional<SDoorData> AddOrganConf(int id, int checkpoint, bool isLeft);
  void CreateSceneObject(const SDoorData& data, Vector3 position);
  void SetObject(const SDoorData& data, Vector3 position);
  void DealTrigerDoor(CMTrapOrDoor& organ);
  void OnOrganChanged(engine::SceneObject* organ, const SDoorData& data, bool isReached);
  void ReBackItem();

  std::unique_ptr<OfflineBattle::SceneGenerator> sceneGenerator_;
  int configID_ = 0;
  std::shared_ptr<engine::Routine> run_;       // from when the map is there
  std::shared_ptr<engine::Routine> stepping_;  // the one that Tick() is in; it may have been ended meanwhile
  bool isPanelThere_ = false;
  bool isWaitBegin_ = true;  // until the panel lets the run begin

  // Where the run is, for those outside of it.
  EBattleState sceneStatus_ = EBattleState::UNREADY;
  EFightStatus fightStatus_ = EFightStatus::NONE;

  Heroes playerHeroes_;     // the one who leads first
  int genPlayerCount_ = 0;  // asked for, and not there yet
  std::vector<Slot> slots_;
  float moveZ_ = 0;  // where the player steers, in units a second

  std::vector<RoadPoint> points_;  // of all pieces that have come, in their order
  engine::Ptr<engine::Transform> runPoint_, cameraTarget_;
  int createStep_ = 0;       // the next checkpoint to build, ...
  int createPointStep_ = 0;  // ... and the point that it takes
  int passPointIndex_ = 0;   // how many checkpoints the leader has reached

  bool hasMonster_ = false;                        // at the next stop
  int genMonsterCount_ = 0;                        // asked for, and not there yet
  int stretch_ = 0;                                // rises when doors and traps go
  std::map<std::string, CCMPool> pools_;           // by the model's path
  std::vector<engine::Ptr<CMTrapOrDoor>> organs_;  // that stand on the road
};

/// Gives a runner a tree. Scripts, and those that decide for the runners, name trees by these.
void SetTree(Entity::CharacterEntity& hero, const char* tree);

}  // namespace Game::Logic::CountMasterNew
