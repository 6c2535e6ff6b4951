#pragma once

#include <memory>
#include <span>
#include <vector>

#include "common/log/mono_singleton.h"
#include "core/value.h"
#include "idle/generation/scene_generator.h"

namespace Game::Config {
class ConfMonsterGroup;
class ConfScene;
class ConfSite;
}  // namespace Game::Config
namespace Game::Logic::Entity {
class CharacterEntity;
}
namespace PBProto {
struct FormationHero;
}

namespace Game::Logic::OfflineBattle {

class GenMonsterNode;
class NavAgentCustom;

/// The idle battle: on its map the player's heroes march along a road that grows before them, from fight to fight, for
/// ever. It decides what comes next; the fights themselves are the local battle service's. Panels that cover the map
/// pause it. One step a frame. Main thread only.
class OfflineBattleLogic final : public Common::MonoSingleton<OfflineBattleLogic>, public ISceneGeneratorLogic {
 public:
  using Hero = Entity::CharacterEntity;
  using Vector3 = engine::Vector3;

  enum class SceneStatus {
    UNREADY,
    BEFORE_CINEMA,  // the story waits for the end of the pause
    CINEMA,
    INIT_SCENE,    // the first land and its monsters are there
    WAITING_BORN,  // the heroes are hidden
    HERO_BORN,     // and appear one by one
    RUN_TO_BATTLE,
    BEFORE_BATTLE,
    BATTLE,
    AFTER_BATTLE,  // on to the next fight
    PAUSE,
  };
  enum class EAfterBattleStatus { NONE = -1, GEN_MONSTER, GEN_SCENE, FIND_PATH, RUN_TO_NEXT_STAGE, RUN, FINISH };

  // Scripts set these.
  bool isSiteChanged = false;         // the heroes appear one by one when the map is entered next
  bool pauseFight = false;            // the map is entered with a pause next
  float playerSpeedSmoothParam = 20;  // acceleration of those who lag behind
  float speedUpDistance = 0.05f;      // from their place, beyond which they run faster
  std::vector<engine::Ptr<engine::SceneObject>> nextPosGO =
      std::vector<engine::Ptr<engine::SceneObject>>(3);    // for scripts only
  std::vector<Vector3> nextPos = std::vector<Vector3>(3);  // the way to the next fight
  int curRunIndex = 0;                                     // the point of it that the leader runs to

  // --- Maps ----------------------------------------------------------------------------------------------------------

  void OnChangeScene(int sceneId);
  void Clear();
  void ClearScene();
  /// Shows where the first hero will stand, before there is one.
  void InitCamerTarget(int sceneId, const std::vector<PBProto::FormationHero>& attackerHeros);
  bool IsSceneReady() const { return sceneStatus_ != SceneStatus::UNREADY; }
  /// Whether all figures are shown that there must be.
  bool IsCreateCharComplete() const;

  // --- Pauses --------------------------------------------------------------------------------------------------------

  bool IsPaused() const;
  /// Whether a panel or a stage covers its map: nobody hears its fights.
  static bool IsHidden();
  bool pauseProcess() const { return isPaused_; }
  void SetPauseProcess(bool paused);
  void Resume();
  void OnUIShowed(const core::Value& uiRoot);
  void OnUIHide();
  void OnFightStart();
  void OnDisableUpdate();
  bool IsInCinemaStatus() const { return sceneStatus_ == SceneStatus::CINEMA; }

  // --- For the land --------------------------------------------------------------------------------------------------

  void RegisterGenMonsterComponent(GenMonsterNode& comp) { genMonsterComponents_.push_back(&comp); }
  void RemoveGenMonsterComponent(GenMonsterNode& comp) { std::erase(genMonsterComponents_, &comp); }
  Vector3 GetStartPosition() override;
  bool IsCanGeneratorConn() override { return !playerHeroes_.empty(); }

  SceneStatus sceneStatus() const { return sceneStatus_; }
  EAfterBattleStatus afterBattleStatus() const { return afterBattleStatus_; }
  const std::vector<engine::Ptr<Hero>>& playerHeroes() const { return playerHeroes_; }
  SceneGenerator& generator() { return sceneGenerator_; }

