#pragma once

#include <string>

#include "engine/scene/scene_object.h"

namespace Game::Logic::Entity {
class ActorInstance;
enum class EBindNode : int;
}  // namespace Game::Logic::Entity

/// Keeps an effect beside something that moves, such as a bone of an actor.
class FollowTarget final : public engine::Component {
 public:
  using Transform = engine::Transform;
  using ActorInstance = Game::Logic::Entity::ActorInstance;

  /// When a bone goes with its model, the effect follows the figure itself from then on; without a figure it stays.
  engine::Ptr<Transform> m_Target;
  engine::Vector3 m_Offset;  // along the world's axes
  bool m_syncDir = false;    // turns with it, too

  /// Moves there at once, and turns if it is to.
  void Init(Transform& bindNode, engine::Vector3 offset, bool syncDir);
  void Clear() {
    m_Target = nullptr;
    holder_ = nullptr;
    isHeld_ = false;
  }
  void OnLateUpdate() override;

  /// Makes the object follow; one that follows already changes its target.
  static void FollowParticle(Transform& target, Transform* particleTrans, engine::Vector3 offset, bool bSyncDir);
  /// Follows a bind node by the hash of its name, or the figure itself when it has no such node.
  static void FollowParticle(ActorInstance& actorInstance, int bindNodeHash, Transform* particleTrans,
                             engine::Vector3 offset, bool bSyncDir, bool isPet);
  static void FollowParticle(ActorInstance& actorInstance, const std::string& bindNodeName, Transform* particleTrans,
                             engine::Vector3 offset, bool bSyncDir);
  static void FollowParticle(ActorInstance& actorInstance, Game::Logic::Entity::EBindNode bindNode,
                             Transform* particleTrans, engine::Vector3 offset, bool bSyncDir);

 private:
  engine::Ptr<ActorInstance> holder_;  // of the target
  bool isHeld_ = false;                // it belongs to a figure
};
