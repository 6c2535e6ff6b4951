/*
 * Lists the row types of formation places; none has a column of nested rows, so no element types
 * appear.
 */
#include "script/config/formation_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> FormationSheets() {
  return TypesOf<ConfBattlePosition, ConfFormationPosition, ConfHangupMonsterPosition, ConfMagicLeaguePositionPassive,
                 ConfWorldBossFormationPosition>();
}

}  // namespace Game::Config
