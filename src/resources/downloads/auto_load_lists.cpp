/*
 * Reads the file lists on the device, fetches those of the servers and works out what has to be
 * downloaded. FetchList runs as a routine: it requests the text, checks it, hands it to TakeList
 * or TakeCompatibleList and then calls what RequestList stored. Both of these read the local list
 * anew, strike out entries that are outdated or damaged, and go on using item objects that are
 * known already. TakeCompatibleList queues nothing itself; in compatible mode TakeList queues what
 * it left missing, so the compatible list has to be taken first.
 */
#include <algorithm>

#include "common/log/game_debug_log.h"
#include "common/time/game_coroutine.h"
#include "common/utils.h"
#include "core/enum_names.h"
#include "engine/device/application.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/downloads/bundle_broken_manager.h"
#include "resources/downloads/download_trace.h"
#include "resources/downloads/file_list_reader.h"
#include "resources/file_system_path.h"
#include "resources/updates/version_manager.h"

/// How the lists of files come from the servers, and what follows from them.
namespace Game::Common {
namespace {

std::string PathOf(const std::string& name) {
  return FileSystemPath::dataRootPath + name;
}

void LogList(const char* what, const std::string& which, const FileList& list) {
  GameDebugLog::Log(what + which + " count:" + std::to_string(list.count()));
}

void LogQueue(std::string text, const std::deque<FileList::Item>& queue) {
  // Leaves before the text is built, which has a line for each waiting file.
  if (!GameDebugLog::IsOn(LogTypeFlag::Log)) return;
  for (const FileList::Item& item : queue) text += "\n" + item->ToString();
  GameDebugLog::Log(text);
}

/// Whether an answer is a file list: a network's login page has neither a version nor rows.
bool IsFileList(std::string_view text) {
  FileListReader reader(text);
  // A version alone is enough, so a list without rows passes. Without one, the first row must have
  // a number as its size.
  return reader.version() || (reader.Next() && reader.ReadNumber<std::uint32_t>(3));
}

/// What a row of a server's list says of a file.
struct ServerRow {
  std::string_view name, md5;
  int priority;
  std::uint32_t size;
};

/// Whether the file has to be fetched. One that is newer than the server's list stays.
bool CheckIfNeedLoad(const ServerRow& row, const Version& version, const ListedFile* local) {
  // At equal versions the checksum decides. A file of version 1.2 stays when the server's list is
  // 1.1, even if the checksums differ.
  return !local || (local->crc() != row.md5 && version >= ReadVersion(local->version()));
}

/// Whether an earlier check found the file damaged, and the server still offers the same.
bool IsDamaged(const std::optional<BrokenFileList>& broken, const ServerRow& row) {
  // Empty stands for no record, so a row without a checksum is not taken for damaged.
  const std::string md5 = broken ? broken->GetMd5(std::string(row.name)) : "";
  return !md5.empty() && md5 == row.md5;
}

/// The next row that has all four fields; nothing after the last.
std::optional<ServerRow> NextRow(FileListReader& rows) {
  while (rows.Next()) {
    const auto priority = rows.ReadNumber<int>(2);
    const auto size = rows.ReadNumber<std::uint32_t>(3);
    // An incomplete row is skipped and the reading goes on. The optionals are tested, not their
    // numbers, so a priority or size of 0 is valid.
    if (priority && size && !rows.Text(0).empty()) return ServerRow{rows.Text(0), rows.Text(1), *priority, *size};
  }
  return std::nullopt;
}

}  // namespace

// One request runs for each type of list. A new one stops the old and replaces its callback, which
// is then not called any more.
void AutoLoadManager::RequestList(FileListType type, VoidDelegate callback) {
  const auto index = static_cast<std::size_t>(type);
  initedCallbacks_[index] = std::move(callback);
  engine::Routines::Stop(std::exchange(listRoutines_[index], 0));
  listRoutines_[index] = GameCoroutine::GetInstance().StartRoutine(FetchList(type));
}

engine::Routine AutoLoadManager::FetchList(FileListType type) {
  const bool compatible = type == FileListType::Compatible;
  // Both types of list share the count of failures, and a success sets it back to 0. The second
  // argument turns true once the count is above MAX_TRY_COUNT.
  const std::string base = ServerUrl(compatible, tryLoadFileListCount_ > MAX_TRY_COUNT);
  const std::string url = base + "/" + (compatible ? FileList::CompatibleName : FileList::NAME);
  GameDebugLog::Log("RequestFileList serverUrl:" + base);
  Trace(AssetNameTraceDataEvent::LoadFileListTraceDataEvent, core::ToValue(AssetNameTraceData{base}));
  GameDebugLog::Log("request filelist " + url);
  engine::WebRequest request(
      {.address = url, .silence = std::chrono::seconds(10), .timeout = std::chrono::seconds(600)});
  request.Send();
  co_await engine::Until{[&] { return request.isDone(); }};

  std::string error = request.error();
  const std::string result(
      core::EnumNames<engine::WebRequest::Result, 0, 4>()[static_cast<std::size_t>(request.result())].first);
  GameDebugLog::Log("Done httpError:" + result + ", netError:" + result + "，error:" + error);
  // A request can succeed and still bring a foreign page. Treated as an error, it ends in the
  // dialog below and leaves the present lists untouched.
  if (error.empty() && !IsFileList(request.bytes())) error = "the answer is no file list";
  if (!error.empty()) {
    ++tryLoadFileListCount_;
    GameDebugLog::LogError(error + " url:" + url);
    // The routine ends here and the callback stays stored. What follows depends on the player: one
    // answer runs downServerList, the other quits.
    Utils::Utils::ShowConfirmMessage(
        48, [] { GetInstance().OnLoadFileListSureCallback(); }, [] { GetInstance().OnLoadFileListCancelCallback(); });
    co_return;
  }
  tryLoadFileListCount_ = 0;
  GameDebugLog::Log("download filelist.txt success. url:" + url +
                    "   type=" + (compatible ? "Compatible" : "SmallPkg"));
  // The coroutine owns the text, so it outlives the pause that follows and the views that are read
  // from it.
  const std::string text = request.TakeBytes();
  // Reading the list gets a frame of its own, apart from the end of the request and from the
  // callback.
  co_await engine::NextFrame();
  compatible ? TakeCompatibleList(text) : TakeList(text);
  co_await engine::NextFrame();
  // The slot is emptied before the call, so that a callback stored by a new request from inside it
  // is not wiped out afterwards.
  std::exchange(initedCallbacks_[static_cast<std::size_t>(type)], nullptr)();
}

void AutoLoadManager::OnLoadFileListSureCallback() {
  if (downServerList) downServerList();
}
void AutoLoadManager::OnLoadFileListCancelCallback() {
  engine::Application::RequestQuit();
}

/// What is here is known before any server answers.
void AutoLoadManager::InitLists() {
  InitFileList();
  if (VersionManager::GetInstance().isCompatible()) InitCompatibleFileList();
}

void AutoLoadManager::InitFileList() {
  // Comes before the lists are read: a file that is written but not yet named on the disk would
  // otherwise look missing and be fetched again.
  SettleWritten();
  storedNames_.clear();
  local_ = std::make_shared<FileList>();
  const std::string packaged = PathOf("pkglist.txt"), own = PathOf(FileList::NAME);
  // Both lists go into the same object, the packaged one first, and the count below is taken after
  // both.
  local_->LoadFile(packaged, EFileListType::Client, false);
  LogList("pkglist:", packaged, *local_);
  local_->LoadFile(own, EFileListType::Client, true);
  LogList("filelist:", own, *local_);
  oriLocalCount_ = local_->count();
  loadedCount_ = 0;
  server_ = std::make_shared<FileList>();
}

void AutoLoadManager::InitCompatibleFileList() {
  SettleWritten();
  storedNames_.clear();
  compatibleLocal_ = std::make_shared<FileList>();
  compatibleLocal_->LoadFile(PathOf(FileList::CompatibleName), EFileListType::Client, false);
  LogList("compatiblelist:", PathOf(FileList::CompatibleName), *compatibleLocal_);
  compatibleServer_ = std::make_shared<FileList>();
}

void AutoLoadManager::InitCompatibleScriptFileList() {
  compatibleScripts_ = std::make_shared<FileList>();
  compatibleScripts_->LoadFile(PathOf(FileList::CompatibleScriptListName), EFileListType::Client, false);
  LogList("compatibleScriptlist:", compatibleScripts_->version().ToString(), *compatibleScripts_);
}

/// The lists are replaced within one frame: at no time does a file that is missing look as if no list named it.
void AutoLoadManager::TakeList(std::string_view text) {
  // InitFileList puts an empty list in place of server_; the old one is kept so that KnownItem can
  // find its items.
  const std::shared_ptr<FileList> previous = server_;
  InitFileList();
  const auto broken = BundleBrokenManager::LoadBrokenFileList(EFileSysType::DOWNLOAD);
  const bool compatible = VersionManager::GetInstance().isCompatible();
  FileListReader rows(text);
  const Version version = rows.version().value_or(local_->version());
  const std::string versionText = version.ToString();
  server_->SetVersion(version);
  bool repaired = false;
  totalCount_ = 0;
  loadedSize_ = totalSize_ = 0;
  while (const std::optional<ServerRow> row = NextRow(rows)) {
    // Counted before anything is skipped, so the count covers packaged files too, while the sizes
    // cover what is downloaded or has to be.
    ++totalCount_;
    // Files that the compatible list names as well are left to the loop at the end, or their sizes
    // would count twice.
    if (compatible && compatibleServer_->Exist(row->name)) continue;
    ListedFile* const local = local_->Find(row->name);
    const bool needed = CheckIfNeedLoad(*row, version, local);
    const bool downloaded = local && local->fileType() == EFileSysType::DOWNLOAD;
    // Matters when the checksums agree: local, server and broken list all say "ab", so the file
    // seems current but is fetched again. If the server offers "cd" by now, the comparison of
    // checksums has to decide.
    const bool damaged = !needed && downloaded && IsDamaged(broken, *row);
    if (needed || damaged) {
      repaired |= damaged;
      totalSize_ += row->size;
      // The local entry goes before the item is queued, so that the file no longer passes for
      // present. The pointer local is not used after this.
      local_->RemoveFileItem(row->name);
      const Item item = KnownItem(row->name, *previous);
      item->Set(row->md5, versionText, row->priority, row->size, EFileSysType::DOWNLOAD);
      server_->AddFileItem(item);
      Queue(item);
    } else if (downloaded) {
      // A downloaded file of 300 bytes and a missing one of 200 give 300 of 500. A packaged file
      // that is current adds to neither sum.
      loadedSize_ += row->size;
      totalSize_ += row->size;
      local->SetSize(row->size);
    }
  }
  if (compatible) {
    const std::string compatibleVersion = compatibleServer_->version().ToString();
    // Relies on compatibleLocal_ as TakeCompatibleList left it: outdated and damaged files have no
    // entry there and are therefore queued.
    for (const Item& item : compatibleServer_->SortByAsce()) {
      SetCompatibleRes(compatibleLocal_->GetFileItem(item->name), item, compatibleVersion);
    }
  }
  // Higher priorities go first and equal ones keep their order: 1, 5, 3, 5 becomes 5, 5, 3, 1.
  // Items that waited before this list are sorted in as well.
  std::ranges::stable_sort(waitingLoadQueue_, std::greater(), [](const Item& item) { return item->priority; });
  if (broken) ForgetBroken(EFileSysType::DOWNLOAD, repaired);
  LogQueue("Print mWaitingLoadQueue", waitingLoadQueue_);
  GameDebugLog::Log("filelist version:" + local_->version().ToString() + " server version:" + versionText + " count:" +
                    std::to_string(waitingLoadQueue_.size()) + " totalCount:" + std::to_string(totalCount_));
  GameDebugLog::Log("loadedSize:" + std::to_string(loadedSize_) + ", totalSize:" + std::to_string(totalSize_));
}

void AutoLoadManager::TakeCompatibleList(std::string_view text) {
  // Keeps the old items within reach of KnownItem, as InitCompatibleFileList empties the list.
  const std::shared_ptr<FileList> previous = compatibleServer_;
  InitCompatibleFileList();
  const auto broken = BundleBrokenManager::LoadBrokenFileList(EFileSysType::OLDRES);
  FileListReader rows(text);
  const Version version = rows.version().value_or(Version());
  compatibleServer_->SetVersion(version);
  bool repaired = false;
  while (const std::optional<ServerRow> row = NextRow(rows)) {
    const Item item = KnownItem(row->name, *previous);
    if (item->IsDone()) item->status = LoaderStatus::None;  // the local list tells
    item->Set(row->md5, version.ToString(), row->priority, row->size, EFileSysType::OLDRES);
    compatibleServer_->AddFileItem(item);
    const ListedFile* const local = compatibleLocal_->Find(row->name);
    const bool needed = CheckIfNeedLoad(*row, version, local);
    // A missing local entry makes needed true, so local is not null where it is read here.
    const bool damaged = !needed && local->fileType() == EFileSysType::OLDRES && IsDamaged(broken, *row);
    repaired |= damaged;
    if (needed || damaged) compatibleLocal_->RemoveFileItem(row->name);
  }
  if (broken) ForgetBroken(EFileSysType::OLDRES, repaired);
  LogList("mCompatibleServerFileList version=", version.ToString(), *compatibleServer_);
}

/// The item that waits or is on the way already, with those who wait for it; else a new one.
AutoLoadManager::Item AutoLoadManager::KnownItem(std::string_view name, const FileList& previous) const {
  // Using the same object again keeps one item for a name: what the caller sets on it also changes
  // the one in the queue.
  if (const auto found = waitingLoadDict_.find(std::string(name)); found != waitingLoadDict_.end())
    return found->second;
  const Item known = previous.GetFileItem(name);
  return known ? known : ListedFile::MakeItem(name);
}

void AutoLoadManager::Queue(const Item& item) {
  // An item that is being fetched or written keeps its status; set back to Waiting, it would be
  // fetched twice.
  if (IsUnderWay(item)) return;
  item->status = LoaderStatus::Waiting;
  // The dictionary guards the queue: a name that it holds already is not pushed a second time.
  if (waitingLoadDict_.emplace(item->name, item).second) waitingLoadQueue_.push_back(item);
}

/// Counts a file of an older client, and queues it when it is missing.
void AutoLoadManager::SetCompatibleRes(const Item& localItem, const Item& serverItem, const std::string& version) {
  if (!localItem || !localItem->IsDone()) {
    totalSize_ += serverItem->size;
    serverItem->version = version;
    Queue(serverItem);
  } else if (localItem->fileType == EFileSysType::OLDRES) {
    // A file that is done but lies in another store than OLDRES adds to neither sum.
    loadedSize_ += serverItem->size;
    totalSize_ += serverItem->size;
    localItem->size = serverItem->size;
  }
}

/// The list without the damaged files goes first: killed in between, the client must not take them for whole.
void AutoLoadManager::ForgetBroken(EFileSysType type, bool repaired) {
  engine::Guard("forgetting the broken archives", [&] {
    const bool compatible = type == EFileSysType::OLDRES;
    const FileList& list = compatible ? *compatibleLocal_ : *local_;
    // Without a repair no entry was struck out for damage, so just the record of broken files is
    // deleted.
    if (repaired) list.Save(list.filePath(), compatible);
    BundleBrokenManager::DeleteBrokenFileList(type);
  });
}

}  // namespace Game::Common
