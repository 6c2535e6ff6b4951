#pragma once

#include <deque>
#include <vector>

#include "resources/web/g_base_loader.h"

namespace Game::Common {

/// Runs loaders a few at a time: the next ones begin when all of these have ended. Its owner may destroy it in any of
/// the callbacks. Main thread only.
class GLoaderQueue : public engine::Object {
 public:
  using Event = engine::Event<GLoaderQueue&>;

  Event OnLoadComplete;  // once all have ended
  Event OnLoadProgress;
  Event OnLoadError;  // for each loader that fails
  int maxConnection = 3;

  void AddLoader(GBaseLoader& loader);
  void AddLoaderAndLoad(GBaseLoader& loader) {
    AddLoader(loader);
    Load();
  }
  /// Starts to load; nothing happens while some are under way.
  void Load();

  int CurrentLoadedCount() const { return currentLoadedCount_; }  // without those that failed
  int TotalLoadCount() const { return totalLoadCount_; }          // that waited when the last one was added
  float LoadRate() const { return loadRate_; }                    // bytes a second, the mean of those under way
  float Progress() const { return progress_; }                    // 0 to 1
  float ProgressByteSize() const { return progressByteSize_; }    // bytes of those that have ended

 private:
  void LoadItem(GBaseLoader& loader);
  void OnLoadItemComplete(GBaseLoader& loader);
  void OnLoadItemError(GBaseLoader& loader);
  void OnLoadItemProgress(GBaseLoader& loader);
  void CheckCurrentBatchStatus();

  std::deque<engine::Ptr<GBaseLoader>> queue_;
  std::vector<engine::Ptr<GBaseLoader>> loadingList_;
  bool isStarting_ = false;
  int currentLoadedCount_ = 0, totalLoadCount_ = 0;
  float loadRate_ = 0, progress_ = 0, progressByteSize_ = 0;
};

}  // namespace Game::Common
