#pragma once

#include <string>
#include <vector>

#include "common/log/singleton.h"
#include "resources/downloads/download_set.h"

namespace Game::Common {

/// Fetches what a scene or panel will need before it opens, and tells how far that is. It loads no asset. Scripts add
/// what they want; downloads are counted between Start and Finish.
class PreloadManager : public Singleton<PreloadManager>, public DownloadSet {
 public:
  void Start();
  /// Forgets everything; what was asked for comes with all the rest.
  void Finish();

  /// Adds an asset with the archives that it needs.
  void AddAsset(const std::string& assetName, bool isScene);
  void RemoveAsset(const std::string& assetName, bool isScene);
  void AddAssets(const std::vector<std::string>& assetNames, bool isScene);
  void RemoveAssets(const std::vector<std::string>& assetNames, bool isScene);

  // Nothing for a scene that no sheet knows.
  void AddScene(int sceneId);
  /// Adds the panels that are shown with the scene.
  void AddSceneAssociatePanel(int sceneId);
  void RemoveScene(int sceneId);
  /// True for a scene that no sheet knows.
  bool CheckSceneLoadFinished(int sceneId) const;

  void OnLoadItemFinished(const std::string& name, std::uint32_t size) override;

  // For scripts; neither does anything.
  std::string GetLoadingAssetName() const { return ""; }
  void CheckDownLoadingAssets() {}

 private:
  void TraceSceneEnd();

  float beginLoadTime_ = 0;  // real time
  std::string scenePath_;    // whose start was reported; empty when there is none
};

}  // namespace Game::Common
