/*
 * Lists the crowd runner's row types as one span.
 */
#include "script/config/crowd_runner_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> CrowdRunnerSheets() {
  // Element rows such as CountMonster_list stand beside the sheets whose list columns hold them,
  // here ConfMonsterFormation.
  return TypesOf<ConfHeroAttribute, ConfHeroAttributeAttList, ConfHeroAttributeModelList, ConfHeroAttributeSkilllList,
                 ConfMonsterDoor, ConfMonsterFormation, ConfMonsterPosition, ConfOrgan, ConfPlayerPosition, ConfRoom,
                 CountMonster_list>();
}

}  // namespace Game::Config
