#include "resources/assets/asset_bundle_manager.h"

#include <algorithm>

#include "assets/archive.h"
#include "assets/manifest.h"
#include "common/log/game_debug_log.h"
#include "common/time/game_coroutine.h"
#include "core/utf8.h"
#include "engine/graphics/shader.h"
#include "engine/scene/scene.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/downloads/bundle_broken_manager.h"
#include "resources/updates/version_manager.h"

namespace Game::Common {
namespace {

/// What an older client's resources say comes first where they are in use.
std::string ReadNameMap() {
  std::optional<std::string> text;
  if (VersionManager::GetInstance().isCompatible()) {
    text = FileSystem::GetData("asset_dependency", EFileSysType::OLDRES);
  }
  if (!text) text = FileSystem::GetData("asset_dependency", FileSystem::FileSysType);
  if (!text) GameDebugLog::LogError("asset_dependency not exist.");
  return text.value_or("");
}

/// Whether somebody has asked the downloads for a file that is not here yet.
bool IsExpected(const std::string& name) {
  const auto& downloads = AutoLoadManager::GetInstance();
  const auto item = downloads.GetFileItem(name);
  return item && !item->IsDone() && (item->status == LoaderStatus::Loading || downloads.IsPreLoad(name));
}

/// Whether the store that it is read from has it.
bool IsStored(const std::string& name) {
  return FileSystem::IsExists(name, FileSystem::GetFileSysType(name));
}

/// Lives while an archive is opened, and meanwhile those that it needs. Nobody builds long rows of archives that need
/// each other, but a damaged manifest may name one that would exhaust the stack.
class Opening {
 public:
  Opening() { ++row_; }
  Opening(const Opening&) = delete;
  ~Opening() { --row_; }

  /// Whether the next one can be opened; else a line in the log says why not.
  static bool MayGoOn(const std::string& name) {
    if (row_ < kLongestRow) return true;
    GameDebugLog::LogError(name + " stays closed: too many archives need each other in a row");
    return false;
  }

