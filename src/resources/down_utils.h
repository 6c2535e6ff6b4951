#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Game::Common {

/// Whether what an asset needs is on the device. An archive that no list of downloads names is. Main thread only.
class DownUtils {
 public:
  /// What the archives' manager answers: the archive of an asset, and the archives that an archive needs. Without them
  /// each asset has an archive of its own name that needs no other.
  static inline std::function<std::string(const std::string& path)> bundleName;
  static inline std::function<std::vector<std::string>(const std::string& bundle)> allDependencies;

  static bool CheckIsAllDownloadComplete(const std::string& path);
  static bool CheckIsInPack(const std::string& path) { return CheckIsAllDownloadComplete(path); }
  static bool IsPreLoaded(const std::string& path);
  static float CacelNeedLoadSize(const std::string& path);  // bytes that are still to come
  /// Empty for a model that does not exist.
  static std::string GetAvatarModelPath(int templateId);
  static bool CheckModelIsInPackById(int templateId) { return CheckIsInPack(GetAvatarModelPath(templateId)); }
  static std::string GetVersionAssetPath(const std::string& assetPath) { return assetPath; }
  static bool CheckHasABFFileCached(const std::string&) { return false; }

 private:
  static std::string GetBundleName(const std::string& path);
};

}  // namespace Game::Common
