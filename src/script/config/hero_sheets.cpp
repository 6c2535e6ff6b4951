/*
 * Supplies the row classes for heroes, their costs and their state animations.
 */
#include "script/config/hero_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> HeroSheets() {
  return TypesOf<ConfCostHero, ConfCostItem, ConfFSMInfo, ConfFSMStateInfo, ConfHero, ConfHeroAttr>();
}

}  // namespace Game::Config
