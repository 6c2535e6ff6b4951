/*
 * Lists the row types of the world-boss and seasonal-boss classes; the span views a static array,
 * so it stays valid.
 */
#include "script/config/world_boss_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> WorldBossSheets() {
  return TypesOf<ConfSummerActivityBoss, ConfSummerBossPassiveSkill, ConfWorldBossEntry, ConfWorldBossEntryNode,
                 ConfWorldBossFormationPosition, ConfWorldBossMonster, ConfWorldBossPassiveSkill>();
}

}  // namespace Game::Config
