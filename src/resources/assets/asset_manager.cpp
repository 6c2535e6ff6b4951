/*
 * Turns requests for assets by path into deliveries in later frames. LoadAsync gathers those who
 * want the same path in one request, and UpdateFrame passes waiting requests to the archives.
 * These come back through LoadInternal for their files, which become loaders, run in limited
 * number and are delivered by FinishLoaders. Batches are built on LoadAsync, with one slot for
 * each path. The containers hold plain pointers to pooled objects, so an object has to leave them
 * before it is released.
 */
#include "resources/assets/asset_manager.h"

#include <algorithm>

#include "assets/archive.h"
#include "common/log/game_debug_log.h"
#include "common/state/game_state_manager.h"
#include "common/state/present_map.h"
#include "common/state/quality_levels.h"
#include "common/time/game_coroutine.h"
#include "resources/assets/asset_bundle_manager.h"
#include "resources/downloads/auto_load_manager.h"
#include "script/host/call.h"

namespace Game::Common {

AssetManager::AssetManager() = default;
AssetManager::~AssetManager() = default;

void AssetManager::Init() {
  AssetBundleManager::CreateInstance();
}

bool AssetManager::SpreadsWork() {
  return QualityLevels::IsHardWareLowQuality() && GameStateManager::GetInstance().gameFlag == "Flag_Into_GuaJi";
}

engine::Object* AssetManager::Load(const std::string& assetPath) {
  return AssetBundleManager::GetInstance().Load(assetPath);
}

void AssetManager::LoadAsync(const std::string& assetPath, LoadComplete onComplete, LoadProgress onProgress,
                             EPriorityLevel priority, bool isSync) {
  if (assetPath.empty()) {
    GameDebugLog::LogError("LoadAsync assetPath is null.");
    return onComplete(assetPath, nullptr);
  }
  if (priority == EPriorityLevel::NONE) priority = EPriorityLevel::Medium;
  // This refers to the map's own slot, so assigning to it below also makes the new request the one
  // that later callers join.
  AssetRequest*& current = currentRequests_[assetPath];
  // Smaller values are more urgent, as StartRequests serves the map's first key. A more urgent
  // caller gets a new request and takes along those who already wait; an equal or less urgent one
  // joins the request that is there.
  if (!current || priority < current->priority) {
    AssetRequest* const request = ClassObjPool<AssetRequest>::Get();
    request->assetPath = assetPath;
    request->priority = priority;
    request->isSync = isSync;
    if (current) current->MoveTo(*request);  // which runs later with nobody to call
    requests_.insert(request);
    waitingRequests_[priority].push_back(request);
    current = request;
  } else {
    // A caller who joins passes no callback here: the asset reaches it through the request that is
    // already under way.
    AssetBundleManager& archives = AssetBundleManager::GetInstance();
    const std::string bundle = archives.GetBundleName(assetPath);
    // Its files may have been withdrawn meanwhile.
    if (archives.GetBundleNode(bundle)) archives.LoadBundleAsync(bundle, nullptr, nullptr, isSync);
  }
  current->onCompleteEvent.Add(std::move(onComplete));
  current->onProgressEvent.Add(std::move(onProgress));
}

void AssetManager::RemoveAssetRequestCallback(const std::string& assetPath, const LoadComplete& onComplete,
                                              const LoadProgress& onProgress) {
  // Callers move along when a request is overtaken, so the current one is the only place to look.
  // Once its delivery has begun it is no longer current, and removing a callback does not affect
  // it.
  const auto found = currentRequests_.find(assetPath);
  if (found == currentRequests_.end()) return;
  found->second->onCompleteEvent.Remove(onComplete);
  found->second->onProgressEvent.Remove(onProgress);
}

void AssetManager::Finish(AssetRequest& request) {
  const auto current = currentRequests_.find(request.assetPath);
  // An overtaken request ends here as well, while a newer one may hold its path. The comparison
  // keeps that newer entry.
  if (current != currentRequests_.end() && current->second == &request) currentRequests_.erase(current);
  requests_.erase(&request);
}

std::uint32_t AssetManager::LoadBatchAssetAsync(const std::vector<std::string>& assetNames,
                                                LoaderBatchComplete completeFun, core::Value param, bool isSync,
                                                EPriorityLevel resLevel) {
  const std::uint32_t id = ++lastBatch_;
  if (assetNames.empty()) {
    completeFun(assetNames, {}, param);
    return id;
  }
  const std::size_t count = assetNames.size();
  // The entry has to exist before the loads start, because an empty path calls back within
  // LoadAsync. A batch of one empty path is thus complete before its number is returned.
  batches_[id] = {assetNames, std::vector<engine::Ptr<engine::Object>>(count), 0, std::move(completeFun),
                  std::move(param)};
  for (std::size_t i = 0; i < count; ++i) {
    const auto take = [this, id, i](const std::string&, engine::Object* asset) { OnBatchAsset(id, i, asset); };
    LoadAsync(assetNames[i], LoadComplete::While(this, take), nullptr, resLevel, isSync);
  }
  return id;
}

void AssetManager::OnBatchAsset(std::uint32_t id, std::size_t index, engine::Object* asset) {
  const auto found = batches_.find(id);
  if (found == batches_.end()) return;
  found->second.assets[index] = asset;
  // A null asset counts like any other. With three paths, the first two answers return here and
  // the third delivers the batch.
  if (++found->second.loadedCount < found->second.paths.size()) return;
  // The batch leaves the map before the call, so its callback may start or remove batches, or
  // reset everything, without touching the lists it was given.
  const LoaderBatch batch = std::move(found->second);
  batches_.erase(found);
  engine::Guard("delivering assets", [&] { batch.complete(batch.paths, batch.assets, batch.param); });
}

void AssetManager::LoadInternal(const std::string& assetPath, LoadComplete completeFun, bool isSync) {
  const auto present = [this, assetPath, completeFun, isSync](bool success) {
    if (completeFun.gone()) return;  // everything was reset meanwhile
    success ? AddLoader(assetPath, completeFun, isSync) : completeFun(assetPath, nullptr);
  };
  auto& downloads = AutoLoadManager::GetInstance();
  const auto item = downloads.GetFileItem(assetPath);
  // Only a file that is known and done skips the download manager. A failed download answers with
  // null and never gets a loader.
  if (item && item->IsDone()) return present(true);
  downloads.LoadAsync(assetPath, BoolDelegate::While(this, present), 0, false);
}

void AssetManager::AddLoader(const std::string& assetPath, LoadComplete completeFun, bool isSync) {
  // Each archive file has one loader. Whoever asks for it again only adds a callback, and the
  // first caller's isSync stays in force.
  Loader*& loader = loaders_[assetPath];
  if (!loader) {
    loader = ClassObjPool<Loader>::Get();
    loader->Init(loaderType, assetPath, isSync);
    waitingLoaders_.push_back(loader);
  }
  loader->Add(std::move(completeFun));
}

bool AssetManager::IsLoading(const std::string& path) const {
  const auto found = loaders_.find(path);
  return found != loaders_.end() && found->second->status() == LoaderStatus::Loading;
}

void AssetManager::UpdateFrame(float) {
  // Requests go first, so that a loader they add at once can still start in this frame.
  StartRequests();
  // A finished loader keeps its place until it is delivered. If 60 are started and 4 of them are
  // delivered below, the next frame has room for 4 more.
  while (startedLoaders_.size() < LOADER_COROUTINE_COUNT && !waitingLoaders_.empty()) {
    Loader* const loader = waitingLoaders_.front();
    waitingLoaders_.pop_front();
    startedLoaders_.push_back(loader);
    loader->LoadAsync();
  }
  FinishLoaders();
  SweepNowAndThen();
}

void AssetManager::StartRequests() {
  for (int i = 0; i < MAX_ASSET_REQUET_PER_FRAME && !waitingRequests_.empty(); ++i) {
    const auto first = waitingRequests_.begin();
    AssetRequest* const request = first->second.back();
    first->second.pop_back();
    // An emptied list must leave the map, since the next turn takes the last element of the first
    // list without a check. The queue is settled before the request runs, as that may add
    // requests.
    if (first->second.empty()) waitingRequests_.erase(first);
    engine::Guard("asking for an asset", [&] { request->Request(); });
  }
}

/// The latest first. Those who are called may ask for more, and reset everything.
void AssetManager::FinishLoaders() {
  int spread = 0;
  for (std::size_t i = startedLoaders_.size(); i-- > 0;) {
    // A callback may have reset everything, which leaves fewer loaders than before; the index then
    // counts down until it fits again.
    if (i >= startedLoaders_.size()) continue;
    Loader* const loader = startedLoaders_[i];
    if (!loader->isDone()) continue;
    // The count is compared before it grows: with a limit of 5, the values 0 to 5 pass, so six
    // such loaders are delivered and the seventh ends the pass. Those that started earlier then
    // wait for the next frame, even synchronous ones, which are not counted themselves.
    if (!loader->isSync() && SpreadsWork() && spread++ > maxProcessAsynCount_) return;
    startedLoaders_.erase(startedLoaders_.begin() + static_cast<std::ptrdiff_t>(i));
    // It leaves both containers before delivery. A callback that asks for the same file then gets
    // a new loader, and a reset from within a callback does not release this one a second time.
    loaders_.erase(loader->assetPath());
    loader->Deliver();
    loader->Release();
  }
}

void AssetManager::SweepNowAndThen() {
  if (engine::Clock::realTime() <= lastClearTime_ + CLEAR_INTERNAL) return;
  const ESceneType type = presentMap.type;
  // In other scenes the time stays as it was, so an overdue sweep happens in the first frame of
  // one of these two.
  if (type != ESceneType::SCENE_TYPE_LOGIN && type != ESceneType::SCENE_TYPE_HANGUP) return;
  UnloadUnusedAssets(false);
  lastClearTime_ = engine::Clock::realTime();
}

engine::Shader* AssetManager::LoadShader(const std::string& path) {
  return AssetBundleManager::GetInstance().LoadShader(path);
}

void AssetManager::UnloadBundle(const std::string& assetPath, bool unloadAllLoadedObjects) {
  AssetBundleManager::GetInstance().UnloadBundle(assetPath, unloadAllLoadedObjects);
}

void AssetManager::UnloadBundle() {
  Reset();
  AssetBundleManager::GetInstance().ResetBundles();
  lastClearTime_ = engine::Clock::realTime();
}

void AssetManager::UnloadUnusedAssets(bool gc) {
  // Only the flag is captured, because this manager may be gone by the next frame. The script
  // state and the archives' manager are looked up when the step runs.
  GameCoroutine::WaitNextFrame(
      [gc] {
        if (gc && script::RunningState()) script::RunningState()->FullGc();
        assets::Archive::ReleaseUnused();
        if (auto* const bundles = AssetBundleManager::Find()) bundles->UnloadUnusedAssets();
      },
      1);
}

void AssetManager::Dispose() {
  Reset();
  AssetBundleManager::DestroyInstance();
}

void AssetManager::Reset() {
  waitingLoaders_.clear();
  startedLoaders_.clear();
  // Waiting and started loaders are in this map, too, so releasing from it alone releases each
  // loader once. The member is emptied first, so nothing that runs meanwhile finds a released
  // loader.
  for (const auto& [path, loader] : std::exchange(loaders_, {})) loader->Release();
  waitingRequests_.clear();
  currentRequests_.clear();
  // This set also holds overtaken requests, which the map by path no longer knows.
  for (AssetRequest* const request : std::exchange(requests_, {})) request->Release();
  batches_.clear();
}

}  // namespace Game::Common
