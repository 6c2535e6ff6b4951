/*
 * Binds a loaded asset to its archive and counts it there once, from Init until Dispose, so that
 * the archive can close after its last asset.
 */
#include "resources/assets/asset_node.h"

#include <algorithm>

#include "engine/scene/scene_object.h"

namespace Game::Common {

void AssetNode::Init(const std::string& name, BundleNode& bundle, engine::Object& asset) {
  name_ = name;
  Update(bundle, asset);
}

void AssetNode::Update(BundleNode& bundle, engine::Object& asset) {
  asset_ = engine::Weak<engine::Object>(&asset);
  if (bundle_.get() == &bundle) return;
  // The new archive is counted before the former one is told, which may close that one. Reading
  // the asset again from the same archive adds nothing.
  bundle.AddAsset();
  const engine::Ptr<BundleNode> former = std::exchange(bundle_, &bundle);
  if (former) former->UnloadAsset(false);
}

bool AssetNode::IsAlive() const {
  return asset_ || std::ranges::any_of(instances_, [](const auto& instance) { return static_cast<bool>(instance); });
}

void AssetNode::AddInstance(engine::SceneObject& instance) {
  // Reusing the slot of an instance that is gone keeps the list from growing.
  const auto gone = std::ranges::find_if(instances_, [](const auto& each) { return !each; });
  if (gone == instances_.end()) {
    instances_.emplace_back(&instance);
  } else {
    *gone = &instance;
  }
}

void AssetNode::Dispose(bool unloadAll) {
  // Release clears the member, so the archive is remembered first.
  const engine::Ptr<BundleNode> bundle = bundle_;
  Release();
  if (bundle) bundle->UnloadAsset(unloadAll);
}

void AssetNode::OnRelease() {
  name_.clear();
  bundle_ = nullptr;
  asset_ = {};
  instances_.clear();
}

}  // namespace Game::Common
