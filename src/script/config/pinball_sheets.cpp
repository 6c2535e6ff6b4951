/*
 * Lists the two row types of the pinball table: bullets and objects.
 */
#include "script/config/pinball_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> PinballSheets() {
  return TypesOf<ConfPinballTableBullet, ConfPinballTableObject>();
}

}  // namespace Game::Config
