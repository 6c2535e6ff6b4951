/*
 * Gathers the row types for buffs and halos into one list, including nested ones such as ConfAttr.
 */
#include "script/config/buff_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> BuffSheets() {
  return TypesOf<ConfAttr, ConfBuff, ConfBuffMaterialNode, ConfBuffNode, ConfBuffPerform, ConfBuffStateAniNode,
                 ConfHalo, ConfHaloAttr, ConfHaloItem>();
}

}  // namespace Game::Config