  void OnUpdate() override;
  void OnDestroy() override;

 protected:
  void Init() override;

 private:
  // Entering the map (offline_battle_entering.cpp)
  void OnLoadSceneResFinished(int sceneId);
  void OnBeforeLoadSceneEnd(int sceneId, int lastSceneId);
  void FindPlayer();
  void StartShowPlayers();
  void ShowNextCharacter(std::size_t index);
  void UpdateShow();
  void StartShowFinish();
  void InitCinemaController();
  void PlayCinema();
  void RunToBattlePoint();

  // From fight to fight (offline_battle_logic.cpp)
  void OnEntityDeath(int id);
  void UpdateRunToBattle();
  void UpdateBeforeBattle();
  void ReadyStage();
  void BeforeBattle();
  void OnBattle();
  void OnPause();

  // On to the next one (offline_battle_advance.cpp)
  void OnAfterBattle();
  using Step = void (*)(OfflineBattleLogic& self);
  /// Takes the next of the steps, one a frame; `next` follows the last one.
  void Take(std::span<const Step> steps, EAfterBattleStatus next);
  void CreateMonsters();
  void BeginWave();
  void CreateLand();
  void LookAhead();
  void FindPathOnAfterBattle();
  bool FindWay(const NodeList& road);
  void RunToNextStageOnAfterBattle();
  void RunOnAfterBattle();
  void FinishOnAfterBattle();
  GenMonsterNode* GetGenMonsterNode(const SceneNode& node) const;
  GenMonsterNode* GetGenMonsterNodeScript() const;

  // In formation (offline_battle_formation.cpp)
  const std::vector<Vector3>& GetFormationPositions(const engine::Transform& leaderTran);
  void RunWithFormation();
  void FollowLeader(Hero& hero, Vector3 slot);
  void FollowAcrossLink(Hero& hero, Vector3 slot);
  void LeadAcrossLink(Hero& hero);
  static void LeaveLink(Hero& hero, NavAgentCustom& crosser);

  Hero* leader() const { return playerHeroes_.empty() ? nullptr : playerHeroes_.front().get(); }
  Vector3 FindPlayerPosition() const;
  Vector3 PointToRunTo() const;
  /// The first piece of the road, or null.
  SceneNode* FirstPiece() const;
  /// Says what it does from now on: "Battle" or "RunNextStage".
  static void ChangeTree(Hero& hero, const char* tree);
  /// False when it cannot move there.
  static bool RunTo(Hero& hero, Vector3 target, bool isFollow);

  SceneStatus sceneStatus_ = SceneStatus::UNREADY;
  EAfterBattleStatus afterBattleStatus_ = EAfterBattleStatus::NONE;
  std::size_t step_ = 0;  // that comes next, of those that prepare the next fight

  int siteId_ = 0;
  std::vector<engine::Ptr<Hero>> playerHeroes_;  // the leader first
  SceneGenerator sceneGenerator_{*this};
  std::vector<GenMonsterNode*> genMonsterComponents_;  // that exist
  engine::Ptr<engine::Transform> battlePoint_;

  bool isUpdateDisabled_ = false;  // by a fight of another kind
  bool isPaused_ = false;
  bool isPauseDone_ = false;  // fighters and AI have stopped
  bool isFirstEntry_ = true;  // on a weak device heroes wait for a sign
  bool hasFought_ = false;
  bool hasReadied_ = false, hasWon_ = false;  // on a weak device

  std::size_t nextShown_ = 0;  // hero
  double lastShowTime_ = 0;
  float waitCostTime_ = 0;  // seconds for which a weak device has waited for the monsters

  // The next wave.
  engine::Ptr<GenMonsterNode> genMonsterNode_;
  std::shared_ptr<const Config::ConfSite> siteCfg_;
  std::shared_ptr<const Config::ConfMonsterGroup> monsterGroupConf_;
  Vector3 playerPosition_;
  int currentMonsterCount_ = 0;

  std::size_t lastNodeListCount_ = 0;
  std::vector<Vector3> formationPositions_;  // of those who follow; kept for its memory
};

}  // namespace Game::Logic::OfflineBattle
