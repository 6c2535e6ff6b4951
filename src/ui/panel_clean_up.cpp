/*
 * Does GameUIManager's work on many panels at once: it removes hidden panels over time, tears
 * everything down, closes panels for a scene change or a return to the main panel, and answers
 * what is shown. State lives in entries_, with one entry to a panel name, and in stack_ for going
 * back. Removal goes through DestroyPanel, while closing goes through InternalHidePanel or
 * ShowPanel. Hooks run in between and may open or close other panels, so several loops first
 * collect what they will act on.
 */
#include <algorithm>
#include <array>
#include <ranges>

#include "common/events/client_event_manager.h"
#include "common/state/present_map.h"
#include "engine/clock.h"
#include "platform/channel.h"
#include "resources/assets/asset_manager.h"
#include "resources/pkg_setting.h"
#include "script/config/lua_data_manager.h"
#include "script/config/panel_sheets.h"
#include "script/config/scene_sheets.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"
#include "ui/wait_load_avatar_manager.h"
#include "ui/wait_load_map_manager.h"
#include "ui/wait_load_ui_manager.h"

/// What GameUIManager does with many panels at once.
namespace Game::Common {
namespace {

constexpr const char* kMainPanel = "menu_panel";
constexpr const char* kFrameRatePanel = "fps_panel";
constexpr int kMostClosed = 1000;  // at one go; hooks may open as many as are closed

/// The panels that come with the present scene; empty when it has none.
GameUIManager::Names Accompany() {
  const auto map = GameUIManager::GetConfUIMap(presentMap.sceneId);
  return map ? map->accompany() : GameUIManager::Names();
}

}  // namespace

// --- Removal --------------------------------------------------------------------------------------------------------

void GameUIManager::UpdateFrame(float) {
  const float now = engine::Clock::time();
  if (now < nextCheckTime_) return;
  // Counted from now and not from the last due time, so a long pause brings one check and no
  // series of them.
  nextCheckTime_ = now + s_CheckFrequency;
  for (const Entry& each : entries_ | std::views::reverse) {
    UIPanelBase* const panel = each.panel.get();
    const bool isDue = panel && panel->autoRemove && !panel->object().activeSelf() && now >= panel->closeTime;
    // A panel on the stack is kept even when its time is up, as going back may show it again.
    if (isDue && !IsInStack(each.name)) DestroyPanel(panel);
  }
}

void GameUIManager::DestroyPanel(UIPanelBase* panel) {
  if (!panel) return;
  Entry& entry = Of(panel->panelName);
  // Should it come back, it still goes with its opener; a hidden one still returns when its closer closes.
  Request(entry, false, entry.opener, entry.active ? "" : entry.closer);
  // Cleared before the object goes, so that code run by its destruction no longer finds the panel
  // through the entry.
  entry.panel = nullptr;
  panel->object().DestroyNow();
}
void GameUIManager::DestroyPanels() {
  // The limit ends the loop even if hooks keep opening panels.
  for (int round = 0; round < 10; ++round) {  // hooks may open others meanwhile, which end as well
    for (const Entry& each : entries_ | std::views::reverse) DestroyPanel(each.panel.get());
  }
  // DestroyPanel does nothing for an entry without a panel, so requests, load marks and callbacks
  // left on such entries are cleared here.
  for (Entry& each : entries_) {
    Request(each, false);
    each.load = 0;
    each.callbacks.clear();
  }
}
void GameUIManager::DestroyAllPanel() {
  DestroyPanels();
  AssetManager::GetInstance().UnloadUnusedAssets(true);
}
void GameUIManager::Clear() {
  ClearStack();
  DestroyPanels();
  ClearStack();  // of what hooks have opened
  // Find may give null, so clearing also works when there is no asset manager.
  if (auto* const assets = AssetManager::Find()) assets->UnloadUnusedAssets(true);
}
void GameUIManager::DestroyAllHidePanel(bool force) {
  for (const Entry& each : entries_ | std::views::reverse) {
    // Unlike UpdateFrame this asks neither for the closing time nor for the stack. With force,
    // panels without autoRemove go as well.
    if (!each.panel || each.active || !(each.panel->autoRemove || force)) continue;
    if (each.name != PkgSetting::NameUIMainMask) DestroyPanel(each.panel.get());  // nobody would load that again
  }
}

// --- Closing --------------------------------------------------------------------------------------------------------

bool GameUIManager::IsCanDeleteOnLoading(const std::string& panelName) const {
  static constexpr std::array<std::string_view, 8> kStay = {
      "fps_panel",    "loading_animation_panel", "login_panel",      "skipsite_panel",
      "cinema_panel", "tip_guide_prompt_panel",  "tip_prompt_panel", "blackmask_panel"};
  // Depends on the scene: it stays in one of type SCENE_TYPE_HANGUP and may go in any other.
  if (panelName == "main_interface_panel") return presentMap.type != ESceneType::SCENE_TYPE_HANGUP;
  return std::ranges::find(kStay, panelName) == kStay.end();
}
void GameUIManager::CloseAll() {
  ClearStack();
  // Collected first, as the hiding below runs hooks. The pointers are held across those hooks, so
  // entries_ must not move its elements when it grows.
  std::vector<Entry*> present;
  for (Entry& each : entries_) {
    if (!IsCanDeleteOnLoading(each.name)) continue;
    // Cut for all of them before the first is hidden; otherwise closing one could bring back a
    // panel that it had hidden.
    each.opener = each.closer = "";
    if (each.active || each.panel) present.push_back(&each);
  }
  // Panels still waiting for a download are withdrawn by the same rule, or they would open after
  // everything was closed.
  WaitLoadUIManager::GetInstance().Withdraw([this](const std::string& name) { return IsCanDeleteOnLoading(name); });
  for (Entry* const each : present) InternalHidePanel(*each);
  std::erase_if(stack_, [this](const Context& each) {  // a hook had opened it, and it is closed again
    const Entry& entry = Of(each->panelName);
    // A panel that has a closer stays on the stack, since it is hidden only until that one closes.
    return !entry.active && entry.closer.empty();
  });
}
void GameUIManager::CloseAllUIAndOpenHud() {
  CloseAll();
  Names names;
  if (presentMap.isFight) names = {"head_name_panel", "phb_hpbar_panel"};
  if (presentMap.type != ESceneType::SCENE_TYPE_LOGIN) {
    names.insert(names.end(), {"click_ui_effect_panel", "message_panel"});
    if (Channel::Is("vn")) names.push_back("vietnam_commonprompt_panel");
  }
  // The scene's own panels come last, and the loop below asks for them in this order.
  for (std::string& name : Accompany()) names.push_back(std::move(name));
  for (const std::string& name : names) ShowPanel(name, true);
}
void GameUIManager::CloseAllPanelCreaterDepth(int depth) {
  Names names;
  // Names are gathered first because ShowPanel may change the entries. A panel at exactly the
  // given depth stays open.
  for (const Entry& each : entries_) {
    if (GetPanelDepth(each.name) > depth) names.push_back(each.name);
  }
  for (const std::string& name : names) ShowPanel(name, false);
}

void GameUIManager::CloseDownTo(const std::string& panelName) {
  // With A, B, C on the stack and A asked for, C and B are closed and the loop stops at A. If the
  // name is not on the stack, everything on it is closed.
  for (int i = 0; i < kMostClosed && !stack_.empty() && stack_.back()->panelName != panelName; ++i) {
    const Context top = stack_.back();
    ShowPanel(top->panelName, false);
    // If the top has changed, the call above has already dealt with it. If the same place is still
    // there, it is taken off by hand and the one below is brought back, or the loop would stay on
    // it until the limit.
    if (stack_.empty() || stack_.back() != top) continue;
    stack_.pop_back();  // it was hidden already, and could not close
    if (!stack_.empty()) RollBack();
  }
}
void GameUIManager::ReturnMainUIScene() {
  CloseDownTo(kMainPanel);
  // Needed when the main panel was not on the stack, or lies there but is not visible.
  if (!IsPanelVisible(kMainPanel)) ShowPanel(kMainPanel, true);
  ClientEventManager::GetInstance().PushEvent(GEOnReturnZhuCheng);
}
void GameUIManager::ClosePanelBehind(const std::string& panelPath) {
  CloseDownTo(panelPath);
}

void GameUIManager::CancelWaitLoadingPanel(int type, const std::string& path, const LoadComplete& onComplete) {
  if (type == 1) return WaitLoadUIManager::GetInstance().ExitDownLoad();
  if (type == 2) return WaitLoadAvatarManager::GetInstance().ExitDownLoadAvatar(path, onComplete);
  // Any type other than 1 and 2 ends the map download.
  WaitLoadMapManager::GetInstance().ExitDownLoadMap();
}

// --- Questions ------------------------------------------------------------------------------------------------------

std::shared_ptr<const Config::ConfUIMap> GameUIManager::GetConfUIMap(int sceneId) {
  const auto scene = script::FindRow<Config::ConfScene>(sceneId);
  return scene ? script::FindRow<Config::ConfUIMap>(scene->ui_type(), false) : nullptr;
}
bool GameUIManager::CheckSceneUIIsActive() const {
  // A panel without info is passed over here, whereas CheckSceneUI below fails on it. Both are
  // true for a scene without such panels.
  return std::ranges::all_of(Accompany(),
                             [this](const std::string& name) { return !GetPanelInfo(name) || IsPanelVisible(name); });
}
bool GameUIManager::CheckSceneUI() const {
  // Asks only that the panels exist; hidden ones count too.
  return std::ranges::all_of(Accompany(),
                             [this](const std::string& name) { return GetPanelInfo(name) && GetPanel(name); });
}
void GameUIManager::RefreshUI() {
  for (const std::string& name : Accompany()) {
    if (!GetPanelInfo(name)) return;
    UIPanelBase* const panel = IsPanelVisible(name) ? GetPanel(name) : nullptr;
    if (panel) panel->Refresh();
  }
}

GameUIManager::Names GameUIManager::VisiblePanels() const {
  Names names;
  for (const Entry& each : entries_) {
    if (each.active) names.push_back(each.name);
  }
  return names;
}
bool GameUIManager::CheckOnlyPanelOnShow(const std::string& checkPanelName, const Names& ignorePanelNameList) const {
  Names visible = VisiblePanels();
  for (const std::string& ignored : ignorePanelNameList) std::erase(visible, ignored);
  // Exactly this one panel must be left, so the answer is false when nothing is visible, and also
  // when the panel itself is on the ignore list.
  return visible == Names{checkPanelName};
}
bool GameUIManager::CheckOnlyThesePanelOnShow(Names args) const {
  Names visible = VisiblePanels();
  std::erase(visible, kFrameRatePanel);
  // Order does not matter, but the names must match one for one. The frame rate panel is already
  // taken out, so naming it in args makes this false.
  return std::ranges::is_permutation(visible, args);
}

}  // namespace Game::Common
