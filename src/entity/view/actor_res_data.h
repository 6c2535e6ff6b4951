#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "common/pools/class_obj_pool.h"

namespace Game::Logic::Entity {

/// The assets that a view has still to load, each once.
class ActorResData final : public Common::PooledClassObject {
 public:
  void AddAssetPath(const std::string& assetPath) {
    if (std::ranges::find(paths_, assetPath) == paths_.end()) paths_.push_back(assetPath);
  }
  bool IsHaveAsset() const { return !paths_.empty(); }
  const std::vector<std::string>& assetPaths() const { return paths_; }
  void Clear() { paths_.clear(); }
  void OnRelease() override { Clear(); }

 private:
  std::vector<std::string> paths_;
};

}  // namespace Game::Logic::Entity
