#pragma once

#include <string>
#include <vector>

#include "common/pools/class_obj_pool.h"
#include "resources/assets/bundle_node.h"

namespace engine {
class SceneObject;
}

namespace Game::Common {

/// An asset that was loaded, and what was made of it. Keeps neither alive. Main thread only.
class AssetNode final : public PooledClassObject {
 public:
  void Init(const std::string& name, BundleNode& bundle, engine::Object& asset);
  /// Takes the asset, which was read once more, perhaps after its archive had been closed.
  void Update(BundleNode& bundle, engine::Object& asset);
  /// Lets the next who asks have it read once more.
  void ForgetAsset() { asset_ = {}; }
  /// Whether the asset or something made of it is there.
  bool IsAlive() const;
  engine::Object* asset() const { return asset_.get(); }
  void AddInstance(engine::SceneObject& instance);
  BundleNode* GetBundleNode() const { return bundle_.get(); }
  const std::string& name() const { return name_; }
  /// Tells its archive and returns to the pool.
  void Dispose(bool unloadAll);

  void OnRelease() override;
  int GetPoolMaxCount() const override { return 128; }

 private:
  std::string name_;  // the path in lower case
  engine::Ptr<BundleNode> bundle_;
  engine::Weak<engine::Object> asset_;
  std::vector<engine::Ptr<engine::SceneObject>> instances_;
};

}  // namespace Game::Common
