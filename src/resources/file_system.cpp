#include "resources/file_system.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <limits>
#include <mutex>
#include <shared_mutex>

#include "assets/archive.h"
#include "common/log/game_debug_log.h"
#include "core/enum_names.h"
#include "engine/background.h"
#include "engine/device/application.h"
#include "engine/files/packed_reader.h"
#include "engine/files/packed_store.h"
#include "engine/shared_mutex.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/file_system_path.h"
#include "resources/updates/version_manager.h"

namespace Game::Common {
namespace {

using engine::PackedStore;

constexpr std::size_t kKinds = 5;

engine::SharedMutex mutex;  // held alone to open and close, shared to use a store
std::array<std::unique_ptr<PackedStore>, kKinds> stores;
std::array<std::atomic<bool>, kKinds> isChecked;  // since the store was opened

/// Null for a number that is no kind.
std::unique_ptr<PackedStore>* Place(EFileSysType type) {
  const auto index = static_cast<std::size_t>(type);
  return index < stores.size() ? &stores[index] : nullptr;
}

/// The result of `use`, or `otherwise` when the store is not open.
template <class Result, class Use>
Result With(EFileSysType type, Result otherwise, Use use) {
  const std::shared_lock lock(mutex);
  const auto* place = Place(type);
  return place && *place ? use(**place) : otherwise;
}

/// 0, or 1 with the failure in the log.
template <class Work>
int Try(Work work) {
  try {
    work();
    return 0;
  } catch (...) {
    GameDebugLog::LogError("FileSystem: " + engine::Log::CaughtMessage());
    return 1;
  }
}

/// 0, or 1 with the failure in the log; a store that is not open is one.
template <class Work>
int Change(EFileSysType type, Work work) {
  const int result = With(type, -1, [&](PackedStore& store) { return Try([&] { work(store); }); });
  if (result < 0) GameDebugLog::LogError("FileSystem is not open type=" + std::to_string(static_cast<int>(type)));
  return result == 0 ? 0 : 1;
}

/// Under the lock.
int CloseStore(std::unique_ptr<PackedStore>& store) {
  const int result = store ? Try([&] { store->Flush(); }) : 0;
  store = nullptr;
  return result;
}

PackedStore::Files FilesIn(const std::string& rootPath) {
  return {.data = FileSystemPath::GetFilePath(rootPath, FileSystem::DATA_NAME),
          .index = FileSystemPath::GetFilePath(rootPath, FileSystem::INDEX_NAME),
          .fragment = FileSystemPath::GetFilePath(rootPath, FileSystem::FRAGMENT_NAME)};
}

}  // namespace

int FileSystem::GetHashCode(const std::string& name) {
  return PackedStore::Hash(name);
}

int FileSystem::Init(const std::string& rootPath, EFileSysType type) {
  auto* const place = Place(type);
  const int result = !place ? 1 : Try([&] {
    const std::lock_guard lock(mutex);
    CloseStore(*place);
    FileSystemPath::CheckFolder(rootPath);
    *place = std::make_unique<PackedStore>(FilesIn(rootPath));
    isChecked[static_cast<std::size_t>(type)] = false;
  });
  if (result != 0) {
    GameDebugLog::LogError("Init FileSys failed. rootPath:" + rootPath + ", type:" + core::EnumName(type));
  }
  return result;
}

int FileSystem::Close(EFileSysType type) {
  const std::lock_guard lock(mutex);
  auto* const place = Place(type);
  return place ? CloseStore(*place) : 1;
}

void FileSystem::CloseAll() {
  const std::lock_guard lock(mutex);
  for (auto& store : stores) CloseStore(store);
}

int FileSystem::PutData(int name, std::string_view data, EFileSysType type) {
  if (!data.data()) {
    GameDebugLog::LogError("FileSystem data is null type=" + std::to_string(static_cast<int>(type)));
    return 1;
  }
  return Change(type, [&](PackedStore& store) { store.Put(name, data); });
}

int FileSystem::Flush(EFileSysType type) {
  return Change(type, [](PackedStore& store) { store.Flush(); });
}

int FileSystem::StageData(int name, std::string_view data, EFileSysType type) {
  return Change(type, [&](PackedStore& store) { store.Stage(name, data); });
}
int FileSystem::PublishStaged(std::size_t count, EFileSysType type) {
  return Change(type, [&](PackedStore& store) { store.Publish(count); });
}
void FileSystem::DropStaged(EFileSysType type) {
  With(type, 0, [](PackedStore& store) { return Try([&] { store.DropStaged(); }); });
}

bool FileSystem::IsDamaged(EFileSysType type) {
  return With(type, false, [](const PackedStore& store) { return store.damaged(); });
}
bool FileSystem::CheckData(EFileSysType type) {
  return With(type, true, [](PackedStore& store) {
    engine::ReadMemory memory;
    for (const std::int32_t key : store.Keys()) store.Get(key, memory);
    return !store.damaged();
  });
}

void FileSystem::CheckDataLater(EFileSysType type) {
  if (isChecked.at(static_cast<std::size_t>(type)).exchange(true)) return;
  engine::RunInBackground([type](const std::stop_token& stop) {
    const auto keys = With(type, std::vector<std::int32_t>(), [](const PackedStore& store) { return store.Keys(); });
    engine::ReadMemory memory;
    for (const std::int32_t key : keys) {
      if (stop.stop_requested()) return;
      With(type, false, [&](PackedStore& store) { return store.Get(key, memory).has_value(); });
    }
  });
}

std::optional<std::string> FileSystem::GetData(const std::string& name, EFileSysType type) {
  std::optional<std::string> data;
  const bool damaged = With(type, false, [&](PackedStore& store) {
    data = store.Get(PackedStore::Hash(name));
    return !data && store.damaged();
  });
  const auto report = onDamage.load();
  if (damaged && report) report(type);
  if (damaged && type == EFileSysType::ASSETBUNDLE) {
    engine::Guard("reading the package",
                  [&] { data = engine::PackedReader(engine::Application::packagePath + "/assetbundle").Get(name); });
  }
  return data;
}

int FileSystem::GetDataOffset(const std::string& name, EFileSysType type) {
  return With(type, -1, [&](const PackedStore& store) {
    const std::optional<std::uint64_t> position = store.Find(PackedStore::Hash(name));
    if (!position) return -1;
    return static_cast<int>(std::min<std::uint64_t>(*position, std::numeric_limits<int>::max()));
  });
}

EFileSysType FileSystem::GetFileSysType(const std::string& path) {
  const AutoLoadManager* const downloads = AutoLoadManager::Find();
  if (downloads && VersionManager::GetInstance().isCompatible() && downloads->GetCompatibleServerFileItem(path) &&
      IsExists(path, EFileSysType::OLDRES)) {
    return EFileSysType::OLDRES;
  }
  if (IsExists(path, EFileSysType::SCRIPT)) return EFileSysType::SCRIPT;
  if (const auto item = downloads ? downloads->GetLocalFileItem(path) : nullptr) return item->fileType;
  for (const EFileSysType type : {EFileSysType::ASSETBUNDLE, EFileSysType::DOWNLOAD}) {
    if (IsExists(path, type)) return type;
  }
  return EFileSysType::INVALID;
}

assets::Archive* FileSystem::LoadBundle(const std::string& path) {
  const EFileSysType type = GetFileSysType(path);
  GameDebugLog::Log("LoadBundle " + core::EnumName(type) + " " + path);
  assets::Archive* const archive = type == EFileSysType::INVALID ? nullptr : LoadBundle(path, type);
  if (!archive) GameDebugLog::LogError("Orm:421 1111" + path + " not exist.");
  return archive;
}
assets::Archive* FileSystem::LoadBundle(const std::string& path, EFileSysType fileType) {
  engine::ReadMemory memory;
  const auto stored = With(fileType, std::optional<std::string_view>(),
                           [&](PackedStore& store) { return store.Get(PackedStore::Hash(path), memory); });
  if (stored) return assets::Archive::Open(*stored);
  const std::optional<std::string> bytes = GetData(path, fileType);  // the package may have it whole
  return bytes ? assets::Archive::Open(*bytes) : nullptr;
}

std::shared_ptr<assets::Pending> FileSystem::LoadFromFileAsync(const std::string& path) {
  const EFileSysType type = GetFileSysType(path);
  return type == EFileSysType::INVALID ? nullptr : LoadFromFileAsync(path, type);
}
std::shared_ptr<assets::Pending> FileSystem::LoadFromFileAsync(const std::string& path, EFileSysType fileType) {
  if (!IsExists(path, fileType) && !IsDamaged(fileType)) {  // else the package may have it
    engine::Log::Info("Orm:421 LoadFromFileAsync: " + path + " not exist.");
    return nullptr;
  }
  return assets::Later([=] { return LoadBundle(path, fileType); });
}

std::vector<std::string> FileSystem::GetFileList(EFileSysType type) {
  return With(type, std::vector<std::string>(), [](const PackedStore& store) {
    std::vector<std::string> names;
    for (const std::int32_t key : store.Keys()) names.push_back(std::to_string(key));
    return names;
  });
}

void FileSystem::DeleteFile(const std::string& rootPath, EFileSysType) {
  const PackedStore::Files files = FilesIn(rootPath);
  for (const std::string& path : {files.data, files.index, files.fragment}) {
    std::error_code failure;
    std::filesystem::remove(path, failure);
    if (failure) GameDebugLog::LogError("deleting " + path + ": " + failure.message());
  }
}

}  // namespace Game::Common
