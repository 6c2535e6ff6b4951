/*
 * Passes a removal on to the current manager, provided both it and the model still exist.
 */
#include "entity/i_actor_manager.h"

namespace Game::Common {

void IActorManager::Remove(const engine::Ptr<IActorInstance>& instance, bool cache) {
  if (instance && current) current->RemoveInstance(*instance, cache);
}

}  // namespace Game::Common
