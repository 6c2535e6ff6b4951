/*
 * Hands the chosen look to each BuildBridge::ResetAB that the search below the level's object
 * returns.
 */
#include "minigames/repair/repair_parts.h"

#include "engine/scene/scene_object.h"
#include "minigames/bridge/reset_ab.h"

namespace Game::Logic::Screwdriver {

void RepairLevelController::ResetAB(int type) {
  for (auto* const thing : object().GetAllBelow<BuildBridge::ResetAB>(true)) thing->ResetABSyte(type);
}

}  // namespace Game::Logic::Screwdriver
