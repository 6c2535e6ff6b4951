#include "resources/web/g_loader_queue.h"

#include <algorithm>

namespace Game::Common {

void GLoaderQueue::AddLoader(GBaseLoader& loader) {
  queue_.emplace_back(&loader);
  totalLoadCount_ = static_cast<int>(queue_.size());
}

void GLoaderQueue::Load() {
  if (isStarting_ || !loadingList_.empty() || queue_.empty()) return;
  const engine::Ptr self(this);  // whoever hears of a loader may destroy the queue
  isStarting_ = true;
  while (loadingList_.empty() && !queue_.empty()) {  // again when all of them have ended at once
    const auto end = queue_.begin() + std::min<std::ptrdiff_t>(std::ssize(queue_), std::max(maxConnection, 1));
    const std::vector<engine::Ptr<GBaseLoader>> batch(queue_.begin(), end);
    queue_.erase(queue_.begin(), end);
    loadingList_ = batch;
    for (const auto& loader : batch) {
      loader ? LoadItem(*loader) : void(std::erase(loadingList_, loader));
      if (!self) return;
    }
  }
  isStarting_ = false;
  CheckCurrentBatchStatus();
}

void GLoaderQueue::LoadItem(GBaseLoader& loader) {
  loader.OnLoadComplete.Add(engine::Bind<&GLoaderQueue::OnLoadItemComplete>(this));
  loader.OnLoadError.Add(engine::Bind<&GLoaderQueue::OnLoadItemError>(this));
  loader.OnLoadProgress.Add(engine::Bind<&GLoaderQueue::OnLoadItemProgress>(this));
  const engine::Ptr self(this);
  const engine::Ptr started(&loader);
  loader.Load();  // which may end at once: then whoever hears of it may destroy the queue, or the loader
  const bool waits = self && started && std::ranges::find(loadingList_, started) != loadingList_.end();
  if (waits && !loader.IsLoading()) OnLoadItemError(loader);  // it had nothing to load
}

void GLoaderQueue::OnLoadItemComplete(GBaseLoader& loader) {
  ++currentLoadedCount_;
  progressByteSize_ += static_cast<float>(loader.LoadedBytes());
  std::erase(loadingList_, engine::Ptr(&loader));
  CheckCurrentBatchStatus();
}

void GLoaderQueue::OnLoadItemError(GBaseLoader& loader) {
  std::erase(loadingList_, engine::Ptr(&loader));
  const engine::Ptr self(this);
  OnLoadError(*this);
  if (self) CheckCurrentBatchStatus();  // its owner may have given it up
}

void GLoaderQueue::OnLoadItemProgress(GBaseLoader&) {
  float progress = static_cast<float>(currentLoadedCount_), rate = 0;
  int rated = 0;
  for (const auto& loader : loadingList_) {
    if (!loader) continue;
    progress += loader->Progress();
    rate += loader->LoadRate();
    rated += loader->LoadRate() > 0;
  }
  progress_ = totalLoadCount_ > 0 ? progress / static_cast<float>(totalLoadCount_) : 0;
  loadRate_ = rated > 0 ? rate / static_cast<float>(rated) : 0;
  OnLoadProgress(*this);
}

void GLoaderQueue::CheckCurrentBatchStatus() {
  if (isStarting_ || !loadingList_.empty()) return;
  if (!queue_.empty()) return Load();
  OnLoadComplete(*this);
}

}  // namespace Game::Common
