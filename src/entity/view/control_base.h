#pragma once

#include "common/pools/class_obj_pool.h"
#include "entity/actor_instance.h"

namespace Game::Logic::Entity {

/// Something that a view has done for it, over time. It comes from a pool.
class ControlBase : public Common::PooledClassObject {
 public:
  void Init(ActorInstance* actorInstance) { m_ActorInstance = actorInstance; }
  virtual void OnStart() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnEnd() { m_ActorInstance = nullptr; }

 protected:
  engine::Ptr<ActorInstance> m_ActorInstance;  // whom it serves
};

}  // namespace Game::Logic::Entity
