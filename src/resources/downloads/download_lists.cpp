#include "resources/downloads/download_lists.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "resources/downloads/bundle_broken_manager.h"
#include "resources/downloads/file_list_reader.h"
#include "resources/file_system_path.h"
#include "resources/updates/version_manager.h"

namespace Game::Common {
namespace {

using Item = FileList::Item;

std::string PathOf(const std::string& name) {
  return FileSystemPath::dataRootPath + name;
}

void LogList(const char* what, const std::string& which, const FileList& list) {
  GameDebugLog::Log(what + which + " count:" + std::to_string(list.count()));
}

/// What a row of a server's list says of a file.
struct ServerRow {
  std::string_view name, md5;
  int priority;
  std::uint32_t size;
};

/// The next row that has all four fields; nothing after the last.
std::optional<ServerRow> NextRow(FileListReader& rows) {
  while (rows.Next()) {
    const auto priority = rows.ReadNumber<int>(2);
    const auto size = rows.ReadNumber<std::uint32_t>(3);
    if (priority && size && !rows.Text(0).empty()) return ServerRow{rows.Text(0), rows.Text(1), *priority, *size};
  }
  return std::nullopt;
}

/// Whether the file has to be fetched. One that is newer than the server's list stays.
bool CheckIfNeedLoad(const ServerRow& row, const Version& version, const ListedFile* local) {
  return !local || (local->crc() != row.md5 && version >= ReadVersion(local->version()));
}

/// Whether an earlier check found the file damaged, and the server still offers the same.
bool IsDamaged(const std::optional<BrokenFileList>& broken, const ServerRow& row) {
  const std::string md5 = broken ? broken->GetMd5(std::string(row.name)) : "";
  return !md5.empty() && md5 == row.md5;
}

/// Forgets what was found damaged and comes again. The list without those files goes first: killed in between, the
/// client must not take them for whole.
void ForgetBroken(EFileSysType type, const FileList& list, bool repaired) {
  engine::Guard("forgetting the broken archives", [&] {
    if (repaired) list.Save(list.filePath(), type == EFileSysType::OLDRES);
    BundleBrokenManager::DeleteBrokenFileList(type);
  });
}

/// Returns the item of a file that an earlier row named, that waits for its download, or that was in the list before,
/// with those who wait for it; else a new one.
Item KnownItem(std::string_view name, const FileList& list, const FileList& previous) {
  const Item known = (list.Exist(name) ? list : previous).GetFileItem(name);
  return known ? known : ListedFile::MakeItem(name);
}

}  // namespace

// --- What is here -------------------------------------------------------------------------------------------------

void DownloadLists::Read() {
  storedNames_.clear();
  local = std::make_shared<FileList>();
  const std::string packaged = PathOf("pkglist.txt"), own = PathOf(FileList::NAME);
  local->LoadFile(packaged, EFileListType::Client, false);
  LogList("pkglist:", packaged, *local);
  local->LoadFile(own, EFileListType::Client, true);
  LogList("filelist:", own, *local);
  progress.loadedCount = local->count();
  server = std::make_shared<FileList>();
}

void DownloadLists::ReadCompatible() {
  storedNames_.clear();
  compatibleLocal = std::make_shared<FileList>();
  compatibleLocal->LoadFile(PathOf(FileList::CompatibleName), EFileListType::Client, false);
  LogList("compatiblelist:", PathOf(FileList::CompatibleName), *compatibleLocal);
  compatibleServer = std::make_shared<FileList>();
}

void DownloadLists::ReadCompatibleScripts() {
  compatibleScripts = std::make_shared<FileList>();
  compatibleScripts->LoadFile(PathOf(FileList::CompatibleScriptListName), EFileListType::Client, false);
  LogList("compatibleScriptlist:", compatibleScripts->version().ToString(), *compatibleScripts);
}

void DownloadLists::Enter(const Item& item) {
  FileList& list = item->fileType == EFileSysType::OLDRES ? *compatibleLocal : *local;
  list.RemoveFileItem(item->name);
  list.AddFileItem(item);
}

std::vector<FileWriter::SavedList> DownloadLists::ToSave() const {
  std::vector<FileWriter::SavedList> lists;
  for (const auto& [list, store] :
       {std::pair(local, EFileSysType::DOWNLOAD), {compatibleLocal, EFileSysType::OLDRES}}) {
    const std::string& path = list->filePath();
    if (!path.empty()) lists.push_back({path, list->ToText(store == EFileSysType::OLDRES), store});
  }
  return lists;
}

std::string DownloadLists::Namesake(const FileItem& item) {
  const auto key = [](EFileSysType store, std::string_view name) {
    return std::int64_t{static_cast<int>(store)} << 32 |
           static_cast<std::uint32_t>(FileSystem::GetHashCode(std::string(name)));
  };
  if (storedNames_.empty()) {
    for (const auto& list : {local, compatibleLocal}) {
      for (const auto& [name, file] : list->files()) {
        if (file.fileType() != EFileSysType::ASSETBUNDLE) storedNames_.emplace(key(file.fileType(), name), name);
      }
    }
  }
  const std::string& name = storedNames_.emplace(key(item.fileType, item.name), item.name).first->second;
  return name == item.name ? "" : name;
}

// --- What the servers offer ---------------------------------------------------------------------------------------

/// The lists are replaced within one frame: at no time does a file that is missing look as if no list named it.
std::vector<Item> DownloadLists::Take(std::string_view text, const std::deque<Item>& waiting) {
  const List previous = server;
  for (const Item& item : waiting) previous->AddFileItem(item);  // some are of older lists
  Read();
  const auto broken = BundleBrokenManager::LoadBrokenFileList(EFileSysType::DOWNLOAD);
  const bool compatible = VersionManager::GetInstance().isCompatible();
  FileListReader rows(text);
  const Version version = rows.version().value_or(local->version());
  const std::string versionText = version.ToString();
  server->SetVersion(version);
  progress.totalCount = 0;
  progress.loadedSize = progress.totalSize = 0;
  std::vector<Item> missing;
  bool repaired = false;
  while (const std::optional<ServerRow> row = NextRow(rows)) {
    ++progress.totalCount;
    if (compatible && compatibleServer->Exist(row->name)) continue;
    ListedFile* const here = local->Find(row->name);
    const bool needed = CheckIfNeedLoad(*row, version, here);
    const bool downloaded = here && here->fileType() == EFileSysType::DOWNLOAD;
    const bool damaged = !needed && downloaded && IsDamaged(broken, *row);
    if (needed || damaged) {
      repaired |= damaged;
      progress.totalSize += row->size;
      local->RemoveFileItem(row->name);
      const Item item = KnownItem(row->name, *server, *previous);
      item->Set(row->md5, versionText, row->priority, row->size, EFileSysType::DOWNLOAD);
      if (!server->AddFileItem(item)) missing.push_back(item);  // unless an earlier row named it
    } else if (downloaded) {
      progress.loadedSize += row->size;
      progress.totalSize += row->size;
      here->SetSize(row->size);
    }
  }
  if (compatible) AddMissingCompatible(missing);
  if (broken) ForgetBroken(EFileSysType::DOWNLOAD, *local, repaired);
  return missing;
}

void DownloadLists::AddMissingCompatible(std::vector<Item>& missing) {
  for (const Item& item : compatibleServer->SortByAsce()) {
    const Item here = compatibleLocal->GetFileItem(item->name);
    const bool isHere = here && here->IsDone();
    if (isHere && here->fileType != EFileSysType::OLDRES) continue;
    progress.totalSize += item->size;
    if (isHere) {
      progress.loadedSize += item->size;
      here->size = item->size;
    } else {
      missing.push_back(item);
    }
  }
}

void DownloadLists::TakeCompatible(std::string_view text, const std::deque<Item>& waiting) {
  const List previous = compatibleServer;
  for (const Item& item : waiting) previous->AddFileItem(item);
  ReadCompatible();
  const auto broken = BundleBrokenManager::LoadBrokenFileList(EFileSysType::OLDRES);
  FileListReader rows(text);
  const Version version = rows.version().value_or(Version());
  compatibleServer->SetVersion(version);
  bool repaired = false;
  while (const std::optional<ServerRow> row = NextRow(rows)) {
    const Item item = KnownItem(row->name, *compatibleServer, *previous);
    if (item->IsDone()) item->status = LoaderStatus::None;  // the local list tells
    item->Set(row->md5, version.ToString(), row->priority, row->size, EFileSysType::OLDRES);
    compatibleServer->AddFileItem(item);
    const ListedFile* const here = compatibleLocal->Find(row->name);
    const bool needed = CheckIfNeedLoad(*row, version, here);
    const bool damaged = !needed && here->fileType() == EFileSysType::OLDRES && IsDamaged(broken, *row);
    repaired |= damaged;
    if (needed || damaged) compatibleLocal->RemoveFileItem(row->name);
  }
  if (broken) ForgetBroken(EFileSysType::OLDRES, *compatibleLocal, repaired);
  LogList("mCompatibleServerFileList version=", version.ToString(), *compatibleServer);
}

void DownloadLists::TakeVersion() {
  if (server->version() >= local->version()) local->SetVersion(server->version());
}

// --- Single files -------------------------------------------------------------------------------------------------

bool DownloadLists::IsCompatible(const std::string& name) const {
  return compatibleServer->Exist(name) && VersionManager::GetInstance().isCompatible();
}
Item DownloadLists::FindLocal(const std::string& name) const {
  return (IsCompatible(name) ? compatibleLocal : local)->GetFileItem(name);
}
Item DownloadLists::FindOnServer(const std::string& name) const {
  return (IsCompatible(name) ? compatibleServer : server)->GetFileItem(name);
}
Item DownloadLists::FindMissing(const std::string& name) const {
  const Item here = FindLocal(name);
  const Item item = here && here->IsDone() ? nullptr : FindOnServer(name);
  return item && !item->IsDone() ? item : nullptr;
}

}  // namespace Game::Common
