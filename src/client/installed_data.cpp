#include "client/installed_data.h"

#include <filesystem>

#include "engine/application.h"
#include "engine/digest.h"
#include "engine/file.h"
#include "resources/file_system.h"
#include "resources/file_system_path.h"
#include "resources/store_modules.h"
#include "resources/update_manager.h"
#include "script/host/module_source.h"

namespace Game::Common {
namespace {

namespace fs = std::filesystem;

const fs::path kStores[] = {"script", "assetbundle"};

/// Differs for packages that carry different data.
std::string PackageMark() {
  std::string indexes;
  for (const fs::path& store : kStores) {
    indexes += engine::ReadFile((fs::path(engine::Application::packagePath) / store / FileSystem::INDEX_NAME).string())
                   .value_or("");
  }
  return engine::LowerHex(engine::Md5(indexes));
}

/// The mark is written last: without it the next start copies again.
void CopyFromPackage(const std::string& markFile, const std::string& mark) {
  const fs::path package = engine::Application::packagePath, data = engine::Application::dataPath();
  fs::remove(markFile);
  for (const fs::path& store : kStores) {
    for (const std::string& file : {FileSystem::DATA_NAME, FileSystem::INDEX_NAME, FileSystem::FRAGMENT_NAME}) {
      fs::copy_file(package / store / file, data / store / file, fs::copy_options::overwrite_existing);
    }
  }
  fs::copy_file(package / "pkglist.txt", data / "pkglist.txt", fs::copy_options::overwrite_existing);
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
  script::ModuleSource::Use(StoreModules());
}

void InstalledData::Close() {
  FileSystem::CloseAll();
}

}  // namespace Game::Common
