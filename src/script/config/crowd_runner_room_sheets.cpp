/*
 * Lists the row types of rooms and pinball objects, including ConfMonsterDoor, which ConfRoom
 * nests.
 */
#include "script/config/crowd_runner_room_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> CrowdRunnerRoomSheets() {
  return TypesOf<ConfMonsterDoor, ConfPinballTableObject, ConfPlayerPosition, ConfRoom>();
}

}  // namespace Game::Config
