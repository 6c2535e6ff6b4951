#pragma once

#include <deque>
#include <map>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "common/log/singleton.h"
#include "core/value.h"
#include "engine/clock.h"
#include "resources/assets/asset_request.h"
#include "resources/assets/loader.h"

namespace engine {
class Shader;
}

namespace Game::Common {

/// Loads assets by their paths, such as "UI/Panel/login_panel", wherever their archives are:
///
///   AssetManager::GetInstance().LoadAsync(path, LoadComplete::While(this, [this](const std::string&, engine::Object*
///   asset) { ... }));
///
/// Urgent requests overtake others, those for the same asset share the work, and a frame starts only some of them. What
/// is not on the device is downloaded first. An asset lives while somebody holds it or something of it. Main thread
/// only.
class AssetManager : public Singleton<AssetManager>, public ITickFrame {
 public:
  AssetManager();
  ~AssetManager() override;

  /// The assets are in the order of the paths; one that could not be had is missing.
  using LoaderBatchComplete = engine::Delegate<const std::vector<std::string>&,
                                               const std::vector<engine::Ptr<engine::Object>>&, const core::Value&>;

  static constexpr int LOADER_COROUTINE_COUNT = 60;  // files that are loaded at once
  static constexpr float CLEAR_INTERNAL = 60;        // seconds between two sweeps of unused assets
  static inline int MAX_ASSET_REQUET_PER_FRAME = 1;  // requests that a frame starts
  static inline ELoaderType loaderType = ELoaderType::AB;

  void UpdateFrame(float deltaTime) override;

  /// Loads at once; null when the asset or its archive is not on the device yet.
  engine::Object* Load(const std::string& assetPath);
  /// Null also when it is of another kind.
  template <class T>
  T* Load(const std::string& assetPath) {
    return dynamic_cast<T*>(Load(assetPath));
  }
  /// Calls back once in a later frame, with null when the asset could not be had; at once for an empty path. Among
  /// equal priorities the latest request comes first. A reset of everything calls nobody.
  void LoadAsync(const std::string& assetPath, LoadComplete onComplete, LoadProgress onProgress = nullptr,
                 EPriorityLevel priority = EPriorityLevel::Medium, bool isSync = true);
  /// Calls back once for all of them. Returns a number for RemoveBatchCallback.
  std::uint32_t LoadBatchAssetAsync(const std::vector<std::string>& assetNames, LoaderBatchComplete completeFun,
                                    core::Value param = {}, bool isSync = true,
                                    EPriorityLevel resLevel = EPriorityLevel::Medium);

  /// Forgets somebody who gave up; the load goes on.
  void RemoveCallback(const std::string& assetPath, const LoadComplete& callback) {
    RemoveAssetRequestCallback(assetPath, callback);
  }
  void RemoveAssetRequestCallback(const std::string& assetPath, const LoadComplete& onComplete,
                                  const LoadProgress& onProgress = nullptr);
  void RemoveBatchCallback(std::uint32_t id) { batches_.erase(id); }

  engine::Shader* LoadShader(const std::string& path);

  /// Closes the archive of that name. What was loaded from it stays unless it is to go, too.
  void UnloadBundle(const std::string& assetPath, bool unloadAllLoadedObjects = false);
  /// Closes all archives and begins anew; what was loaded stays. Nobody who waits is called.
  void UnloadBundle();
  /// Unloads them in the next frame, after the scripts' own clean-up if `gc` is set.
  void UnloadUnusedAssets(bool gc = true);
  /// Closes all archives with their assets; the next load begins anew. Nobody who waits is called.
  void Dispose();
  void Clear() { Dispose(); }
  void Destroy() { Dispose(); }

  void SetMaxProcessAsynCount(int count) { maxProcessAsynCount_ = count; }
  /// Whether the archive of exactly that name is being loaded.
  bool IsLoading(const std::string& path) const;

  // For the archives' manager and its requests.
  /// Loads an archive's file, which is downloaded first if the device lacks it.
  void LoadInternal(const std::string& assetPath, LoadComplete completeFun, bool isSync);
  /// Whether a weak device is to spread work that can wait over frames.
  static bool SpreadsWork();
  void Finish(AssetRequest& request);

 protected:
  void Init() override;
  void UnInit() override { Reset(); }

 private:
  struct LoaderBatch {
    std::vector<std::string> paths;
    std::vector<engine::Ptr<engine::Object>> assets;
    std::size_t loadedCount = 0;
    LoaderBatchComplete complete;
    core::Value param;
  };

  void AddLoader(const std::string& assetPath, LoadComplete completeFun, bool isSync);
  void StartRequests();
  void FinishLoaders();
  void SweepNowAndThen();
  void OnBatchAsset(std::uint32_t id, std::size_t index, engine::Object* asset);
  /// Forgets all requests, loaders and batches.
  void Reset();

  std::map<EPriorityLevel, std::vector<AssetRequest*>> waitingRequests_;  // the last of the first comes next
  std::unordered_set<AssetRequest*> requests_;                            // all that have not ended
  std::unordered_map<std::string, AssetRequest*> currentRequests_;        // by path; whom later callers join
  std::unordered_map<std::string, Loader*> loaders_;                      // all, by path
  std::deque<Loader*> waitingLoaders_;
  std::vector<Loader*> startedLoaders_;
  std::unordered_map<std::uint32_t, LoaderBatch> batches_;
  std::uint32_t lastBatch_ = 0;
  float lastClearTime_ = engine::Clock::realTime();
  int maxProcessAsynCount_ = 5;  // such loads that end in one frame, on a weak device, before the last one
};

}  // namespace Game::Common
