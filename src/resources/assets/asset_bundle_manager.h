#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "common/log/singleton.h"
#include "resources/assets/asset_name_map.h"
#include "resources/assets/asset_node.h"
#include "resources/file_system.h"

namespace assets {
class Manifest;
}
namespace engine {
class Shader;
}

namespace Game::Common {

/// Knows which archive holds an asset, which archives that one needs, which are open, and which assets are still in
/// use. The game asks the AssetManager, which spreads the work over frames. Main thread only.
class AssetBundleManager : public Singleton<AssetBundleManager> {
 public:
  /// Loads at once, from archives that are on the device; null when it is not there, or its archive is on its way. What
  /// it needs of other archives is there when these are on the device, too.
  engine::Object* Load(const std::string& path);
  /// Opens archives in later frames and waits for those that must be downloaded. Without `sync` the asset itself is
  /// made over some frames, too.
  void LoadAsync(const std::string& path, LoadComplete loadComplete, LoadProgress onProgress, bool sync);

  /// Opens an archive without those that it needs; the caller unloads it. Null, and a line in the log, when no store
  /// has it.
  assets::Archive* LoadBundle(const std::string& name);
  /// Calls back when the archive and all that it needs are open, or could not be had.
  void LoadBundleAsync(const std::string& name, BundleNode::Complete complete, LoadProgress onProgress, bool isSync);

  /// Whether the archive of the asset is on the device.
  bool IsExist(const std::string& assetPath) const;
  static bool IsExist(const std::string& bundleName, EFileSysType fileType) {
    return FileSystem::IsExists(bundleName, fileType);
  }
  std::string GetBundleName(const std::string& assetPath) const;
  /// Returns each once, and after those that it needs itself.
  std::vector<std::string> GetAllDependencies(const std::string& assetBundleName) const;
  int GetBundleCount() const { return static_cast<int>(bundles_.size()); }

  // Records, by the name of an archive or the path of an asset in lower case; null when there is none.
  BundleNode* GetBundleNode(const std::string& bundleName) const;
  BundleNode* GetAssetBundleNode(const std::string& name) const;
  /// Null also when only things made of it are there.
  engine::Object* GetAsset(const std::string& name);
  void AddAsset(const std::string& name, BundleNode& bundle, engine::Object& asset);
  void RemoveBundleNode(const BundleNode& node) { bundles_.erase(node.name()); }
  void RemoveAsset(const std::string& assetName);

  /// Finds a shader in the archive "shader", which is always open, else in those that the package carries. Null when
  /// there is none.
  engine::Shader* LoadShader(const std::string& path);
  /// Makes a copy in the scene, which keeps the asset's archive open. Null for an asset that did not come from here.
  engine::SceneObject* CreateGameObject(const std::string& path, engine::Object* asset);

  /// Starts clients that run in a browser, which have no stores: from files on the web, then the first packs of
  /// archives. Tells the player of the progress. The application's own build never does this.
  void InitForWebGL(VoidDelegate onComplete);
  static void PreloadABF(VoidDelegate onComplete);

  /// Closes an archive, by its own name, whatever its counts.
  void UnloadBundle(const std::string& assetPath, bool unloadAllLoadedObjects);
  /// Forgets the assets that are gone, which closes the archives that nothing needs any more.
  void UnloadUnusedAssets();
  /// Closes everything, and nothing can be loaded until ResetBundles; nobody who waits is called.
  void UnloadAllBundles(bool isUnloadAssets);
  void ResetBundles();
  void Clear() { UnloadAllBundles(true); }

 protected:
  void Init() override;
  void UnInit() override { Clear(); }

 private:
  static engine::Routine StartFromWeb(engine::Ptr<AssetBundleManager> self, VoidDelegate onComplete);
  void KeepManifest(assets::Archive* archive);
  /// One that is missing is loaded like any other, once something needs it.
  void AddPreloaded(const std::string& name, assets::Archive* archive) {
    if (archive) AddNode(name, archive).unloadable = false;
  }
  BundleNode& AddNode(const std::string& name, assets::Archive* archive);
  const std::string& BundleOf(const std::string& key) const;
  const std::string& NameOf(const std::string& key) const;
  void Read(BundleNode* from, const std::string& path, const LoadComplete& loadComplete, bool sync);
  BundleNode* OpenBundle(const std::string& name);
  void OpenAhead(const std::string& name);
  BundleNode* FindCurrent(const std::string& bundleName);
  BundleNode* FindForNow(const std::string& bundleName);
  void ForgetFailure(const std::string& name);

  static constexpr const char* kPreloaded[] = {"shader"};

  engine::Ptr<assets::Archive> manifestBundle_;
  engine::Ptr<assets::Manifest> manifest_;
  AssetNameMap names_;
  std::unordered_map<std::string, BundleNode*> bundles_;
  std::unordered_map<std::string, AssetNode*> assets_;
};

}  // namespace Game::Common
