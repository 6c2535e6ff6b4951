#pragma once

#include <string>

#include "common/log/singleton.h"
#include "resources/downloads/download_set.h"

namespace Game::Common {

/// The one thing that the player is waiting for: its archives are downloaded before all others, and their sizes are
/// what the download panel shows. Whoever begins to wait calls Finish and Start, which ends the wait of another.
class TopLevelLoadManager : public Singleton<TopLevelLoadManager>, public DownloadSet {
 public:
  void Start() { Listen(this, true); }
  void Finish();
  void Clear() { ForgetAll(); }

  void AddFileItem(const FileItem& fileItem, bool isScene);
  void RemoveFileItem(const FileItem& fileItem, bool isScene);
  /// Downloads what is missing of the asset's archive and of those that it needs.
  void AddDownLoadAsset(const std::string& assetName, bool isScene, bool alwaysTry);
  /// Withdraws the requests; what is on its way still comes. The counts stay until Finish.
  void CancelDownLoadAsset(const std::string& assetName);

 protected:
  void UnInit() override { Finish(); }
};

}  // namespace Game::Common
