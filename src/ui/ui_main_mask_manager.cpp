/*
 * Moves one shared backdrop below the panel that last asked for it, in the style that the panel's
 * config row names. The mask panel itself remembers whom it serves, and SetMaskWindow compares
 * that name when a panel disappears.
 */
#include "ui/ui_main_mask_manager.h"

#include "common/log/game_debug_log.h"
#include "script/config/panel_sheets.h"
#include "ui/game_ui_manager.h"
#include "ui/main_mask_panel.h"

namespace Game::Common {
namespace {

constexpr const char* kMask = "main_mask";
constexpr const char* kMainCity = "zhuchengnew_panel";
constexpr const char* kLoading = "loading_animation_panel";

}  // namespace

CMainMaskPanel* UIMainMaskManager::GetMainMaskPanel() const {
  return dynamic_cast<CMainMaskPanel*>(GameUIManager::GetInstance().GetPanel(kMask));
}
bool UIMainMaskManager::IsPanelVisible(const std::string& panelName) const {
  return GameUIManager::GetInstance().IsPanelVisible(panelName);
}

void UIMainMaskManager::SetMaskWindow(const std::string& panelName, bool active) {
  CMainMaskPanel* const mask = GetMainMaskPanel();
  if (!mask) return;
  if (panelName == kMainCity) {
    // This panel gets no backdrop; its appearance drops the stored picture, unless the loading
    // panel is visible.
    if (active && !IsPanelVisible(kLoading)) mask->ClearScreenShot();
    return;
  }
  const auto row = GameUIManager::GetPanelInfo(panelName);
  if (!row || row->mask_type() == 0) return;
  GameUIManager& panels = GameUIManager::GetInstance();
  if (active) {
    mask->SetMaskPanel(panelName, static_cast<UIMainMaskType>(row->mask_type()));
    panels.ShowPanel(kMask, true);
    // One step below its panel: for layer 200 the mask gets 199.
    panels.SetPanelDepth(kMask, panels.GetPanelLayer(panelName) - 1);
  } else if (mask->maskPanelName() == panelName) {
    GameDebugLog::Log("MainMask Close. " + panelName);
    panels.ShowPanel(kMask, false);
  }
}

}  // namespace Game::Common
