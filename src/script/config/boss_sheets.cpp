/*
 * Gathers the row types for bosses, guild raids and formation skill animations into one list.
 */
#include "script/config/boss_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

// Types that occur as nested rows, such as ConfBossSkillList in ConfBoss, are listed beside those
// that contain them.
std::span<const script::RowType* const> BossSheets() {
  return TypesOf<ConfBoss, ConfBossAttr, ConfBossAttrLists, ConfBossSkillList, ConfClanwarBoss,
                 ConfClanwarBossPassiveSkill, ConfGuildRaidDifficulty, ConfGuildRaidPost, ConfSummerActivityBoss,
                 ConfSummerBossPassiveSkill, ConfWorldBossEntry, ConfWorldBossEntryNode, ConfWorldBossMonster,
                 ConfWorldBossPassiveSkill, FormationSkillAni>();
}

}  // namespace Game::Config
