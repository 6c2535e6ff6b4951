/*
 * Keeps a list of panel names without duplicates; a name that is hidden and shown again moves to
 * the end.
 */
#include "ui/ui_adapt_fill_panel_manager.h"

#include <algorithm>

#include "ui/game_ui_manager.h"

namespace Game::Common {

void UIAdaptFillPanelManager::SetAdaptPanel(const std::string& panelName, bool isShow) {
  constexpr const char* kFill = "adapt_fill_panel";
  // Keeps the filling panel out of its own list.
  if (panelName == kFill) return;
  if (!isShow) {
    std::erase(showList_, panelName);
  } else if (std::ranges::find(showList_, panelName) == showList_.end()) {
    showList_.push_back(panelName);
  }
  GameUIManager::GetInstance().ShowPanel(kFill, false);
}

}  // namespace Game::Common
