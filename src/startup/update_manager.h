#pragma once

#include <functional>
#include <memory>
#include <string>

#include "common/events/delegates.h"
#include "common/log/singleton.h"
#include "engine/scene/routine.h"
#include "resources/file_system.h"
#include "resources/updates/update_trial.h"
#include "resources/updates/version.h"

namespace Game::Common {

class CUpdatePanel;
class CustomUnZip;
class HttpRequest;

/// Knows which versions of the scripts and data are in the package and in the player's data folder, and does for the
/// scripts what an update needs: its panel, one download and one import at a time, and the start of the game.
class UpdateManager : public Singleton<UpdateManager> {
 public:
  UpdateManager();
  ~UpdateManager() override;

  // --- Versions.
  /// Returns the version in the data folder; 1.0.0 if the file is missing or damaged (logged). The same holds for the
  /// other two.
  Version GetLocalVersion() const;
  /// Returns the version of the resources of an older client.
  Version GetLocalResVersion() const;
  Version GetPackageVersion() const;

  /// Throw std::system_error when the file cannot be written.
  void SaveVersionToSD(const Version& version) const;
  void SaveCompatibleResVersionToSD(const Version& version) const;

  std::string GetVersionFilePath() const;
  std::string GetCompatibleResVersionFilePath() const;

  /// Returns an EPkgType, which is read until it is known.
  int GetPkgType();
  bool IsFullPkg() const { return false; }
  bool IsMinPkg() const { return false; }
  bool IsSmallPkg() const { return true; }

  // --- The update (update_flow.cpp).
  Version version, resversion;  // of what the scripts run on, and of the resources of an older client
  Version updaterVersion;       // for scripts
  bool isUpdated = false;       // for the start of the game: something was installed
  bool isUpdateSelf = false;    // for scripts
  bool IsFinished = false;      // the panel is gone
  std::string logText;          // for scripts
  /// Where the import goes, and what GetPackageVersionStrAsync has read.
  EFileSysType currentZipType = EFileSysType::SCRIPT;
  std::string cachePackageVersionWebGL;
  bool CanUpdate() const { return true; }
  /// Whether the game did not start with the update of that MD5, which is therefore not installed for a while.
  bool HasFailed(const std::string& md5) const { return UpdateTrial::HasFailed(md5); }
  std::string PlatformName() const { return "Android"; }

  void ShowPanel();
  /// Closes the panel; the game starts when it is really gone.
  void ClosePanel();
  void ClosePanelWebGL();
  engine::Routine StartClient();

  /// Fetches a text. Each of the two downloads takes the place of the one before, which ends without a callback.
  void HttpDownLoadXml(const std::string& url, StringDelegate onEnd, StringDelegate onError);
  /// Fetches a file; see HttpRequest2File. After `onBegin` it waits for ConfirmDownload.
  void HttpDownLoadFile(const std::string& url, const std::string& path, const std::string& writeSizeFilePath,
                        IntIntDelegate onBegin, FloatDelegate onLoading, StringDelegate onEnd, StringDelegate onError);
  void ConfirmDownload();
  void DisposeHttpRequest();

  /// Imports an update archive into the store of the scripts, or of an older client's resources. `onFinish` hears
  /// whether anything but the update panel's own script came.
  void Unzip(const std::string& path, BoolDelegate onFinish, FloatDelegate onProgress, VoidDelegate onError) {
    Import(EFileSysType::SCRIPT, path, std::move(onFinish), std::move(onProgress), std::move(onError));
  }
  void UnzipOldRes(const std::string& path, BoolDelegate onFinish, FloatDelegate onProgress, VoidDelegate onError) {
    Import(EFileSysType::OLDRES, path, std::move(onFinish), std::move(onProgress), std::move(onError));
  }
  /// Reports what download and import have done; the update panel calls it at a fixed rate.
  void OnUpdate();

  /// Hands over the package's version as text, read from the web where the package lies there.
  void GetPackageVersionStrAsync(std::function<void(const std::string&)> callback);

 private:
  void Import(EFileSysType type, const std::string& path, BoolDelegate onFinish, FloatDelegate onProgress,
              VoidDelegate onError);
  void OpenPanel(const engine::Object* panel);

  int pkgType_ = 0;
  engine::Ptr<CUpdatePanel> panel_;
  std::unique_ptr<HttpRequest> request_;
  std::unique_ptr<CustomUnZip> import_;
};

}  // namespace Game::Common