 private:
  static constexpr int kLongestRow = 200;
  static inline int row_ = 0;
};

/// A player who does not want to wait any longer withdraws files that others may be waiting for.
void AskAgain(const std::string& name) {
  auto& downloads = AutoLoadManager::GetInstance();
  const auto item = downloads.GetFileItem(name);
  if (item && !item->IsDone() && !IsExpected(name)) downloads.Load(name);
}

}  // namespace

void AssetBundleManager::Init() {
  AutoLoadManager::CreateInstance();  // knows which archives have come since the package
  AutoLoadManager::fileWritten.Remove(engine::Bind<&AssetBundleManager::ForgetFailure>(this));
  AutoLoadManager::fileWritten.Add(engine::Bind<&AssetBundleManager::ForgetFailure>(this));
  if (manifest_) return;
  KeepManifest(LoadBundle("assetbundles"));
  names_ = AssetNameMap(ReadNameMap());
  for (const char* name : kPreloaded) AddPreloaded(name, FileSystem::IsExists(name) ? LoadBundle(name) : nullptr);
}

void AssetBundleManager::KeepManifest(assets::Archive* archive) {
  manifestBundle_ = archive;
  if (archive) manifest_ = archive->Load<assets::Manifest>("assetbundlemanifest");
  if (!manifest_) GameDebugLog::LogError("no archive is known to need another: there is no manifest");
}

BundleNode& AssetBundleManager::AddNode(const std::string& name, assets::Archive* archive) {
  BundleNode* const node = ClassObjPool<BundleNode>::Get();
  node->Init(archive, name);
  bundles_[name] = node;
  return *node;
}

engine::Object* AssetBundleManager::Load(const std::string& path) {
  const std::string key = core::LowerCase(path);
  const std::string& bundle = BundleOf(key);
  FindForNow(bundle);  // or what is there of the asset may lack something
  if (engine::Object* const live = GetAsset(key)) return live;
  BundleNode* node = GetBundleNode(bundle);
  if (!node) node = OpenBundle(bundle);
  engine::Object* const asset = node ? node->LoadAsset(NameOf(key)) : nullptr;
  if (asset) AddAsset(key, *node, *asset);
  return asset;
}

BundleNode* AssetBundleManager::OpenBundle(const std::string& name) {
  if (!Opening::MayGoOn(name)) return nullptr;
  const Opening opening;
  assets::Archive* const archive = LoadBundle(name);
  if (!archive) {
    BundleBrokenManager::GetInstance().AddBrokenBundle(name);
    return nullptr;
  }
  BundleNode& node = AddNode(name, archive);
  if (!manifest_) return &node;
  for (const std::string& needed : manifest_->DirectDependencies(name)) {
    BundleNode* other = FindForNow(needed);
    if (!other && IsStored(needed)) other = OpenBundle(needed);
    if (other && !other->bundle()) OpenAhead(needed);
    node.AddDependency(other);
    node.outdated |= other && other->outdated;
  }
  node.outdated |= node.isDependMissing();  // whoever can wait gets it whole
  return &node;
}

/// Opens one that is on its way, and what it needs, for somebody who cannot wait. Not before all parts are stored:
/// those who wait for a download would get it without that part, too.
void AssetBundleManager::OpenAhead(const std::string& name) {
  std::vector<std::string> all = GetAllDependencies(name);
  all.push_back(name);
  if (!std::ranges::all_of(all, IsStored)) return;
  for (const std::string& each : all) {
    BundleNode* const node = GetBundleNode(each);
    if (node && !node->isLoaded() && !node->bundle()) node->OpenAhead(LoadBundle(each));
  }
}

void AssetBundleManager::LoadAsync(const std::string& path, LoadComplete loadComplete, LoadProgress onProgress,
                                   bool sync) {
  const std::string key = core::LowerCase(path);
  const std::string& bundle = BundleOf(key);
  BundleNode* const node = FindCurrent(bundle);
  if (engine::Object* const live = GetAsset(key)) {
    const BundleNode* const from = GetAssetBundleNode(key);
    if (!from || !from->isDependMissing()) return loadComplete(path, live);
  }
  if (node && node->isLoaded()) return Read(node, path, loadComplete, sync);
  auto read = [self = engine::Ptr(this), path, sync, loadComplete = std::move(loadComplete)](BundleNode* from) {
    if (self) self->Read(from, path, loadComplete, sync);
  };
  LoadBundleAsync(bundle, std::move(read), std::move(onProgress), sync);
}

/// Reads an asset from an archive that has come, or could not be had.
void AssetBundleManager::Read(BundleNode* from, const std::string& path, const LoadComplete& loadComplete, bool sync) {
  const std::string key = core::LowerCase(path);
  if (sync || !from || !from->bundle()) {
    engine::Object* const asset = from ? from->LoadAsset(NameOf(key)) : nullptr;
    if (asset) AddAsset(key, *from, *asset);
    return loadComplete(path, asset);
  }
  from->AddAsset();  // until it is read, nobody closes the archive
  const auto take = [self = engine::Ptr(this), from = engine::Ptr(from), path, key,
                     loadComplete](engine::Object* asset) {
    if (asset && self && from) self->AddAsset(key, *from, *asset);
    if (from) from->ForgetAsset();
    loadComplete(path, asset);
  };
  GameCoroutine::GetInstance().StartRoutine(BundleNode::LoadAssetAsync(from, NameOf(key), take));
}

/// Closes what was opened without something that has come since, or is on its way again.
BundleNode* AssetBundleManager::FindCurrent(const std::string& bundleName) {
  BundleNode* const node = GetBundleNode(bundleName);
  if (!node || !node->isLoaded()) return node;
  if (!node->bundle()) {
    if (IsExpected(bundleName)) ForgetFailure(bundleName);
    return GetBundleNode(bundleName);
  }
  if (node->isDependMissing()) {
    for (const std::string& needed : GetAllDependencies(bundleName)) {
      if (IsExpected(needed)) ForgetFailure(needed);
    }
  }
  if (!node->outdated) return node;
  for (const auto& [path, asset] : assets_) {
    if (asset->GetBundleNode() == node) asset->ForgetAsset();
  }
  node->Unload(false);
  return GetBundleNode(bundleName);
}

/// The same for who cannot wait: one that still lacks something stays.
BundleNode* AssetBundleManager::FindForNow(const std::string& bundleName) {
  BundleNode* const node = GetBundleNode(bundleName);
  const bool isStale = node && node->outdated && std::ranges::all_of(GetAllDependencies(bundleName), IsStored);
  return isStale ? FindCurrent(bundleName) : node;
}

assets::Archive* AssetBundleManager::LoadBundle(const std::string& name) {
  assets::Archive* const archive = FileSystem::LoadBundle(name);
  if (!archive) {
    GameDebugLog::LogError("Orm AssetBundle LoadBundle :" + name + " not exist.AssetBundleManager->LoadBundle");
  }
  return archive;
}

void AssetBundleManager::LoadBundleAsync(const std::string& name, BundleNode::Complete complete,
                                         LoadProgress onProgress, bool isSync) {
  BundleNode* node = FindCurrent(name);
  if (node && node->isLoaded()) return complete(node);
  const bool begins = !node;
  if (begins && !Opening::MayGoOn(name)) return complete(nullptr);
  if (begins) node = &AddNode(name, nullptr);
  node->AddLoadCompleteCallback(std::move(complete));
  node->AddLoadProgressCallbck(std::move(onProgress));
  if (begins) {
    const Opening opening;
    return node->Load(manifest_ ? manifest_->DirectDependencies(name) : std::vector<std::string>(), isSync);
  }
  if (node->waitsForOthers()) std::ranges::for_each(GetAllDependencies(name), AskAgain);
  AskAgain(name);
}

/// What failed because of this file is loaded again when somebody asks for it.
void AssetBundleManager::ForgetFailure(const std::string& name) {
  BundleNode* const failed = GetBundleNode(name);
  if (!failed || !failed->isLoaded() || failed->bundle()) return;
  failed->Unload(false);
  for (const auto& [other, node] : bundles_) {
    if (!node->isLoaded() && !node->isDependMissing()) continue;  // it still waits for the file
    const std::vector<std::string> needed = GetAllDependencies(other);
    node->outdated |= std::ranges::find(needed, name) != needed.end();
  }
}

bool AssetBundleManager::IsExist(const std::string& assetPath) const {
  const std::string key = core::LowerCase(assetPath);
  const std::string& bundle = BundleOf(key);
  return IsExist(bundle, EFileSysType::SCRIPT) || IsExist(bundle, EFileSysType::ASSETBUNDLE);
}

std::string AssetBundleManager::GetBundleName(const std::string& assetPath) const {
  std::string key = core::LowerCase(assetPath);
  key.resize(std::min(key.rfind('.'), key.size()));
  return BundleOf(key);
}

std::vector<std::string> AssetBundleManager::GetAllDependencies(const std::string& assetBundleName) const {
  return manifest_ ? manifest_->AllDependencies(assetBundleName) : std::vector<std::string>();
}

/// An asset that no archive is known to have is the first one in the archive of its own name.
const std::string& AssetBundleManager::BundleOf(const std::string& key) const {
  const AssetNameNode* const place = names_.Find(key);
  return place ? place->bundleName : key;
}
const std::string& AssetBundleManager::NameOf(const std::string& key) const {
  static const std::string kFirst;
  const AssetNameNode* const place = names_.Find(key);
  return place ? place->name : kFirst;
}

BundleNode* AssetBundleManager::GetBundleNode(const std::string& bundleName) const {
  const auto found = bundles_.find(bundleName);
  return found == bundles_.end() ? nullptr : found->second;
}

BundleNode* AssetBundleManager::GetAssetBundleNode(const std::string& name) const {
  const auto found = assets_.find(name);
  return found == assets_.end() ? nullptr : found->second->GetBundleNode();
}

engine::Object* AssetBundleManager::GetAsset(const std::string& name) {
  const auto found = assets_.find(name);
  if (found == assets_.end()) return nullptr;
  if (found->second->IsAlive()) return found->second->asset();
  AssetNode* const gone = found->second;
  assets_.erase(found);
  gone->Dispose(false);
  return nullptr;
}

void AssetBundleManager::AddAsset(const std::string& name, BundleNode& bundle, engine::Object& asset) {
  AssetNode*& node = assets_[name];
  if (node) return node->Update(bundle, asset);
  node = ClassObjPool<AssetNode>::Get();
  node->Init(name, bundle, asset);
}

void AssetBundleManager::RemoveAsset(const std::string& assetName) {
  assets_.erase(assetName);
}

engine::Shader* AssetBundleManager::LoadShader(const std::string& path) {
  const BundleNode* const shaders = GetBundleNode("shader");
  engine::Shader* shader = nullptr;
  if (shaders && shaders->bundle()) {
    shader = shaders->bundle()->Load<engine::Shader>("assets/resources/" + core::LowerCase(path) + ".shader");
  }
  return shader ? shader : engine::Shader::Find(path);
}

engine::SceneObject* AssetBundleManager::CreateGameObject(const std::string& path, engine::Object* asset) {
  const std::string key = core::LowerCase(path);
  const auto* const original = dynamic_cast<engine::SceneObject*>(asset);
  if (!original || !assets_.contains(key)) return nullptr;
  GameDebugLog::Log("AssetBundleManager->CreateGameObject，path:" + path);
  engine::SceneObject& copy = engine::Scene::Clone(*original);
  const auto found = assets_.find(key);
  if (found != assets_.end()) found->second->AddInstance(copy);  // else scripts on the copy have unloaded it
  return &copy;
}

void AssetBundleManager::UnloadBundle(const std::string& assetPath, bool unloadAllLoadedObjects) {
  if (BundleNode* const node = GetBundleNode(core::LowerCase(assetPath))) node->Unload(unloadAllLoadedObjects);
}

void AssetBundleManager::UnloadUnusedAssets() {
  std::vector<AssetNode*> gone;
  for (const auto& [path, asset] : assets_) {
    if (!asset->IsAlive()) gone.push_back(asset);
  }
  for (AssetNode* const asset : gone) {
    assets_.erase(asset->name());
    asset->Dispose(false);
  }
}

void AssetBundleManager::UnloadAllBundles(bool isUnloadAssets) {
  for (const auto& [path, asset] : std::exchange(assets_, {})) asset->Release();
  for (const auto& [name, node] : std::exchange(bundles_, {})) node->Drop(isUnloadAssets);
  names_ = {};
  manifest_ = nullptr;
  if (manifestBundle_) manifestBundle_->Unload(isUnloadAssets);
  assets::Archive::ReleaseUnused();
}

void AssetBundleManager::ResetBundles() {
  UnloadAllBundles(false);
  Init();
}

}  // namespace Game::Common
