#pragma once

#include <string>
#include <vector>

namespace Game::Common {

/// Whether what an asset needs is on the device. An archive that no list of downloads names is. Main thread only.
class DownUtils {
 public:
  static inline std::vector<std::string> abfNameFinder;  // for scripts of clients that run in a browser

  static bool CheckIsAllDownloadComplete(const std::string& path);
  static bool CheckIsInPack(const std::string& path) { return CheckIsAllDownloadComplete(path); }
  static bool IsPreLoaded(const std::string& path);
  static float CacelNeedLoadSize(const std::string& path);  // bytes that are still to come
  /// Empty for a model that does not exist.
  static std::string GetAvatarModelPath(int templateId);
  static bool CheckModelIsInPackById(int templateId) { return CheckIsInPack(GetAvatarModelPath(templateId)); }
  static std::string GetVersionAssetPath(const std::string& assetPath) { return assetPath; }
  static bool CheckHasABFFileCached(const std::string&) { return false; }
};

}  // namespace Game::Common
