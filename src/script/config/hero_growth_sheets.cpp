/*
 * Lists the row types of hero attributes and growth.
 */
#include "script/config/hero_growth_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> HeroGrowthSheets() {
  // ConfAttr, used by ConfHeroCalclAttr, comes from buff_sheets.h and is not listed here.
  return TypesOf<ConfAttrs, ConfBlessingLevelUp, ConfCostAttr, ConfHeroCalclAttr, ConfHeroStageSkill, ConfProperty,
                 ConfRace, ConfStage, ConfStar>();
}

}  // namespace Game::Config
