/*
 * Lists the row types of panels, their groups and nodes, and of arena restrictions.
 */
#include "script/config/panel_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> PanelSheets() {
  return TypesOf<ConfUIGroup, ConfUIMap, ConfUIPanel, ConfUIPanelNode, ConfUpdatePanel, ConfWorldArenaForbid>();
}

}  // namespace Game::Config
