/*
 * Registers the seven components of the repair game with Classes, and RepairHole::UnLock with
 * Operations, the only one of their methods that is entered there.
 */
#include "assets/class.h"
#include "engine/graphics/camera.h"
#include "engine/scene/operations.h"
#include "minigames/collider_handler_2d.h"
#include "minigames/repair/repair_hole.h"
#include "minigames/repair/repair_parts.h"
#include "minigames/repair/repair_plate.h"
#include "minigames/repair/repair_reset_ab.h"
#include "minigames/repair/screwdriver_controller.h"

namespace assets {

void DescribeRepairGame() {
  using namespace Game::Logic::Screwdriver;
  Classes::Add<ScrewdriverController, RepairLevelController, RepairHole, RepairPiece, RepairPlate, RepairResetAB,
               RepairScrewdriver>();
  engine::Operations::Add<&RepairHole::UnLock>();
}

}  // namespace assets
