/*
 * Moves downloads on frame by frame. Requests, preloads and the comparison of lists fill three
 * queues; UpdateFrame takes one item from them, loader_ fetches it, fileWriter_ stores the bytes,
 * TakeResults enters the file in lists_ and Announce tells those who wait. writing_ mirrors what
 * was handed to the writer, and results are matched to it by position, so both must be filled in
 * the same order. The lists are saved now and then and not after each file, which is why
 * SettleWritten runs before a new server list is taken.
 */
#include "resources/downloads/auto_load_manager.h"

#include <algorithm>
#include <utility>

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "core/utf8.h"
#include "engine/device/network.h"
#include "engine/files/file.h"
#include "resources/downloads/download_dialogs.h"
#include "resources/file_system_path.h"
#include "resources/updates/version_manager.h"

namespace Game::Common {
namespace {

// Spreads the work of the callbacks: twelve written files are announced over three frames, as 5, 5
// and 2.
constexpr int kAnnouncedAFrame = 5;
constexpr int kFlushCount = 20;      // files after which the lists are saved
constexpr float kFlushSeconds = 10;  // the same for a slow line

}  // namespace

/// What is here is known before any server answers.
void AutoLoadManager::Init() {
  lists_.Read();
  if (VersionManager::GetInstance().isCompatible()) lists_.ReadCompatible();
}

// --- Lists --------------------------------------------------------------------------------------------------------

AutoLoadManager::Item AutoLoadManager::GetFileItem(const std::string& name) const {
  // The local entry wins when both sides name the file.
  const Item local = lists_.FindLocal(name);
  return local ? local : lists_.FindOnServer(name);
}

AutoLoadManager::Item AutoLoadManager::GetCompatibleScriptFileItem(const std::string& name) const {
  return lists_.compatibleScripts->GetFileItem(core::LowerCase(name));
}

void AutoLoadManager::RequestFileList(VoidDelegate callback) {
  listRequest_.Begin([this](std::string_view text) { TakeList(text); }, std::move(callback));
}
void AutoLoadManager::RequestCompatibleFileList(VoidDelegate callback) {
  const auto take = [this](std::string_view text) {
    SettleWritten();
    lists_.TakeCompatible(text, others_.items());
  };
  compatibleListRequest_.Begin(take, std::move(callback));
}

void AutoLoadManager::TakeList(std::string_view text) {
  SettleWritten();
  std::vector<Item> missing = lists_.Take(text, others_.items());
  for (const auto& [item, crc, store] : writing_) {  // what is being written has come, and counts
    // If the new list wants another checksum or store than the one being written, the file does
    // not count as loaded: TakeResults will request it again.
    if (item->crc != crc || item->fileType != store || std::ranges::find(missing, item) == missing.end()) continue;
    ++lists_.progress.loadedCount;
    lists_.progress.loadedSize += item->size;
  }
  // These are on their way already; queued again, they would be fetched twice and lose their
  // status.
  std::erase_if(missing, [this](const Item& item) { return IsUnderWay(item); });
  for (const Item& item : missing) item->status = LoaderStatus::Waiting;
  others_.Merge(missing);
  if (GameDebugLog::IsOn(LogTypeFlag::Log)) {
    std::string queue = "Print mWaitingLoadQueue";
    for (const Item& item : others_.items()) queue += "\n" + item->ToString();
    GameDebugLog::Log(queue);
  }
  GameDebugLog::Log("filelist version:" + lists_.local->version().ToString() +
                    " server version:" + lists_.server->version().ToString() +
                    " count:" + std::to_string(GetNeedLoadCount()) + " totalCount:" + std::to_string(totalCount()));
  GameDebugLog::Log("loadedSize:" + std::to_string(loadedSize()) + ", totalSize:" + std::to_string(totalSize()));
}

// --- Requests -----------------------------------------------------------------------------------------------------

bool AutoLoadManager::IsPreLoad(const std::string& bundleName) const {
  const Item local = lists_.FindLocal(bundleName);
  // A local entry that is not done passes as well, unless IsCompatible holds for the name.
  if (local && (local->IsDone() || !lists_.IsCompatible(bundleName))) return true;
  const Item server = lists_.FindOnServer(bundleName);
  return server && (preloads_.Contains(server) || requests_.Contains(server));
}

void AutoLoadManager::LoadAsync(const std::string& name, BoolDelegate callback, int, bool alwaysTry) {
  GameDebugLog::Log("AutoLoadManager:LoadAsync..name    :  " + name);
  const Item item = lists_.FindMissing(name);
  // The callback runs inside this call, so the caller must be ready for it before LoadAsync
  // returns.
  if (!item) return callback(true);
  // Added even when the item is under way: Request then does nothing, and the callback is told
  // together with the earlier ones.
  item->AddCallback(std::move(callback));
  item->alwaysTryLoad |= alwaysTry;  // others may insist on it
  Request(item);
}
void AutoLoadManager::Load(const std::string& name) {
  if (const Item item = lists_.FindMissing(name)) Request(item);
  if (!lists_.IsCompatible(name)) GameDebugLog::Log("[AutoLoad->Load] " + name + " not exist");
}
void AutoLoadManager::Request(const Item& item) {
  if (IsUnderWay(item)) return;
  item->status = LoaderStatus::Waiting;
  requests_.Add(item);
}
void AutoLoadManager::RemoveAsync(const std::string& bundleName) {
  const Item item = lists_.FindMissing(bundleName);
  if (!item) return;
  // The callback is not taken back here. The item can still come through another queue and call it
  // then.
  item->alwaysTryLoad = false;
  requests_.Remove(item);
}

void AutoLoadManager::AddPreloadAsset(const std::string& bundleName, bool alwaysTry) {
  const Item item = lists_.FindMissing(bundleName);
  // An item in another status than Waiting is passed over without notice.
  if (!item || item->status != LoaderStatus::Waiting) return;
  if (!preloads_.Contains(item)) preloads_.Add(item);
  // Replaces the flag, while LoadAsync can just turn it on.
  item->alwaysTryLoad = alwaysTry;
}
void AutoLoadManager::AddPreloadAssets(const std::vector<std::string>& bundleNames) {
  for (const std::string& name : bundleNames) AddPreloadAsset(name, false);
}
void AutoLoadManager::RemovePreloadAsset(const std::string& bundleName) {
  const Item item = lists_.FindMissing(bundleName);
  if (!item) return;
  preloads_.Remove(item);
  item->alwaysTryLoad = false;
}
void AutoLoadManager::RemovePreloadAssets(const std::vector<std::string>& bundleNames) {
  for (const std::string& name : bundleNames) RemovePreloadAsset(name);
}

void AutoLoadManager::StartLoading() {
  isLoading_ = true;
  if (engine::Network::reachability == engine::Network::Reachability::MobileData) s_IsAgreeLoad = true;
}

// --- Downloads ----------------------------------------------------------------------------------------------------

void AutoLoadManager::UpdateFrame(float) {
  // Results come first, so that a file written since the last frame can be announced in this one.
  // The loader is updated before the next item is chosen, so a finished download makes room at
  // once.
  TakeResults();
  Announce();
  UpdateLoader();
  // Without a network no item leaves its queue; a download that has begun is still updated above.
  if (!loader_ && engine::Network::reachability != engine::Network::Reachability::None) {
    if (const Item next = TakeNext()) StartLoadItem(next);
  }
  // The list's version is taken over once the background queue, the loader and the writer have
  // nothing left. An update that is broken off does not get this far.
  if (writesToFinish_ && writing_.empty() && IsFinish()) {
    OnFileWriteFinish();
    SaveLists();  // with their version
  }
  if (fileWriter_.isError()) {
    DownloadDialogs::TellWriteFailure();
    GameDebugLog::LogError("FileSys put data failed.");
  }
}

AutoLoadManager::Item AutoLoadManager::TakeNext() {
  if (const Item item = requests_.Pop()) return item;
  if (const Item item = preloads_.Pop()) return item;
  // Holds back the background files and nothing else: with three files waiting to be written, a
  // request or a preload still starts.
  if (!isLoading_ || fileWriter_.isError() || fileWriter_.count() >= WAIT_WRITE_LIMIT) return nullptr;
  const Item item = others_.Pop();
  if (!item || engine::HasRoom(FileSystemPath::downloadPath, item->size)) return item;
  GameDebugLog::LogError("the disk is nearly full: nothing more comes in the background");
  // Goes back to the front, so that it is not lost and is next when StartLoading is called again.
  others_.PutFirst(item);
  StopLoading();
  return nullptr;
}

void AutoLoadManager::StartLoadItem(const Item& item) {
  DownloadStarted.PushLater(0, item->name, item->size);
  if (const std::string other = lists_.Namesake(*item); !other.empty()) {
    GameDebugLog::LogError(item->name + " cannot be stored next to " + other);
    // A clash of names does not pass with another try, so retrying is turned off and OnLoadError
    // reports the end that matches the start above.
    item->alwaysTryLoad = false;
    return OnLoadError(item);
  }
  loader_.emplace(item);
  UpdateLoader();  // asks for it in this frame
}

void AutoLoadManager::UpdateLoader() {
  if (!loader_) return;
  const Item item = loader_->item();
  const AutoLoader::State state = loader_->Update(item->fileType == EFileSysType::OLDRES ? olderFiles : files);
  if (state == AutoLoader::State::Loading) return;
  std::string bytes = state == AutoLoader::State::Loaded ? loader_->TakeBytes() : "";
  // Emptied before the handlers run: a callback may ask for the same file again, and Request would
  // ignore it while loader_ holds the item.
  loader_.reset();
  state == AutoLoader::State::Loaded ? OnLoadCompleted(item, std::move(bytes)) : OnLoadError(item);
}

void AutoLoadManager::OnLoadCompleted(const Item& item, std::string bytes) {
  // Counted when the bytes have arrived, so progress runs ahead of what is on the disk.
  ++lists_.progress.loadedCount;
  lists_.progress.loadedSize += item->size;
  writesToFinish_ = true;
  // Checksum and store are copied because a new server list may change the item while its bytes
  // wait to be written.
  writing_.push_back({item, item->crc, item->fileType});
  fileWriter_.Add(item->name, std::move(bytes), item->fileType);
  DownloadFinished.PushLater(0, item->name, item->size);
}

void AutoLoadManager::OnLoadError(const Item& item) {
  item->OnError();
  // The retry waits in the background queue, so it needs isLoading_ unless somebody requests the
  // file. No finish is reported for it. At a tryCount of 50 the file is given up.
  if (item->alwaysTryLoad && item->tryCount < AllwaysTryMaxCount) return others_.PutFirst(item);
  DownloadFinished.PushLater(0, item->name, item->size);
  GameDebugLog::LogError("Load failed." + item->name);
}

void AutoLoadManager::TakeResults() {
  while (const std::optional<bool> stored = fileWriter_.PopResult()) {
    const auto [item, crc, store] = std::move(writing_.front());
    // Removed before the result is handled, or IsUnderWay would still find the item and Request
    // would refuse it.
    writing_.pop_front();
    if (!*stored) {
      item->OnError();
    } else if (item->crc != crc || item->fileType != store) {
      Request(item);  // a new list wants other content meanwhile, or has it in the other store
    } else {
      AddLoadedFileItem(item);
      ++unsavedCount_;
    }
  }
  // Twenty files are saved at once; three files wait until more than ten seconds have passed since
  // the last save.
  const bool late = engine::Clock::realTime() > savedTime_ + kFlushSeconds;
  if (unsavedCount_ >= kFlushCount || (unsavedCount_ > 0 && late)) SaveLists();
}

void AutoLoadManager::AddLoadedFileItem(const Item& item) {
  if (!item) return;
  lists_.Enter(item);
  loaded_.push_back(item);
}

void AutoLoadManager::Announce() {
  for (int i = 0; i < kAnnouncedAFrame && !loaded_.empty(); ++i) {
    const Item item = std::move(loaded_.front());
    // Off the queue before anybody is told, as the handlers may call back into this class.
    loaded_.pop_front();
    fileWritten(item->name);
    item->OnLoad();
  }
}

void AutoLoadManager::OnFileWriteFinish() {
  writesToFinish_ = false;
  isLoading_ = false;
  lists_.TakeVersion();
}

void AutoLoadManager::SaveLists() {
  savedCount_ += std::exchange(unsavedCount_, 0);
  savedTime_ = engine::Clock::realTime();
  fileWriter_.Save(lists_.ToSave());
}

void AutoLoadManager::SettleWritten() {
  // Takes the results that are there. The loop then announces them without the limit for a frame,
  // the lists are saved, and the last call finishes the saving.
  TakeResults();
  while (!loaded_.empty()) Announce();
  if (unsavedCount_ > 0) SaveLists();
  fileWriter_.FinishSaving();
}

bool AutoLoadManager::IsUnderWay(const Item& item) const {
  return (loader_ && loader_->item() == item) || std::ranges::find(loaded_, item) != loaded_.end() ||
         std::ranges::find(writing_, item, &Written::item) != writing_.end();
}

void AutoLoadManager::Close() {
  listRequest_.Stop();
  compatibleListRequest_.Stop();
  isLoading_ = false;
  // What does not come any more waits for somebody to ask again.
  if (loader_) loader_->item()->status = LoaderStatus::Waiting;
  loader_.reset();
  others_.Clear();
  fileWriter_.Close();
  // Collects what the writer still finished when it was closed. Entries left in writing_ after
  // this have no result and go back to Waiting.
  TakeResults();
  for (const Written& dropped : writing_) dropped.item->status = LoaderStatus::Waiting;
  writing_.clear();
  GameDebugLog::Log("close totalCount:" + std::to_string(savedCount_) + " count:" + std::to_string(unsavedCount_));
  if (unsavedCount_ > 0) SaveLists();
  // Closed again because SaveLists may have handed the writer new work.
  fileWriter_.Close();
}

}  // namespace Game::Common
