/*
 * Opens an archive after those it depends on, and closes it when neither assets nor other archives
 * need it. Load asks for the dependencies and counts each answer, even a failed one; after the
 * last, AssetManager fetches the file and OnLoad tells those who wait. Closing depends on two
 * counts, loadedAssetCount_ and refCount_, and passes on to the dependencies. Callbacks may
 * release the node midway, so the methods that call them hold a pointer to it that they can test.
 */
#include "resources/assets/bundle_node.h"

#include <algorithm>

#include "assets/archive.h"
#include "common/log/game_debug_log.h"
#include "resources/assets/asset_bundle_manager.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/bundle_broken_manager.h"

namespace Game::Common {
namespace {

std::string FullName(const assets::Archive& archive, const std::string& name) {
  // An empty name stands for the first asset in the archive.
  if (!name.empty()) return "assets/resources/" + name;
  const std::vector<std::string> names = archive.names();
  return names.empty() ? "" : names.front();
}

}  // namespace

void BundleNode::Init(assets::Archive* archive, const std::string& name) {
  bundle_ = archive;
  isLoaded_ = archive != nullptr;
  name_ = name;
  isDependMissing_ = false;
}

void BundleNode::Load(std::vector<std::string> dependencies, bool isSync) {
  isSync_ = isSync;
  loadedCount_ = 0;
  // The total is set before the first request, since an empty name is counted within the loop
  // below.
  totalDependCount_ = static_cast<int>(dependencies.size());
  if (dependencies.empty()) return OnLoadAllDependencies();
  const engine::Ptr self(this);  // somebody who hears of the progress may reset everything
  for (int i = 0; self && i < totalDependCount_; ++i) LoadDependency(dependencies[static_cast<std::size_t>(i)], i);
}

void BundleNode::OpenAhead(assets::Archive* archive) {
  bundle_ = archive;
}

void BundleNode::LoadDependency(const std::string& name, int index) {
  if (name.empty()) {
    GameDebugLog::LogError(name_ + " has empty dependency." + std::to_string(index));
    return OnLoadDependency(nullptr);
  }
  AssetBundleManager& bundles = AssetBundleManager::GetInstance();
  const BundleNode* const known = bundles.GetBundleNode(name);
  if (known && !known->isLoaded()) {
    const std::vector<std::string> needed = bundles.GetAllDependencies(name);
    const bool waitsForThis = known == this || std::ranges::find(needed, name_) != needed.end();
    // If A needs B and B needs A, B finds A known but not loaded and waiting for B. It counts A
    // without waiting or taking a reference; otherwise neither would ever finish.
    if (waitsForThis) return CountDependency();
  }
  bundles.LoadBundleAsync(name, engine::Bind<&BundleNode::OnLoadDependency>(this), nullptr, isSync_);
}

void BundleNode::OnLoadDependency(BundleNode* needed) {
  AddDependency(needed);
  CountDependency();
}

void BundleNode::CountDependency() {
  ++loadedCount_;
  const engine::Ptr self(this);  // see Load
  // The extra one is the archive's own file: three dependencies give 0.25, 0.5 and 0.75.
  onLoadProgress_(static_cast<float>(loadedCount_) / static_cast<float>(totalDependCount_ + 1));
  if (self && loadedCount_ == totalDependCount_) OnLoadAllDependencies();
}

void BundleNode::AddDependency(BundleNode* needed) {
  if (!needed || !needed->bundle()) {
    isDependMissing_ = true;
  } else if (dependencies_.emplace(needed->name(), needed).second) {
    // A dependency that is listed twice is counted once, to match the single ReleaseReference in
    // Unload.
    ++needed->refCount_;
  }
}

void BundleNode::OnLoadAllDependencies() {
  AssetManager::GetInstance().LoadInternal(name_, engine::Bind<&BundleNode::OnLoad>(this), isSync_);
}

void BundleNode::OnLoad(const std::string& name, engine::Object* archive) {
  if (bundle_) bundle_->Unload(false);  // opened ahead
  bundle_ = dynamic_cast<assets::Archive*>(archive);
  // This says that loading has ended, even without success. Callers then get a node without an
  // archive, from which LoadAsset returns null.
  isLoaded_ = true;
  if (!bundle_) BundleBrokenManager::GetInstance().AddBrokenBundle(name);
  // The callbacks are copied and cleared first, because one of them may release this node and its
  // events.
  const std::vector<Complete> waiting = onLoadComplete_.handlers();
  onLoadComplete_.Clear();
  onLoadProgress_.Clear();
  const engine::Ptr self(this);  // one of them may close the archive
  for (const Complete& complete : waiting) {
    engine::Guard("delivering an archive", [&] { complete(self.get()); });
  }
}

engine::Object* BundleNode::LoadAsset(const std::string& name) {
  return bundle_ ? bundle_->Load(FullName(*bundle_, name)) : nullptr;
}

engine::Routine BundleNode::LoadAssetAsync(engine::Ptr<BundleNode> node, std::string name, TakeAsset callback) {
  if (!node || !node->bundle_) {
    callback(nullptr);
    co_return;
  }
  // After this line only the pending load is used, so the node may be released during the wait.
  const auto pending = assets::LoadLater(*node->bundle_, FullName(*node->bundle_, name));
  co_await engine::Until{[&] { return pending->isDone; }};
  callback(pending->result.get());
}

void BundleNode::UnloadAsset(bool unloadAll) {
  // Whichever count reaches zero last closes the archive, here or in ReleaseReference.
  if (--loadedAssetCount_ == 0 && refCount_ == 0) Unload(unloadAll);
}

void BundleNode::ReleaseReference(bool unloadAll) {
  if (--refCount_ != 0 || loadedAssetCount_ != 0) return;
  // Archives with these names take their loaded objects along when their last dependent goes, even
  // if unloadAll is false.
  Unload(unloadAll || name_.starts_with("ui/atlas/") || name_.starts_with("fonts/lan_num"));
}

void BundleNode::Unload(bool unloadAll) {
  if (!unloadable || !isLoaded_) return;
  AssetBundleManager::GetInstance().RemoveBundleNode(*this);
  // Drop releases the node and clears its members, so the dependencies are taken out first and let
  // go after this archive is closed.
  const auto dependencies = std::exchange(dependencies_, {});
  Drop(unloadAll);
  for (const auto& [name, needed] : dependencies) {
    if (needed) needed->ReleaseReference(unloadAll);
  }
}

void BundleNode::Drop(bool unloadAll) {
  if (bundle_) bundle_->Unload(unloadAll);
  Release();
}

void BundleNode::OnRelease() {
  name_.clear();
  bundle_ = nullptr;
  dependencies_.clear();
  refCount_ = loadedAssetCount_ = 0;
  isLoaded_ = isDependMissing_ = outdated = false;
  unloadable = true;
  onLoadComplete_.Clear();
  onLoadProgress_.Clear();
}

}  // namespace Game::Common
