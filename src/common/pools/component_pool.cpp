/*
 * Strips a pooled component's object before it is parked. Other components are destroyed unless
 * they are character controllers, navigation agents or navigation obstacles, and the children go
 * last. ComponentPool::AddToCache calls it before disabling the component.
 */
#include "common/pools/component_pool.h"

#include "common/objects/object_common.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/character_controller.h"

namespace Game::Common {

void StripPooled(PooledComponent& component) {
  engine::SceneObject& object = component.object();
  for (const auto& other : object.components()) {
    const auto is = [&]<class T>(T*) { return dynamic_cast<T*>(other.get()) != nullptr; };
    const bool stays = other.get() == &component || is(static_cast<engine::CharacterController*>(nullptr)) ||
                       is(static_cast<engine::NavAgent*>(nullptr)) || is(static_cast<engine::NavObstacle*>(nullptr));
    if (!stays) object.Destroy(*other);
  }
  ObjectCommon::DestoryChildren(object);
}

}  // namespace Game::Common
