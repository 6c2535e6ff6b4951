/*
 * Reads the world position into a member list that is refilled on each call, so an earlier result
 * changes too.
 */
#include "minigames/crowd/first/cm_trap_or_door.h"

#include "engine/scene/scene_object.h"

namespace Game::Logic::CountMaster {

const std::vector<float>& CMTrapOrDoor::GetPositionList() {
  const engine::Vector3 place = transform().position();
  place_.assign({place.x, place.y, place.z});
  return place_;
}

}  // namespace Game::Logic::CountMaster
