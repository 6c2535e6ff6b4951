#include "client/installed_data.h"

#include <filesystem>

#include "engine/device/application.h"
#include "engine/files/digest.h"
#include "engine/files/file.h"
#include "resources/file_system.h"
#include "resources/file_system_path.h"
#include "resources/update_manager.h"
#include "script/host/module_source.h"

namespace Game::Common {
namespace {

namespace fs = std::filesystem;

const fs::path kStores[] = {"script", "assetbundle"};

/// Differs for packages of different versions or data: the tables of a store hold a checksum of every entry.
std::string PackageMark() {
  const fs::path package = engine::Application::packagePath;
  std::string tables = engine::ReadFile((package / "pkglist.txt").string()).value_or("");
  for (const fs::path& store : kStores) {
    for (const std::string& file : {FileSystem::INDEX_NAME, FileSystem::FRAGMENT_NAME}) {
      tables += engine::ReadFile((package / store / file).string()).value_or("");
    }
  }
  return engine::LowerHex(engine::Md5(tables));
}

/// The mark is written last: without it the next start copies again.
void CopyFromPackage(const std::string& markFile, const std::string& mark) {
  const fs::path package = engine::Application::packagePath, data = engine::Application::dataPath();
  fs::remove(markFile);
  for (const fs::path& store : kStores) {
    for (const std::string& file : {FileSystem::DATA_NAME, FileSystem::INDEX_NAME, FileSystem::FRAGMENT_NAME}) {
      engine::CopyFile((package / store / file).string(), (data / store / file).string());
    }
  }
  engine::CopyFile((package / "pkglist.txt").string(), (data / "pkglist.txt").string());
  UpdateManager::GetInstance().SaveVersionToSD(UpdateManager::GetInstance().GetPackageVersion());
  engine::ReplaceFile(markFile, mark);
}

}  // namespace

void InstalledData::Open() {
  Close();
  FileSystemPath::InitPath(engine::Application::dataPath() + "/", EPkgType::Full);
  const std::string markFile = engine::Application::dataPath() + "/package_mark", mark = PackageMark();
  if (engine::ReadFile(markFile) != mark) CopyFromPackage(markFile, mark);
  FileSystem::Init(FileSystemPath::downloadPath, EFileSysType::DOWNLOAD);
  FileSystem::Init(FileSystemPath::scriptPath, EFileSysType::SCRIPT);
  FileSystem::Init(FileSystemPath::assetBundlePath, EFileSysType::ASSETBUNDLE);
  FileSystem::Init(FileSystemPath::oldResPath, EFileSysType::OLDRES);
  FileSystem::FileSysType = EFileSysType::SCRIPT;
  script::ModuleSource::Use(std::make_unique<script::StoreModules>());
}

void InstalledData::Close() {
  FileSystem::CloseAll();
}

}  // namespace Game::Common
