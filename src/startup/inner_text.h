#pragma once

#include <string>
#include <string_view>

namespace Game::Common {

/// The few words that the first screens need before the scripts and their languages are there. The package has them in
/// "Config/InnerText_en.txt" and its like, as lines of the form "key = text". Main thread only.
class InnerText {
 public:
  /// Replaces all texts by those of the language; by the English ones when it has none.
  static void Init(const std::string& language);
  /// Empty when there is none.
  static std::string GetText(std::string_view key);
  static void Clear();
};

/// The keys; each is named as it is written in the files.
struct InnerTextDefine {
  static constexpr const char* GameName = "GameName";
  static constexpr const char* Init = "Init";
  static constexpr const char* LoadSetting = "LoadSetting";
  static constexpr const char* InitScript = "InitScript";
  static constexpr const char* GameLoading = "GameLoading";
  static constexpr const char* InstallDesc = "InstallDesc";
  static constexpr const char* CopyData0 = "CopyData0";
  static constexpr const char* CopyData1 = "CopyData1";
  static constexpr const char* CopyData2 = "CopyData2";
  static constexpr const char* CheckVersion = "CheckVersion";
  static constexpr const char* UpgradeDownload = "UpgradeDownload";
  static constexpr const char* UpgradeDownLoadByVer = "UpgradeDownLoadByVer";
  static constexpr const char* PackDownload = "PackDownload";
  static constexpr const char* UpgradeInstall = "UpgradeInstall";
  static constexpr const char* UpgradeCelluarNet = "UpgradeCelluarNet";
  static constexpr const char* DownloadPackNet = "DownloadPackNet";
  static constexpr const char* StorageFreeSizeNotEnough = "StorageFreeSizeNotEnough";
  static constexpr const char* InstallFailed = "InstallFailed";
  static constexpr const char* UpNoNet = "UpNoNet";
  static constexpr const char* UpgradeNetFailed = "UpgradeNetFailed";
  static constexpr const char* InstallNetFailed = "InstallNetFailed";
  static constexpr const char* UpgradeFailUnknown = "UpgradeFailUnknown";
  static constexpr const char* UpgradeFailLowVers = "UpgradeFailLowVers";
  static constexpr const char* UpgradeFailFileError = "UpgradeFailFileError";
  static constexpr const char* AcqServerInfo = "AcqServerInfo";
  static constexpr const char* VersionText = "VersionText";
  static constexpr const char* Info = "Info";
  static constexpr const char* ApprovalText = "ApprovalText";
  static constexpr const char* QuitGame = "QuitGame";
  static constexpr const char* Exit = "Exit";
  static constexpr const char* Continue = "Continue";
  static constexpr const char* FileMissing = "FileMissing";
  static constexpr const char* RequestServerList = "RequestServerList";
  static constexpr const char* GetServerListFailed = "GetServerListFailed";
};

}  // namespace Game::Common
