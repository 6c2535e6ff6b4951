#pragma once

#include "engine/scene/scene_object.h"

/// Keeps an effect beside something that moves, such as a bone of an actor.
class FollowTarget final : public engine::Component {
 public:
  engine::Ptr<engine::Transform> m_Target;  // once it is gone, the effect stays where it is
  engine::Vector3 m_Offset;                 // along the world's axes
  bool m_syncDir = false;                   // turns with it, too

  /// Moves there at once.
  void Init(engine::Transform& bindNode, engine::Vector3 offset, bool syncDir);
  void Clear() { m_Target = nullptr; }
  void OnUpdate() override;

  /// Makes the object follow; one that follows already changes its target.
  static void FollowParticle(engine::Transform& target, engine::Transform* particleTrans, engine::Vector3 offset,
                             bool bSyncDir);
};
