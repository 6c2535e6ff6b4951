#include "resources/downloads/auto_load_manager.h"

#include <algorithm>

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/utils.h"
#include "engine/device/application.h"
#include "engine/device/network.h"
#include "engine/files/file.h"
#include "resources/file_system_path.h"
#include "resources/updates/version_manager.h"

namespace Game::Common {
namespace {

constexpr int kAnnouncedAFrame = 5;
constexpr int kFlushCount = 20;      // files after which the lists are saved
constexpr float kFlushSeconds = 10;  // the same for a slow line

void PushDownloadEvent(GameEventID event, const FileItem& item) {
  ClientEventManager::GetInstance().PushEvent(event, false, 0, {item.name, item.size});
}

bool Contains(const std::deque<FileList::Item>& queue, const FileList::Item& item) {
  return std::ranges::find(queue, item) != queue.end();
}
/// Removes the first such entry.
void Erase(std::deque<FileList::Item>& queue, const FileList::Item& item) {
  if (const auto found = std::ranges::find(queue, item); found != queue.end()) queue.erase(found);
}

bool IsDone(const FileList::Item& item) {
  return item && item->IsDone();
}

}  // namespace

AutoLoadManager::AutoLoadManager() = default;
AutoLoadManager::~AutoLoadManager() = default;

bool AutoLoadManager::IsCompatible(const std::string& name) const {
  return compatibleServer_->Exist(name) && VersionManager::GetInstance().isCompatible();
}

AutoLoadManager::Item AutoLoadManager::GetFileItem(const std::string& name) const {
  const Item local = LocalList(name).GetFileItem(name);
  return local ? local : ServerList(name).GetFileItem(name);
}

AutoLoadManager::Item AutoLoadManager::GetCompatibleScriptFileItem(const std::string& name) const {
  std::string lower = name;
  for (char& c : lower) c = static_cast<char>(c >= 'A' && c <= 'Z' ? c + 32 : c);
  return compatibleScripts_->GetFileItem(lower);
}

bool AutoLoadManager::IsPreLoad(const std::string& bundleName) const {
  const Item local = LocalList(bundleName).GetFileItem(bundleName);
  if (local && (local->IsDone() || !IsCompatible(bundleName))) return true;
  const Item server = ServerList(bundleName).GetFileItem(bundleName);
  return server && (Contains(preloadAssets_, server) || Contains(requestLoadQueue_, server));
}

std::int64_t AutoLoadManager::GetNeedLoadSize() const {
  std::int64_t size = 0;
  for (const auto& [name, item] : waitingLoadDict_) size += item->size;
  return size;
}

void AutoLoadManager::LoadAsync(const std::string& name, BoolDelegate callback, int, bool alwaysTry) {
  GameDebugLog::Log("AutoLoadManager:LoadAsync..name    :  " + name);
  const Item item = IsDone(LocalList(name).GetFileItem(name)) ? nullptr : ServerList(name).GetFileItem(name);
  if (!item || item->IsDone()) return callback(true);
  item->AddCallback(std::move(callback));
  item->alwaysTryLoad |= alwaysTry;  // others may insist on it
  Request(item);
}

void AutoLoadManager::Request(const Item& item) {
  if (IsUnderWay(item)) return;
  item->status = LoaderStatus::Waiting;
  requestLoadQueue_.push_back(item);
}

void AutoLoadManager::Load(const std::string& name) {
  const bool compatible = IsCompatible(name);
  if (compatible && IsDone(compatibleLocal_->GetFileItem(name))) return;
  const Item item = ServerList(name).GetFileItem(name);
  if (item && !item->IsDone()) Request(item);
  if (!compatible) GameDebugLog::Log("[AutoLoad->Load] " + name + " not exist");
}

void AutoLoadManager::RemoveAsync(const std::string& bundleName) {
  if (IsDone(LocalList(bundleName).GetFileItem(bundleName))) return;
  const Item item = ServerList(bundleName).GetFileItem(bundleName);
  if (!item || item->IsDone()) return;
  item->alwaysTryLoad = false;
  Erase(requestLoadQueue_, item);
}

void AutoLoadManager::AddPreloadAsset(const std::string& bundleName, bool alwaysTry) {
  if (LocalList(bundleName).Exist(bundleName)) return;
  const Item item = ServerList(bundleName).GetFileItem(bundleName);
  if (!item || item->status != LoaderStatus::Waiting) return;
  if (!Contains(preloadAssets_, item)) preloadAssets_.push_back(item);
  item->alwaysTryLoad = alwaysTry;
}
void AutoLoadManager::AddPreloadAssets(const std::vector<std::string>& bundleNames) {
  for (const std::string& name : bundleNames) AddPreloadAsset(name, false);
}
void AutoLoadManager::RemovePreloadAsset(const std::string& bundleName) {
  const Item item = ServerList(bundleName).GetFileItem(bundleName);
  if (!item) return;
  if (item->status == LoaderStatus::Waiting) Erase(preloadAssets_, item);
  item->alwaysTryLoad = false;
}
void AutoLoadManager::RemovePreloadAssets(const std::vector<std::string>& bundleNames) {
  for (const std::string& name : bundleNames) RemovePreloadAsset(name);
}

void AutoLoadManager::StartLoading() {
  isLoading_ = true;
  if (engine::Network::reachability == engine::Network::Reachability::MobileData) s_IsAgreeLoad = true;
}

void AutoLoadManager::UpdateFrame(float) {
  TakeResults();
  Announce();
  UpdateLoader();
  if (!loader_ && engine::Network::reachability != engine::Network::Reachability::None) ServeQueues();
  if (writesToFinish_ && writing_.empty() && IsFinish()) {
    OnFileWriteFinish();
    if (unsavedCount_ > 0) SaveLists();
  }
  if (fileWriter_.isError()) {
    const bool told = std::exchange(writeFailureTold_, true);
    if (isPanelVisible ? !isPanelVisible("tip_prompt_panel") : !told) OnDownloadWriteFailed();
    GameDebugLog::LogError("FileSys put data failed.");
  }
}

void AutoLoadManager::ServeQueues() {
  if (StartFirst(requestLoadQueue_) || StartFirst(preloadAssets_)) return;
  if (!isLoading_ || fileWriter_.isError() || fileWriter_.count() >= WAIT_WRITE_LIMIT) return;
  if (!waitingLoadQueue_.empty() && !engine::HasRoom(FileSystemPath::downloadPath, waitingLoadQueue_.back()->size)) {
    GameDebugLog::LogError("the disk is nearly full: nothing more comes in the background");
    return StopLoading();
  }
  while (!loader_ && !waitingLoadQueue_.empty()) {
    const Item item = std::move(waitingLoadQueue_.back());
    waitingLoadQueue_.pop_back();
    if (item->status == LoaderStatus::Waiting) StartLoadItem(item);
  }
}

/// Drops what is on the way or present already.
bool AutoLoadManager::StartFirst(std::deque<Item>& queue) {
  while (!loader_ && !queue.empty()) {
    const Item item = std::move(queue.front());
    queue.pop_front();
    if (item->status == LoaderStatus::Waiting) StartLoadItem(item);
  }
  return loader_.has_value();
}

void AutoLoadManager::StartLoadItem(const Item& item) {
  waitingLoadDict_.erase(item->name);
  PushDownloadEvent(GEDownloadStartItem, *item);
  if (const std::string other = Namesake(*item); !other.empty()) {
    GameDebugLog::LogError(item->name + " cannot be stored next to " + other);
    item->alwaysTryLoad = false;
    return OnLoadError(item);
  }
  loader_.emplace(item);
}

std::string AutoLoadManager::Namesake(const FileItem& item) {
  const auto key = [](EFileSysType store, std::string_view name) {
    return std::int64_t{static_cast<int>(store)} << 32 |
           static_cast<std::uint32_t>(FileSystem::GetHashCode(std::string(name)));
  };
  if (storedNames_.empty()) {
    for (const auto& list : {local_, compatibleLocal_}) {
      for (const auto& [name, file] : list->files()) {
        if (file.fileType() != EFileSysType::ASSETBUNDLE) storedNames_.emplace(key(file.fileType(), name), name);
      }
    }
  }
  const std::string& name = storedNames_.emplace(key(item.fileType, item.name), item.name).first->second;
  return name == item.name ? "" : name;
}

void AutoLoadManager::UpdateLoader() {
  if (!loader_) return;
  const AutoLoader::State state = loader_->Update();
  if (state == AutoLoader::State::Loading) return;
  const Item item = loader_->item();
  std::string bytes = state == AutoLoader::State::Loaded ? loader_->TakeBytes() : "";
  loader_.reset();
  state == AutoLoader::State::Loaded ? OnLoadCompleted(item, std::move(bytes)) : OnLoadError(item);
}

void AutoLoadManager::OnLoadCompleted(const Item& item, std::string bytes) {
  ++loadedCount_;
  loadedSize_ += item->size;
  writesToFinish_ = true;
  writing_.push_back({item, item->crc});
  fileWriter_.Add(item->name, std::move(bytes), item->fileType);
  PushDownloadEvent(GEDownloadFinishItem, *item);
}

void AutoLoadManager::OnLoadError(const Item& item) {
  item->OnError();
  if (item->alwaysTryLoad && item->tryCount < AllwaysTryMaxCount) return waitingLoadQueue_.push_back(item);
  PushDownloadEvent(GEDownloadFinishItem, *item);
  GameDebugLog::LogError("Load failed." + item->name);
}

void AutoLoadManager::TakeResults() {
  while (const std::optional<bool> stored = fileWriter_.PopResult()) {
    const auto [item, crc] = std::move(writing_.front());
    writing_.pop_front();
    if (!*stored) {
      item->OnError();
    } else if (item->crc != crc) {
      Request(item);  // a new list wants other content meanwhile
    } else {
      AddLoadedFileItem(item);
      ++unsavedCount_;
    }
  }
  const bool late = engine::Clock::realTime() > savedTime_ + kFlushSeconds;
  if (unsavedCount_ >= kFlushCount || (unsavedCount_ > 0 && late)) SaveLists();
}

void AutoLoadManager::AddLoadedFileItem(const Item& item) {
  if (!item) return;
  FileList& list = item->fileType == EFileSysType::OLDRES ? *compatibleLocal_ : *local_;
  list.RemoveFileItem(item->name);
  list.AddFileItem(item);
  loaded_.push_back(item);
}

void AutoLoadManager::Announce() {
  for (int i = 0; i < kAnnouncedAFrame && !loaded_.empty(); ++i) {
    const Item item = std::move(loaded_.front());
    loaded_.pop_front();
    fileWritten(item->name);
    item->OnLoad();
  }
}

void AutoLoadManager::OnFileWriteFinish() {
  writesToFinish_ = false;
  isLoading_ = false;
  if (server_->version() >= local_->version()) local_->SetVersion(server_->version());
}

void AutoLoadManager::SaveLists() {
  std::vector<FileWriter::SavedList> lists;
  if (!local_->filePath().empty()) lists.push_back({local_->filePath(), local_->ToText(false), EFileSysType::DOWNLOAD});
  if (!compatibleLocal_->filePath().empty()) {
    lists.push_back({compatibleLocal_->filePath(), compatibleLocal_->ToText(true), EFileSysType::OLDRES});
  }
  savedCount_ += std::exchange(unsavedCount_, 0);
  savedTime_ = engine::Clock::realTime();
  fileWriter_.Save(std::move(lists));
}

void AutoLoadManager::SettleWritten() {
  TakeResults();
  while (!loaded_.empty()) Announce();
  if (unsavedCount_ > 0) SaveLists();
  fileWriter_.FinishSaving();
}

bool AutoLoadManager::IsUnderWay(const Item& item) const {
  return (loader_ && loader_->item() == item) || Contains(loaded_, item) ||
         std::ranges::find(writing_, item, &Written::item) != writing_.end();
}

void AutoLoadManager::OnDownloadWriteFailed() {
  GameDebugLog::LogError("OnDownloadWriteFailed");
  if (hidePanel) hidePanel("guide_panel");
  Utils::Utils::ShowConfirmMessage(
      58, [] { GetInstance().OnDownloadErrorSureCallback(); }, [] { GetInstance().OnDownloadErrorCancelCallback(); });
}
void AutoLoadManager::OnDownloadErrorSureCallback() {
  engine::Application::RequestQuit();
}
void AutoLoadManager::OnDownloadErrorCancelCallback() {
  engine::Application::RequestQuit();
}

void AutoLoadManager::Close() {
  for (engine::RoutineHandle& routine : listRoutines_) engine::Routines::Stop(std::exchange(routine, 0));
  isLoading_ = false;
  loader_.reset();
  waitingLoadQueue_.clear();
  waitingLoadDict_.clear();
  fileWriter_.Close();
  TakeResults();
  writing_.clear();
  GameDebugLog::Log("close totalCount:" + std::to_string(savedCount_) + " count:" + std::to_string(unsavedCount_));
  if (unsavedCount_ > 0) SaveLists();
  fileWriter_.Close();
}

}  // namespace Game::Common
