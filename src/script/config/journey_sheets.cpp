/*
 * Supplies the row classes for the journey's map, monsters, figures and node looks.
 */
#include "script/config/journey_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> JourneySheets() {
  return TypesOf<ConfJourneyMap, ConfJourneyMonster, ConfJourneyNPC, ConfJourneyPhysicalState>();
}

}  // namespace Game::Config
