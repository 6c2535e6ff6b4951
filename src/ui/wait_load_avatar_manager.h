#pragma once

#include <string>

#include "common/log/singleton.h"
#include "resources/assets/load_callbacks.h"
#include "ui/download_wait.h"

namespace Game::Common {

/// The player waits for the download of a showcase scene. Main thread only.
class WaitLoadAvatarManager : public Singleton<WaitLoadAvatarManager>, public DownloadWait {
 public:
  /// Downloads a showcase. Whoever calls then asks the AssetManager for the scene with the same callback, which calls
  /// DownLoadAvatarComplete.
  void DownLoadAvatar(const std::string& scenePath, LoadComplete onComplete, int cannotCancelDownloadUI);
  void DownLoadAvatarComplete(const std::string& scenePath);
  /// Ends the wait when the player leaves: neither this callback nor that of the present wait is called.
  void ExitDownLoadAvatar(const std::string& scenePath, const LoadComplete& onComplete = {});
  void Clear() { ResetTimes(); }

 private:
  LoadComplete onComplete_;
};

}  // namespace Game::Common
