#include "startup/installed_data.h"

#include <xxhash.h>

#include <algorithm>
#include <filesystem>

#include "engine/device/application.h"
#include "engine/files/file.h"
#include "engine/log.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/file_system.h"
#include "resources/file_system_path.h"
#include "resources/updates/update_trial.h"
#include "script/host/module_source.h"
#include "startup/update_manager.h"

namespace Game::Common {
namespace {

namespace fs = std::filesystem;

struct Store {
  std::string name;
  EFileSysType type;
};
const Store kStores[] = {{"script", EFileSysType::SCRIPT}, {"assetbundle", EFileSysType::ASSETBUNDLE}};

fs::path Data() {
  return engine::Application::dataPath();
}
fs::path Package() {
  return engine::Application::packagePath;
}
std::vector<std::string> FilesOf(const std::string& store) {
  return {store + "/" + FileSystem::DATA_NAME, store + "/" + FileSystem::INDEX_NAME,
          store + "/" + FileSystem::FRAGMENT_NAME};
}

/// Says which package's data the store is a copy of. There is none while it is copied, nor once it proved damaged.
fs::path MarkFile(const std::string& store) {
  return Data() / store / "package_mark";
}
/// Differs for packages of different versions or data: the table of a store holds a checksum of every entry.
std::string Mark(const std::string& store) {
  std::string tables = engine::ReadFile((Package() / "pkglist.txt").string()).value_or("");
  for (const std::string& file : FilesOf(store)) {
    if (!file.ends_with(FileSystem::DATA_NAME)) tables += engine::ReadFile((Package() / file).string()).value_or("");
  }
  return std::to_string(XXH3_64bits(tables.data(), tables.size()));
}

/// Makes the next start copy the store again.
void Distrust(EFileSysType type) {
  std::error_code ignored;
  for (const Store& store : kStores) {
    if (store.type == type) fs::remove(MarkFile(store.name), ignored);
  }
}

/// Any thread. Where one download is damaged, others may be.
void OnDamage(EFileSysType type) {
  Distrust(type);
  if (type == EFileSysType::DOWNLOAD || type == EFileSysType::OLDRES) FileSystem::CheckDataLater(type);
}

void CopyFromPackage() {
  const std::vector<std::string> stores = InstalledData::BeginCopy();
  for (const std::string& store : stores) {
    for (const std::string& file : FilesOf(store)) {
      engine::CopyFile((Package() / file).string(), (Data() / file).string());
    }
  }
  engine::CopyFile((Package() / "pkglist.txt").string(), (Data() / "pkglist.txt").string());
  InstalledData::EndCopy(stores);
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
  if (!FileSystem::CheckData(EFileSysType::SCRIPT)) Distrust(EFileSysType::SCRIPT);
  if (FileSystem::IsDamaged(EFileSysType::ASSETBUNDLE)) Distrust(EFileSysType::ASSETBUNDLE);
  if (!IsCurrent()) {
    engine::Log::Warning("the installed data is damaged and comes from the package again");
    CopyFromPackage();
    OpenStores();
  }
  FileSystem::onDamage = &OnDamage;
  FileSystem::FileSysType = EFileSysType::SCRIPT;
  script::ModuleSource::Use(std::make_unique<script::StoreModules>([](const std::string& path) {
    return AutoLoadManager::HasInstance() && AutoLoadManager::GetInstance().GetCompatibleScriptFileItem(path);
  }));
}

void InstalledData::Close() {
  const auto pause = FileWriter::Pause();
  FileSystem::CloseAll();
  UpdateTrial::Leave();
}

std::vector<std::string> InstalledData::Outdated() {
  const bool fromElsewhere = UpdateManager::GetInstance().GetPkgType() == static_cast<int>(EPkgType::Unpacked);
  std::vector<std::string> outdated;
  for (const Store& store : kStores) {
    const std::vector<std::string> files = FilesOf(store.name);
    const bool isWhole = std::ranges::all_of(files, [](const std::string& file) { return fs::exists(Data() / file); });
    const bool isCopy = fromElsewhere || engine::ReadFile(MarkFile(store.name).string()) == Mark(store.name);
    if (!isWhole || !isCopy) outdated.push_back(store.name);
  }
  return outdated;
}

void InstalledData::Forget() {
  for (const Store& store : kStores) fs::remove(MarkFile(store.name));
}

/// The old files go first, since the disk may have no room for both. Downloads go on meanwhile: their stores stay open.
std::vector<std::string> InstalledData::BeginCopy() {
  const std::vector<std::string> stores = Outdated();
  for (const Store& store : kStores) {
    if (std::ranges::find(stores, store.name) == stores.end()) continue;
    FileSystem::Close(store.type);
    fs::remove(MarkFile(store.name));
    for (const std::string& file : FilesOf(store.name)) fs::remove(Data() / file);
  }
  return stores;
}

/// The marks come last: without them the next start copies again.
void InstalledData::EndCopy(const std::vector<std::string>& stores) {
  for (const std::string& store : stores) {
    if (store == kStores[0].name) {
      UpdateManager& updates = UpdateManager::GetInstance();
      updates.version = updates.GetPackageVersion();
      updates.SaveVersionToSD(updates.version);
    }
    engine::ReplaceFile(MarkFile(store).string(), Mark(store));
  }
}

bool InstalledData::DropUpdate() {
  if (!UpdateTrial::Fail()) return false;
  Distrust(EFileSysType::SCRIPT);
  return true;
}

}  // namespace Game::Common
