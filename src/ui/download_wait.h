#pragma once

#include <string>

#include "core/value.h"

namespace Game::Common {

/// What the waits for panels, showcase scenes and maps have in common: the panel "tip_download_panel", which shows how
/// far the downloads of TopLevelLoadManager are, and what analytics hears of how long it took.
class DownloadWait {
 public:
  float beginLoadTime = 0, endLoadTime = 0;  // real time; 0 while nothing is waited for

  static void CloseDownLoadUI();

 protected:
  enum class Kind : int { Panel = 1, Showcase = 2, Map = 3 };

  /// Shows the panel of a download, but not at the start while the resources of an older client are fetched.
  static void OpenDownLoadUI(core::List args);
  void Begin(const std::string& resType, const std::string& resName);
  /// Ends the trace of a download; `finished` is false when the player gave up.
  void End(const std::string& resType, const std::string& resName, bool finished);
  void ResetTimes() { beginLoadTime = endLoadTime = 0; }
};

}  // namespace Game::Common
