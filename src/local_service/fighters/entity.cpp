/*
 * Tells listeners that the entity is leaving, then drops them.
 */
#include "local_service/fighters/entity.h"

namespace Game::LocalService {

void CEntity::OnRelease() {
  OnRemoveEvent(*this);
  OnRemoveEvent.Clear();
  removeTime = 0;
}

}  // namespace Game::LocalService
