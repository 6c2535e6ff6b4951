#pragma once

#include <memory>
#include <string>
#include <vector>

#include "common/entity_kinds.h"
#include "common/events/delegates.h"
#include "common/log/mono_singleton.h"
#include "common/state/present_map.h"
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
/// A request during a change takes its place, with all that belongs to the earlier one. When a scene cannot be loaded,
/// the player enters the last map again. Main thread only.
class MapManager final : public MonoSingleton<MapManager> {
 public:
  ~MapManager() override { presentMap = {}; }

  int intervalTime = 2;           // seconds in which players do not ask twice for the same map
  bool forceShowLoading = false;  // for the next request only

  /// Changes the map for players, who may click twice. `OnLoadStartCallback` gets the scene's id when loading begins,
  /// and registers the work that this map needs; also when the player comes back because the next map cannot be loaded.
  void LoadSceneById(int newSceneId, IntValueDelegate OnLoadStartCallback);
  /// Does the same for servers and fights, however soon.
  void LoadSceneByIdCoroutine(int newSceneId, IntValueDelegate OnLoadStartCallback, bool showPanel);
  /// Notes that the server has agreed. Counts once for each change.
  void OnServerLoadSceneFinish();
  void OnServerLoadSceneFinishCoroutine() { OnServerLoadSceneFinish(); }
  /// Tells the server that the present map is there.
  void SendSceneLoadFinishToServer() const;
  /// Takes the player off any map, though the scene is still shown.
  void Clear();

  /// Returns another one after each request for a map. Whoever works for the present map keeps it, and ends when it
  /// differs.
  std::shared_ptr<const void> present() const { return change_; }
  /// The present change of maps waits for that work, and forgets it when it is overtaken. Between changes it is
  /// registered for the next one.
  void RegisterPostAsyOperation(std::shared_ptr<MapAsyncOperation> operation);
  void RegisterPreloadAsyOperation(const std::string& assetPath);

  int sceneId() const { return presentMap.sceneId; }
  ESceneType sceneType() const { return presentMap.type; }
  /// Null for an unknown id.
  script::Row<Config::ConfScene> confScene() const;
  bool isLoading() const { return presentMap.isLoading; }
  float progress() const { return change_->progress; }
  bool IsResourceLoadFinished() const { return change_->stage >= Stage::Shown; }

  static std::string GetScenePath(int sceneId);
  static bool JudgeUseHangUpScene(ESceneType type) { return type == ESceneType::SCENE_TYPE_HANGUP; }
  bool IsHangUpScene() const { return presentMap.IsHangUp(); }
  bool IsLocalService() const { return presentMap.IsLocalService(); }
  bool IsTowerDefense() const { return presentMap.IsTowerDefense(); }
  bool IsFightScene() const { return presentMap.isFight; }
  bool CheckNeedEvent() const { return presentMap.type != ESceneType::SCENE_TYPE_PINBALL_FIGHT; }

  bool AllGuaJiMonsterCreateComplete = false;
  void SetAllGuaJiMonsterCreateFlag(bool) { AllGuaJiMonsterCreateComplete = true; }

  void OnUpdate() override;

 private:
  enum class Stage {
    None,  // there is no map
    Loading,
    Shown,    // the scene, while registered work goes on
    Awaited,  // the server is to agree
    Entered
  };
  /// How long a wait may take, in real seconds. While the program is held, nothing arrives either.
  struct Patience {
    float left = 30;
    bool IsOver();  // asked once a frame
  };
  /// One change of maps.
  struct Change {
    int sceneId = 0;
    std::string resource;  // the scene's name
    IntValueDelegate onLoadStart = {};
    double begin = 0;  // real time
    Stage stage = Stage::None;
    int shownIn = 0;          // the frame; in the next one all of the scene has started
    bool isNewScene = false;  // not the one that was shown already
    bool isWeak = false;      // the device
    bool isFetched = false;   // the player sees its download
    float progress = 0;
    std::vector<std::shared_ptr<MapAsyncOperation>> operations = {};
    Patience patience = {};  // for the operations
  };
  using ChangePtr = std::shared_ptr<Change>;
  struct Download {
    double begin = 0;         // real time
    std::uint64_t bytes = 0;  // 0: everything was there
  };

  void SetScene(int sceneId);
  /// Returns the latest change whose scene is on the screen.
  const ChangePtr& shown() const { return change_->stage >= Stage::Shown ? change_ : last_; }
  bool NeedsLoadingPanel(int newSceneId) const;
  /// Whether the loading panel covers the screen.
  static bool IsCovered();
  void Begin(Change next, bool showPanel);

  // One change, step by step. Each step does nothing for one that is not the present one any more.
  engine::Routine Cover(ChangePtr change);
  engine::Routine Load(ChangePtr change);
  void Preload(const Change& change);
  void LoadScene(const ChangePtr& change);
  void OpenScene(const ChangePtr& change);
  void ShowScene(const ChangePtr& change, const std::string& path, engine::Object* scene, Download download);
  /// Enters the last map again.
  void GoBack();
  void OnSceneShown();
  void FinishLoad();
  engine::Routine Enter(ChangePtr change);
  /// Lets battle AI and music go on, which a change has stopped.
  void GoOn();
  void OpenPanels();

  ChangePtr change_ = std::make_shared<Change>();  // the latest
  ChangePtr last_ = change_;                       // whose scene was shown before: the player comes from there
  int entered_ = 0;                                // the map that was entered last, 0 for none
  bool isFirstLand_ = true;                        // no idle battle has begun yet
};

}  // namespace Game::Common
