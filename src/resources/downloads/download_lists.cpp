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

/// Whether an earlier check found the file damaged, and the server still offers the same.
bool IsDamaged(const std::optional<BrokenFileList>& broken, const ServerRow& row) {
  return broken && broken->GetMd5(std::string(row.name)) == row.md5;
}

/// Takes down what a server has of one store's files, and compares it with what is here.
struct Comparison {
  const EFileSysType store;
  FileList &local, &server;
  const FileList& previous;  // has the items that others know already
  const std::string version = server.version().ToString();
  const std::optional<BrokenFileList> broken = BundleBrokenManager::LoadBrokenFileList(store);
  bool repaired = false;

  /// Returns the file that is here; null for one that has to be fetched, which leaves the local list. One that is newer
  /// than the server's list stays.
  ListedFile* FindHere(const ServerRow& row) {
    ListedFile* const here = local.Find(row.name);
    if (!here) return nullptr;
    const bool outdated = here->crc() != row.md5 && server.version() >= ReadVersion(here->version());
    const bool damaged = !outdated && here->fileType() == store && IsDamaged(broken, row);
    if (!outdated && !damaged) return here;
    repaired |= damaged;
    local.RemoveFileItem(row.name);
    return nullptr;
  }

  /// Enters a file as the row describes it, with those who wait for it. Null when an earlier row named it.
  Item Offer(const ServerRow& row) const {
    const Item known = (server.Exist(row.name) ? server : previous).GetFileItem(row.name);
    const Item item = known ? known : ListedFile::MakeItem(row.name);
    if (item->IsDone()) item->status = LoaderStatus::None;  // the local list tells
    item->Set(row.md5, version, row.priority, row.size, store);
    return server.AddFileItem(item) ? nullptr : item;
  }

  /// Forgets what was found damaged and comes again. The list without those files goes first: killed in between, the
  /// client must not take them for whole.
  void ForgetBroken() const {
    if (!broken) return;
    engine::Guard("forgetting the broken archives", [&] {
      if (repaired) local.Save(local.filePath(), store == EFileSysType::OLDRES);
      BundleBrokenManager::DeleteBrokenFileList(store);
    });
  }
};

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
  FileListReader rows(text);
  server->SetVersion(rows.version().value_or(local->version()));
  Comparison files{EFileSysType::DOWNLOAD, *local, *server, *previous};
  const bool compatible = VersionManager::GetInstance().isCompatible();
  progress = {.loadedCount = progress.loadedCount};
  std::vector<Item> missing;
  while (const std::optional<ServerRow> row = NextRow(rows)) {
    ++progress.totalCount;
    if (compatible && compatibleServer->Exist(row->name)) continue;
    ListedFile* const here = files.FindHere(*row);
    if (here && here->fileType() != EFileSysType::DOWNLOAD) continue;
    progress.totalSize += row->size;
    if (here) {
      progress.loadedSize += row->size;
      here->SetSize(row->size);
    } else if (const Item item = files.Offer(*row)) {
      missing.push_back(item);
    }
  }
  files.ForgetBroken();
  if (compatible) AddMissingCompatible(missing);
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
  FileListReader rows(text);
  compatibleServer->SetVersion(rows.version().value_or(Version()));
  Comparison files{EFileSysType::OLDRES, *compatibleLocal, *compatibleServer, *previous};
  while (const std::optional<ServerRow> row = NextRow(rows)) {
    files.FindHere(*row);
    files.Offer(*row);
  }
  files.ForgetBroken();
  GameDebugLog::Log("mCompatibleServerFileList version=" + files.version +
                    "  count=" + std::to_string(compatibleServer->count()));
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
