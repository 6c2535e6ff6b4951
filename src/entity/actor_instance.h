#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "common/entity_kinds.h"
#include "engine/delegate.h"
#include "engine/scene/scene_object.h"
#include "entity/animation_parameter.h"
#include "entity/i_actor_manager.h"

namespace engine {
class NavAgent;
class NavObstacle;
}  // namespace engine
namespace Game::Common {
enum class EPriorityLevel : std::uint8_t;
}

namespace Game::Logic::Entity {

/// The view of an entity: stands where the entity is and holds its model, which may still be loading. Requests made
/// meanwhile are carried out once it is there.
class ActorInstance : public engine::Component, public Common::IActorInstance {
 public:
  using LoadedCallBack = engine::Delegate<ActorInstance&>;

  int entityId = 0;  // 0 while it belongs to none
  Common::ECreatureType creatureType = Common::ECreatureType::Hero;
  bool isNeedFixAnimation = false;  // animates also while nobody sees it

  engine::Transform& rootTrans() override { return transform(); }
  void SetScale(float scale) { transform().localScale = engine::kOne * scale; }

  // Walking. Without an agent or obstacle nothing happens.
  void InitNavMeshAgent(float radius, float height, float speed);
  engine::NavAgent* navMeshAgent() const;
  void SetNavMeshAgentEnabled(bool enabled);
  /// Others walk around it.
  void SetNavMeshObstacleEnabled(bool enabled);
  void WarpToPosition(engine::Vector3 position);

  // The model.
  virtual void CreateInstanceActor() = 0;
  virtual int modelId() const = 0;
  /// Model and animations are there.
  virtual bool IsReady() const = 0;
  /// Called once; at once when everything is there already.
  virtual void AddLoadedCallBack(LoadedCallBack callBack) = 0;
  virtual bool isVisible() const = 0;
  virtual engine::Transform* GetBoneByIndex(int index, bool returnRootIfBoneNotExist, bool isPet) = 0;
  virtual engine::Transform* GetBoneByNameHash(int nameHash, bool isPet) = 0;
  virtual void BindSignatureEffect(int signatureLevel) = 0;

  // Its animations.
  using IActorInstance::PlayAnimation;
  virtual void PlayAnimation(const AnimationParameter& param, const AnimationParameter& petParam) = 0;
  virtual void QueueAnimation(const QueueAnimationParameter& param) = 0;
  virtual void PlayAnimationWhenShow() = 0;
  virtual void PauseAnimation(bool pause) = 0;
  virtual void StopAnimation() = 0;
  virtual bool IsPlaying(const std::string& name) const = 0;
  virtual void AsyncLoadAnimation(const std::string& name) = 0;
  virtual void ResetAnimationCullType() = 0;
  /// 0: game time; above 0: real time at that speed.
  virtual void SimulateTimeScale(float simulateTimeScale) = 0;

 private:
  engine::Ptr<engine::NavAgent> navMeshAgent_;
  engine::Ptr<engine::NavObstacle> navMeshObstacle_;
};

/// Makes the views of entities and takes them back.
class IActorSource {
 public:
  virtual ~IActorSource() = default;
  /// Null when there can be none.
  virtual ActorInstance* CreateActorInstance(int modelId, const std::vector<std::string>& forcePreloadAnimation,
                                             bool actorInstanceSys, Common::EPriorityLevel level) = 0;
  /// Back to its pool with `cache`, else destroyed.
  virtual void RemoveInstance(ActorInstance& actorInstance, bool cache) = 0;

  /// Whoever manages the views. While nobody does, entities live and fight unseen.
  static inline engine::Ptr<IActorSource> current;
};

}  // namespace Game::Logic::Entity
