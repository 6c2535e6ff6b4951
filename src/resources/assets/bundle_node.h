#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "common/pools/class_obj_pool.h"
#include "engine/delegate.h"
#include "engine/scene/routine.h"
#include "resources/assets/load_callbacks.h"

namespace assets {
class Archive;
}

namespace Game::Common {

/// What is known of an archive that somebody has asked for: whether it is open, which others it holds open, and how
/// much of it is in use. It closes when that comes down to nothing. Whoever keeps one holds an engine::Ptr. Main thread
/// only.
class BundleNode final : public PooledClassObject {
 public:
  /// Called with null when the node has ended meanwhile.
  using Complete = engine::Delegate<BundleNode*>;
  using TakeAsset = std::function<void(engine::Object*)>;

  void Init(assets::Archive* archive, const std::string& name);
  /// Loads the archives that it needs, then its own, and calls those who wait.
  void Load(std::vector<std::string> dependencies, bool isSync);
  /// Takes the archive while the load goes on, which opens it once more.
  void OpenAhead(assets::Archive* archive);
  void AddLoadCompleteCallback(Complete callback) { onLoadComplete_.Add(std::move(callback)); }
  void AddLoadProgressCallbck(LoadProgress callback) { onLoadProgress_.Add(std::move(callback)); }

  /// Loads by its name below "assets/resources/"; without a name the first one. Null when there is none.
  engine::Object* LoadAsset(const std::string& name);
  /// Does the same over the next frames.
  static engine::Routine LoadAssetAsync(engine::Ptr<BundleNode> node, std::string name, TakeAsset callback);

  /// Keeps the other open as long as this one. Null stands for one that could not be had.
  void AddDependency(BundleNode* needed);

  void AddAsset() { ++loadedAssetCount_; }
  /// Takes that back; the archive stays open.
  void ForgetAsset() { --loadedAssetCount_; }
  void UnloadAsset(bool unloadAll);
  /// Hears that an archive that needed this one has closed.
  void ReleaseReference(bool unloadAll);
  /// Closes the archive whatever its counts. One that is on its way stays for those who wait for it.
  void Unload(bool unloadAll);
  /// Closes the archive and calls nobody; the end of a reset of everything.
  void Drop(bool unloadAll);

  const std::string& name() const { return name_; }
  assets::Archive* bundle() const { return bundle_.get(); }
  bool isLoaded() const { return isLoaded_; }  // the attempt has ended, perhaps without an archive
  bool isDependMissing() const { return isDependMissing_; }
  bool waitsForOthers() const { return loadedCount_ < totalDependCount_; }
  int refCount() const { return refCount_; }

  void OnRelease() override;
  int GetPoolMaxCount() const override { return 128; }

  bool unloadable = true;  // false: only a reset of everything closes it
  bool outdated = false;   // something that it needs has come since it was opened without

 private:
  void LoadDependency(const std::string& name, int index);
  void OnLoadDependency(BundleNode* needed);
  void CountDependency();
  void OnLoadAllDependencies();
  void OnLoad(const std::string& name, engine::Object* archive);

  std::string name_;
  engine::Ptr<assets::Archive> bundle_;
  std::map<std::string, engine::Ptr<BundleNode>> dependencies_;
  int refCount_ = 0;          // other archives that need this one
  int loadedAssetCount_ = 0;  // assets that are known to have come from it
  bool isLoaded_ = false, isDependMissing_ = false;

  // While it loads.
  engine::Event<BundleNode*> onLoadComplete_;
  engine::Event<float> onLoadProgress_;
  int totalDependCount_ = 0, loadedCount_ = 0;
  bool isSync_ = true;
};

}  // namespace Game::Common
