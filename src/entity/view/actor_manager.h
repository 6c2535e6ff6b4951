#pragma once

#include "common/log/singleton.h"
#include "common/pools/component_pool.h"
#include "entity/view/character_instance.h"

namespace Game::Logic::Entity {

/// Makes views, also of models that belong to no entity, and uses them again. Main thread only.
class ActorManager final : public Common::Singleton<ActorManager>, public IActorSource, public Common::IActorManager {
 public:
  using Animations = std::vector<std::string>;

  /// Null when there can be none. The model itself appears when it is loaded.
  ActorInstance* CreateActorInstance(int templateId, const Animations& forcePreloadAnimation, bool actorInstanceSys,
                                     Common::EPriorityLevel level, bool highQuality, bool useHDModel);
  ActorInstance* CreateActorInstance(int templateId, const Animations& forcePreloadAnimation, bool actorInstanceSys,
                                     Common::EPriorityLevel level) override {
    return CreateActorInstance(templateId, forcePreloadAnimation, actorInstanceSys, level, false, false);
  }
  /// Makes a view on that layer, or on its own for a negative one.
  engine::Ptr<Common::IActorInstance> CreateActorInstance(int templateId, const Animations& forcePreloadAnimation,
                                                          int layer, bool highQuality, bool useHDModel) override;
  /// Makes a view without a model. Returns null, with a logged error, for a kind that is not made.
  ActorInstance* GetActorInstance(EInstanceType instanceType);

  void RemoveInstance(ActorInstance& actorInstance, bool cache) override;
  void RemoveInstance(Common::IActorInstance& instance, bool cache) override;

  /// Returns the place above all views; it survives scene loads.
  engine::Transform& rootTransform();

 protected:
  void Init() override;

 private:
  Common::ComponentPool<CharacterInstance> characterPool_;
  engine::Ptr<engine::Transform> rootTransform_;
};

}  // namespace Game::Logic::Entity
