#pragma once

#include <map>
#include <string>

#include "resources/file_system.h"

namespace Game::Common {

/// How much of the game the application package carries.
enum class EPkgType : int { None = 0, Full = 1, Small = 2, Unpacked = 3 };

/// Where the packed stores lie. Folders end with a slash. Main thread only.
class FileSystemPath {
 public:
  /// Sets all paths below the data root and makes the folders that are missing.
  static void InitPath(const std::string& rootPath, EPkgType pkgType);

  static std::string GetFilePath(const std::string& rootPath, const std::string& name) {
    return rootPath + name + fileExt;
  }
  static void RegisterDataPath(EFileSysType fileType, const std::string& dataPath) { dataPaths_[fileType] = dataPath; }
  /// Returns that of the asset archives for a kind without one.
  static std::string GetFileDataPath(EFileSysType fileType);
  static void CheckFolder(const std::string& path);

  /// Finds the application's expansion file, next to the folder in which the system keeps the application's data.
  static void InitObbPath();
  /// Returns that of the package; "0" when it does not say.
  static std::string GetVersionCode();

  static inline std::string dataRootPath, assetBundlePath, scriptPath, updatePath, downloadPath, oldResPath;
  static inline std::string bundleDataPath, scriptDataPath, updateDataPath, downloadDataPath, oldResDataPath;
  static inline std::string obbPath;
  static inline std::string fileExt;  // of all store files

 private:
  static inline std::map<EFileSysType, std::string> dataPaths_;
};

}  // namespace Game::Common
