#pragma once

#include <string>
#include <vector>

#include "engine/object.h"

namespace engine {
class Transform;
}

namespace Game::Common {

/// A figure's model in the scene.
class IActorInstance {
 public:
  virtual ~IActorInstance() = default;
  virtual engine::Transform& rootTrans() = 0;
  virtual void SetVisible(bool visible) = 0;
  virtual void PlayAnimation(const std::string& name) = 0;
};

/// Makes models that belong to no entity.
class IActorManager {
 public:
  virtual ~IActorManager() = default;
  /// Makes a view, whose model appears when it is loaded. Returns null when there can be none.
  virtual engine::Ptr<IActorInstance> CreateActorInstance(int templateId,
                                                          const std::vector<std::string>& forcePreloadAnimation,
                                                          int layer, bool highQuality, bool useHDModel) = 0;
  /// Returns it to its pool with `cache`, else destroys it.
  virtual void RemoveInstance(IActorInstance& instance, bool cache) = 0;
  /// Removes a model for somebody who has kept it: it may have gone, and so may the manager.
  static void Remove(const engine::Ptr<IActorInstance>& instance, bool cache = false);

  /// Whoever manages the actors; null while nobody does.
  static inline engine::Ptr<IActorManager> current;
};

}  // namespace Game::Common
