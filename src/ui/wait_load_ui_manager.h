#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>

#include "common/log/singleton.h"
#include "ui/download_wait.h"

namespace Game::Common {

/// A request to open a panel.
struct CacheUIInfo {
  std::string assetName;  // the path of its asset, in lower case
  std::string panelName;
  bool active = true;
  std::string opener, closer;
  core::List args;
};

/// Downloads panels before they open. One at a time; others wait their turn. Main thread only.
class WaitLoadUIManager : public Singleton<WaitLoadUIManager>, public DownloadWait {
 public:
  /// Opens the panel after its download; at once when all that it needs is on the device.
  void ShowPanel(const std::string& panelName, bool active, const std::string& opener, const std::string& closer,
                 core::List args);
  /// Begins to wait for this one.
  void DownLoadUI(CacheUIInfo request);
  /// Opens the panel that has arrived, and begins with the next one.
  void LoadAssetFinish();
  void LoadNext();
  /// Ends the wait when the player leaves: the panel does not open.
  void ExitDownLoad();
  /// Keeps these panels from opening, however far their downloads are.
  void Withdraw(const std::function<bool(const std::string& panelName)>& isWithdrawn);
  /// Forgets all requests.
  void Clear();

  bool IsLoading() const { return isLoading_; }
  /// Returns whether a panel waits for its turn; the one that is being downloaded does not.
  bool IsExistInWaiting(const std::string& panelName) const;

 private:
  void InitState();
  /// Withdraws the downloads of the present request.
  void Cancel();

  bool isLoading_ = false;
  std::optional<CacheUIInfo> cacheUIInfo_;   // what is waited for
  std::deque<CacheUIInfo> waitingLoadList_;  // the oldest first
};

}  // namespace Game::Common
