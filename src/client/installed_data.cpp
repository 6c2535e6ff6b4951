#include "client/installed_data.h"

#include <filesystem>

#include "engine/device/application.h"
#include "engine/files/digest.h"
#include "engine/files/file.h"
#include "engine/log.h"
#include "resources/auto_load_manager.h"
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

std::string MarkFile() {
  return engine::Application::dataPath() + "/package_mark";
}

/// Calls `use` with the path of each store file below the data folder and the package.
template <class Use>
void ForEachFile(Use use) {
  for (const fs::path& store : kStores) {
    for (const std::string& file : {FileSystem::DATA_NAME, FileSystem::INDEX_NAME, FileSystem::FRAGMENT_NAME}) {
      use(store / file);
    }
  }
}

bool IsComplete() {
  bool complete = true;
  ForEachFile([&](const fs::path& file) { complete = complete && fs::exists(engine::Application::dataPath() / file); });
  return complete;
}

/// Makes the next start copy everything from the package again.
void Distrust(EFileSysType type) {
  std::error_code ignored;
  if (type == EFileSysType::SCRIPT || type == EFileSysType::ASSETBUNDLE) fs::remove(MarkFile(), ignored);
}

/// The old files go first, since the disk may have no room for both.
void RemoveOld() {
  const fs::path data = engine::Application::dataPath();
  fs::remove(MarkFile());
  fs::remove(data / "pkglist.txt");
  ForEachFile([&](const fs::path& file) { fs::remove(data / file); });
}

void CopyFromPackage() {
  const fs::path package = engine::Application::packagePath, data = engine::Application::dataPath();
  RemoveOld();
  ForEachFile([&](const fs::path& file) { engine::CopyFile((package / file).string(), (data / file).string()); });
  engine::CopyFile((package / "pkglist.txt").string(), (data / "pkglist.txt").string());
  UpdateManager::GetInstance().SaveVersionToSD(UpdateManager::GetInstance().GetPackageVersion());
  InstalledData::EndCopy();
}

void OpenStores() {
  FileSystem::Init(FileSystemPath::downloadPath, EFileSysType::DOWNLOAD);
  FileSystem::Init(FileSystemPath::scriptPath, EFileSysType::SCRIPT);
  FileSystem::Init(FileSystemPath::assetBundlePath, EFileSysType::ASSETBUNDLE);
  FileSystem::Init(FileSystemPath::oldResPath, EFileSysType::OLDRES);
}

}  // namespace

void InstalledData::Open() {
  const auto pause = FileWriter::Pause();  // a download that is being written goes on in the new store
  FileSystem::CloseAll();
  FileSystemPath::InitPath(engine::Application::dataPath() + "/", EPkgType::Full);
  if (!IsCurrent()) CopyFromPackage();
  OpenStores();
  if (!FileSystem::CheckData(EFileSysType::SCRIPT) || FileSystem::IsDamaged(EFileSysType::ASSETBUNDLE)) {
    engine::Log::Warning("the installed data is damaged and comes from the package again");
    FileSystem::CloseAll();
    CopyFromPackage();
    OpenStores();
  }
  FileSystem::onDamage = &Distrust;
  FileSystem::FileSysType = EFileSysType::SCRIPT;
  script::ModuleSource::Use(std::make_unique<script::StoreModules>([](const std::string& path) {
    return AutoLoadManager::HasInstance() && AutoLoadManager::GetInstance().GetCompatibleScriptFileItem(path);
  }));
}

void InstalledData::Close() {
  const auto pause = FileWriter::Pause();
  FileSystem::CloseAll();
}

bool InstalledData::IsCurrent() {
  const bool fromElsewhere = UpdateManager::GetInstance().GetPkgType() == static_cast<int>(EPkgType::Unpacked);
  return IsComplete() && (fromElsewhere || engine::ReadFile(MarkFile()) == PackageMark());
}
void InstalledData::BeginCopy() {
  Close();
  RemoveOld();
}
/// The mark comes last: without it the next start copies again.
void InstalledData::EndCopy() {
  engine::ReplaceFile(MarkFile(), PackageMark());
}

}  // namespace Game::Common
