/*
 * Lists the row types of monster groups and enhancements, with their nested rows.
 */
#include "script/config/monster_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> MonsterSheets() {
  return TypesOf<ConfMonsterEnhance, ConfMonsterGroup, EnhanceAttrInfo, MonsterInfo>();
}

}  // namespace Game::Config
