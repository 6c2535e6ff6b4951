#include "resources/file_system_path.h"

#include <filesystem>

#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "engine/device/application.h"
#include "resources/assets/res_loader.h"

namespace Game::Common {

void FileSystemPath::InitPath(const std::string& rootPath, EPkgType) {
  struct Store {
    EFileSysType type;
    const char* folder;
    std::string &path, &dataPath;
  };
  dataRootPath = rootPath;
  for (const Store& store : {Store{EFileSysType::SCRIPT, "script/", scriptPath, scriptDataPath},
                             Store{EFileSysType::ASSETBUNDLE, "assetbundle/", assetBundlePath, bundleDataPath},
                             Store{EFileSysType::DOWNLOAD, "download/", downloadPath, downloadDataPath},
                             Store{EFileSysType::OLDRES, "oldres/", oldResPath, oldResDataPath},
                             Store{EFileSysType::UPDATE, "update/", updatePath, updateDataPath}}) {
    store.path = rootPath + store.folder;
    store.dataPath = GetFilePath(store.path, FileSystem::DATA_NAME);
    RegisterDataPath(store.type, store.dataPath);
    CheckFolder(store.path);
  }
}

std::string FileSystemPath::GetFileDataPath(EFileSysType fileType) {
  const auto found = dataPaths_.find(fileType);
  return found == dataPaths_.end() ? bundleDataPath : found->second;
}

void FileSystemPath::CheckFolder(const std::string& path) {
  std::filesystem::create_directories(path);
}

void FileSystemPath::InitObbPath() {
  const std::string& identifier = engine::Application::identifier;
  const std::string& persistentDataPath = engine::Application::dataPath();
  const std::string versionCode = GetVersionCode();
  obbPath = persistentDataPath.substr(0, persistentDataPath.find("/data/" + identifier)) + "/obb/" + identifier +
            "/main." + versionCode + "." + identifier + ".obb";
  GameDebugLog::Log("obbPath:" + obbPath + " persistentDataPath:" + persistentDataPath);
}

std::string FileSystemPath::GetVersionCode() {
  const auto bytes = ResLoader::SyncReadBytesByPath(engine::Application::packagePath + "/Config/versioncode.txt");
  if (!bytes) GameDebugLog::LogError("Load versionCode failed.");
  const std::string versionCode = bytes ? std::string(core::Trim(*bytes)) : "0";
  GameDebugLog::Log("VersionCode." + versionCode);
  return versionCode;
}

}  // namespace Game::Common
