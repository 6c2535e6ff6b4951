#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "common/delegates.h"
#include "common/entity_kinds.h"
#include "common/mono_singleton.h"
#include "script/config/lua_row.h"
#include "world/scene/map_async_operation.h"

namespace Game::Config {
class ConfScene;
}

namespace Game::Common {

/// Changes maps, which are rows of ConfScene: clears the old one, shows a loading panel where it takes long, loads and
/// shows the scene, waits for whoever has registered work, and asks the server. The server's agreement brings music,
/// panels and the game's next state.
///
/// A request during a change takes its place: what the earlier one still loads is let go. Main thread only.
class MapManager final : public MonoSingleton<MapManager> {
 public:
  int intervalTime = 2;           // seconds in which the same map is not asked for twice
  bool forceShowLoading = false;  // for the next request only

  /// `OnLoadStartCallback` gets the scene's id when loading begins.
  void LoadSceneById(int newSceneId, IntValueDelegate OnLoadStartCallback);
  /// The same, however soon.
  void LoadSceneByIdCoroutine(int newSceneId, IntValueDelegate OnLoadStartCallback, bool forceShowLoading);
  /// The server has agreed. Counts once for each change.
  void OnServerLoadSceneFinish();
  void OnServerLoadSceneFinishCoroutine() { OnServerLoadSceneFinish(); }

  void RegisterPostAsyOperation(std::shared_ptr<MapAsyncOperation> operation);
  void RegisterPreloadAsyOperation(const std::string& assetPath);

  /// Several names, separated by commas, take turns. The music that plays goes on unless `bForce` is set.
  void PlaySceneMusic(const std::string& musicA, const std::string& musicB, bool bForce);
  void ResumeSceneMusic();
  void StopSceneMusic();

  int sceneId() const { return sceneId_; }
  ESceneType sceneType() const { return sceneType_; }
  /// Null for an unknown id.
  script::Row<Config::ConfScene> confScene() const;
  bool isLoading() const { return !isLoadFinished_; }
  float progress() const { return progress_; }
  bool IsResourceLoadFinished() const { return isSceneShown_; }

  static std::string GetScenePath(int sceneId);
  static bool JudgeUseHangUpScene(ESceneType type) { return type == ESceneType::SCENE_TYPE_HANGUP; }
  bool IsHangUpScene() const { return JudgeUseHangUpScene(sceneType_); }
  /// Whether fights take place without the server.
  bool IsLocalService() const { return IsHangUpScene() || sceneType_ == ESceneType::SCENE_TYPE_COUNT_MASTER; }
  bool IsTowerDefense() const { return sceneType_ == ESceneType::SCENE_TYPE_TOWER_DEFENSE; }
  bool IsFightScene() const { return isFightScene_; }
  bool CheckNeedEvent() const { return sceneType_ != ESceneType::SCENE_TYPE_PINBALL_FIGHT; }

  bool AllGuaJiMonsterCreateComplete = false;
  void SetAllGuaJiMonsterCreateFlag(bool) { AllGuaJiMonsterCreateComplete = true; }

  void OnUpdate() override;

 protected:
  void Init() override;

 private:
  struct Download {
    double begin = 0;         // real time
    std::uint64_t bytes = 0;  // 0: everything was there
  };

  void SetScene(int sceneId);
  bool NeedsLoadingPanel(int newSceneId) const;
  void LeaveOldMap(int newSceneId);

  // One change, step by step. Each step belongs to the change of that number, and does nothing for an earlier one.
  engine::Routine ShowLoadingPanel(int change, IntValueDelegate onLoadStart);
  engine::Routine Load(int change, IntValueDelegate onLoadStart);
  void LoadScene(int change);
  void OpenScene(int change);
  void ShowScene(int change, const std::string& path, engine::Object* scene, Download download);
  void OnSceneShown();
  void FinishLoad();
  engine::Routine Enter(int change);
  /// Battle AI and music, which a change has stopped.
  void GoOn();
  void OpenPanels();

  std::string resource_;      // the scene that is shown
  std::string nextResource_;  // the one that is being loaded
  std::vector<std::shared_ptr<MapAsyncOperation>> operations_;
  double waitingSince_ = 0;                // real time, for the operations
  std::map<std::string, int> musicOrder_;  // how often each list of music was started
  std::string music_;                      // that plays

  int change_ = 0;  // counts changes
  int sceneId_ = 0, lastSceneId_ = 0;
  ESceneType sceneType_ = ESceneType::SCENE_TYPE_LOGIN;
  bool isFightScene_ = false;
  bool isNewScene_ = false;    // not the scene that was shown already
  bool isSceneShown_ = false;  // of the present change
  bool isLoadFinished_ = true;
  bool isAwaited_ = false;   // the server is to agree
  bool isFirstLand_ = true;  // no idle battle has begun yet
  bool isWeak_ = false;      // the device
  float progress_ = 0;
  int requestedId_ = 0;
  double requestTime_ = 0;
};

}  // namespace Game::Common
