#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "common/log/singleton.h"
#include "resources/assets/load_callbacks.h"
#include "resources/assets/loader_path_manager.h"
#include "ui/download_wait.h"

namespace Game::Common {

/// One resource that a map needs.
struct LoadMapObj {
  EResourceType type = EResourceType::Scene;  // or UIPanel
  std::string assetName;

  friend bool operator==(const LoadMapObj&, const LoadMapObj&) = default;
};

/// A scene of which something is still to be downloaded.
struct NeedLoadMapObj {
  std::string scenePath;
  std::vector<std::string> list;  // the panels that must be there before it
  int cannotcanceldownload = 0;
};

/// Downloads maps, with the panels that prepare them, before they open: one resource after the other. Main thread only.
class WaitLoadMapManager : public Singleton<WaitLoadMapManager>, public DownloadWait {
 public:
  /// Calls back at once when there is nothing to wait for, and not at all when the player leaves.
  void LoadSceneRes(int newSceneId, VoidDelegate completeCallback);
  /// Downloads several maps; a text that is no id is ignored.
  void LoadMultipleSceneRes(const std::vector<std::string>& sceneIds, VoidDelegate completeCallback);
  std::vector<NeedLoadMapObj> GetHasNeedLoadRes(const std::vector<std::string>& sceneIds) const;

  void DownLoadMap(const std::string& scenePath, const std::vector<std::string>& preparePanel,
                   VoidDelegate completeCallback, int cannotcanceldownload);
  void DownLoadMultipleMap(const std::vector<NeedLoadMapObj>& list, VoidDelegate completeCallback);
  /// Ends the wait when the player leaves.
  void ExitDownLoadMap();
  void DownLoadMapComplete();
  void Clear() { ResetTimes(); }

  /// Empty for an id below 1 and for a scene that no sheet knows.
  static std::string GetScenePath(int sceneId);
  static bool CheckMapIsLoaded(const std::string& scenePath);
  static bool CheckPreParePanelIsLoaded(const std::vector<std::string>& preparePanel);
  static bool CheckIsResourceLoaded(const std::vector<std::string>& preparePanel, const std::string& scenePath);
  bool IsExitMapObj(const std::string& assetName, EResourceType etype) const;

 private:
  void BeginSet(VoidDelegate completeCallback);
  /// Queues what is missing of one map.
  void DownLoadMap(const std::string& scenePath, const std::vector<std::string>& preparePanel);
  void AddLoadMapObj(const std::string& assetName, EResourceType etype);
  /// Goes on with the next resource, or ends the wait.
  void StartLoad();

  std::deque<LoadMapObj> loadMapResList_;  // still to be loaded, in order
  VoidDelegate loadCompete_;
  std::optional<LoadMapObj> currentLoadMapObj_;
  LoadComplete currentLoadComplete_;
};

}  // namespace Game::Common
