/*
 * Gathers the row types for the collecting game's maps, monsters, NPCs and physical states into
 * one list.
 */
#include "script/config/collecting_game_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> CollectingGameSheets() {
  return TypesOf<ConfCollectingGameMap, ConfCollectingGameMonster, ConfCollectingGameNPC,
                 ConfCollectingGamePhysicalState>();
}

}  // namespace Game::Config
