#include "script/config/boss_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> BossSheets() {
  return TypesOf<ConfBattlePosition, ConfBoss, ConfBossAttr, ConfBossAttrLists, ConfBossSkillList, ConfClanwarBoss,
                 ConfClanwarBossPassiveSkill, ConfFormationPosition, ConfGuildRaidDifficulty, ConfGuildRaidPost,
                 ConfHangupMonsterPosition, FormationSkillAni>();
}

}  // namespace Game::Config
