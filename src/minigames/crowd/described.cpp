/*
 * Registers this minigame's two scene component classes with the asset system and ties a check to
 * ConfRoom rows, so that a room with fewer than two checkpoints is reported as a row fault.
 */
#include "assets/class.h"
#include "engine/animation/animation.h"
#include "engine/physics/physics.h"
#include "minigames/crowd/cm_trap_or_door.h"
#include "minigames/crowd/gen_secen_root_node_new.h"
#include "script/config/crowd_runner_sheets.h"
#include "script/config/sheet_check.h"

namespace {

using Game::Config::ConfRoom;

std::vector<script::RowFault> CheckRoom(const script::LuaRow& row) {
  // The cast is sound only because CheckRoom is registered for ConfRoom rows alone.
  if (static_cast<const ConfRoom&>(row).checkpoint_list().size() >= 2) return {};
  return {{"checkpoint_list", "a run has at least two"}};
}

}  // namespace

namespace assets {

void DescribeCrowdRunner() {
  using namespace Game::Logic::CountMasterNew;
  Classes::Add<GenSecenRootNodeNew, CMTrapOrDoor>();
  script::AddRowCheck(script::kRowType<ConfRoom>, CheckRoom);
}

}  // namespace assets
