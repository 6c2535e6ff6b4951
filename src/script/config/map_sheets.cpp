/*
 * Gathers the row types of maps into one list: the map sheet itself and the rows that are nested
 * in its columns.
 */
#include "script/config/map_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> MapSheets() {
  return TypesOf<ConfFishArea, ConfFishAreas, ConfMap, ConfMapArea, ConfMapAreas, ConfMapPolygonPoint,
                 ConfMapPolygonPoints, ConfSecureAarea, ConfSecureAareas, ConfSoundArea, ConfSoundAreas, Creator,
                 Creatures, PBTransFerPoint, Position, TransferId>();
}

}  // namespace Game::Config
