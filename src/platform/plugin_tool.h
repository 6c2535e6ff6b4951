#pragma once

#include <string>

#include "core/record_value.h"
#include "engine/device/java_object.h"

namespace Game::Common {

/// Asks the game's own plug-in on the phone about the device, and has it copy files out of the application package.
/// Without the plug-in the answers are fixed ones and nothing is copied. Main thread only.
class PluginTool final : public engine::Object {
 public:
  static PluginTool& SharedInstance();

  /// Finds the plug-in; false when the package lacks it.
  bool Init();
  /// Returns the folder of the player's data with a slash at its end; "update/" until the plug-in was found.
  std::string PersisitentDataPath() const;

  std::string GetMemoryInfo() const { return Ask<std::string>("GetMemoryInfo", ""); }
  void GC() const { Ask("GC", 0); }
  int GetClientFreeStorage() const { return Ask("GetClientFreeStorage", 2147483647); }  // MB
  bool SDCardExists() const { return Ask("SDCardExists", true); }

  // The first two copy on a thread of the plug-in. It calls AndroidReadFileProgress, then AndroidReadFileSuccess or
  // AndroidReadFileError on the components of the named scene object.
  void ThreadCopyAssetFromPackageToSdcard(const std::string& objectName, const std::string& file,
                                          const std::string& folder) const;
  /// Copies one large file that the package may carry in pieces, which a list in the same packaged folder names.
  void ThreadCopySpitAssetFromPackageToSdcard(const std::string& objectName, const std::string& packagedFolder,
                                              const std::string& folder, const std::string& pieceList,
                                              const std::string& fileName) const;
  /// Waits for the end; false when the file is not there now.
  bool CopyAssetFromPackageToSdcard(const std::string& file, const std::string& folder) const;

  /// Throws std::invalid_argument for a file outside the player's data folder, where nobody but the client writes.
  void InstallApk(const std::string& path) const;
  /// Asks for it once a run.
  const std::string& GetMobileCPUInfo();
  double GetScreenSize() const { return Ask("GetScreenSize", 0.0); }  // inches
  int GetScreenPPI() const { return Ask("GetScreenPPI", 0); }
  std::string GetImei() const { return Ask<std::string>("GetImei", ""); }
  float GetBatteryPercent() const { return 100; }
  int GetNetworkType() const { return 1; }

 private:
  /// Returns `otherwise` without the plug-in, or when it answers something else.
  template <class T>
  T Ask(const std::string& method, T otherwise, const core::List& arguments = {}) const {
    if (plugin_) core::FromValue(plugin_->Call(method, arguments), otherwise);
    return otherwise;
  }

  engine::Ptr<engine::JavaObject> plugin_;
  std::string cpuInfo_;
};

}  // namespace Game::Common
