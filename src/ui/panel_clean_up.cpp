#include <algorithm>
#include <array>

#include "common/events/client_event_manager.h"
#include "common/state/present_map.h"
#include "engine/clock.h"
#include "platform/channel.h"
#include "resources/asset_manager.h"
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
  nextCheckTime_ = now + s_CheckFrequency;
  std::erase_if(windows_, [](const auto& panel) { return !panel; });
  for (std::size_t i = windows_.size(); i-- > 0;) {
    if (i >= windows_.size()) continue;  // a hook has removed others
    UIPanelBase* const panel = windows_[i].get();
    const bool isDue = panel && panel->autoRemove && !panel->object().activeSelf() && now >= panel->closeTime;
    if (isDue && !IsInStack(panel->panelName)) DestroyPanel(panel);
  }
}

void GameUIManager::DestroyPanel(UIPanelBase* panel) {
  if (!panel) return;
  std::erase(windows_, engine::Ptr(panel));
  // What it has made room for stays known: then it returns.
  std::erase_if(infos_, [&](const UIInfo& info) {
    return info.name == panel->panelName && (info.active || info.closer.empty());
  });
  panel->object().DestroyNow();
}
void GameUIManager::DestroyWindows() {
  // Hooks may open others meanwhile, which end as well.
  for (std::size_t left = windows_.size() + kMostClosed; left > 0 && !windows_.empty(); --left) {
    UIPanelBase* const last = windows_.back().get();
    last ? DestroyPanel(last) : windows_.pop_back();
  }
  infos_.clear();
  loads_.clear();
}
void GameUIManager::DestroyAllPanel() {
  DestroyWindows();
  AssetManager::GetInstance().UnloadUnusedAssets(true);
}
void GameUIManager::Clear() {
  ClearStack();
  DestroyWindows();
  ClearStack();  // of what hooks have opened
  if (auto* const assets = AssetManager::Find()) assets->UnloadUnusedAssets(true);
}
void GameUIManager::DestroyAllHidePanel(bool force) {
  for (std::size_t i = windows_.size(); i-- > 0;) {
    UIPanelBase* const panel = i < windows_.size() ? windows_[i].get() : nullptr;
    if (!panel || IsPanelVisible(panel->panelName) || !(panel->autoRemove || force)) continue;
    if (panel->panelName != PkgSetting::NameUIMainMask) DestroyPanel(panel);  // nobody would load that again
  }
}

// --- Closing --------------------------------------------------------------------------------------------------------

bool GameUIManager::IsCanDeleteOnLoading(const std::string& panelName) const {
  static constexpr std::array<std::string_view, 8> kStay = {
      "fps_panel",    "loading_animation_panel", "login_panel",      "skipsite_panel",
      "cinema_panel", "tip_guide_prompt_panel",  "tip_prompt_panel", "blackmask_panel"};
  if (panelName == "main_interface_panel") return presentMap.type != ESceneType::SCENE_TYPE_HANGUP;
  return std::ranges::find(kStay, panelName) == kStay.end();
}
void GameUIManager::CloseAll() {
  ClearStack();
  Names names;
  for (UIInfo& info : infos_) {
    if (!IsCanDeleteOnLoading(info.name)) continue;
    names.push_back(info.name);
    info.opener = info.closer = "";
  }
  WaitLoadUIManager::GetInstance().Withdraw([this](const std::string& name) { return IsCanDeleteOnLoading(name); });
  for (const std::string& name : names) InternalHidePanel(name);
  std::erase_if(stack_, [this](const Context& each) {  // a hook had opened it, and it is closed again
    const UIInfo* const info = FindInfo(each->panelName);
    return !info || (!info->active && info->closer.empty());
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
  for (std::string& name : Accompany()) names.push_back(std::move(name));
  for (const std::string& name : names) ShowPanel(name, true);
}
void GameUIManager::CloseAllPanelCreaterDepth(int depth) {
  Names names;
  for (const UIInfo& info : infos_) {
    if (GetPanelDepth(info.name) > depth) names.push_back(info.name);
  }
  for (const std::string& name : names) ShowPanel(name, false);
}

void GameUIManager::CloseDownTo(const std::string& panelName) {
  for (int i = 0; i < kMostClosed && !stack_.empty() && stack_.back()->panelName != panelName; ++i) {
    const Context top = stack_.back();
    ShowPanel(top->panelName, false);
    if (stack_.empty() || stack_.back() != top) continue;
    stack_.pop_back();  // it was hidden already, and could not close
    if (!stack_.empty()) RollBack();
  }
}
void GameUIManager::ReturnMainUIScene() {
  CloseDownTo(kMainPanel);
  if (!IsPanelVisible(kMainPanel)) ShowPanel(kMainPanel, true);
  ClientEventManager::GetInstance().PushEvent(GEOnReturnZhuCheng);
}
void GameUIManager::ClosePanelBehind(const std::string& panelPath) {
  CloseDownTo(panelPath);
}

void GameUIManager::CancelWaitLoadingPanel(int type, const std::string& path, const LoadComplete& onComplete) {
  if (type == 1) return WaitLoadUIManager::GetInstance().ExitDownLoad();
  if (type == 2) return WaitLoadAvatarManager::GetInstance().ExitDownLoadAvatar(path, onComplete);
  WaitLoadMapManager::GetInstance().ExitDownLoadMap();
}

// --- Questions ------------------------------------------------------------------------------------------------------

std::shared_ptr<const Config::ConfUIMap> GameUIManager::GetConfUIMap(int sceneId) {
  const auto scene = script::FindRow<Config::ConfScene>(sceneId);
  return scene ? script::FindRow<Config::ConfUIMap>(scene->ui_type(), false) : nullptr;
}
bool GameUIManager::CheckSceneUIIsActive() const {
  return std::ranges::all_of(Accompany(),
                             [this](const std::string& name) { return !GetPanelInfo(name) || IsPanelVisible(name); });
}
bool GameUIManager::CheckSceneUI() const {
  return std::ranges::all_of(
      Accompany(), [this](const std::string& name) { return GetPanelInfo(name) && FindInfo(name) && GetPanel(name); });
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
  for (const UIInfo& info : infos_) {
    if (info.active) names.push_back(info.name);
  }
  return names;
}
bool GameUIManager::CheckOnlyPanelOnShow(const std::string& checkPanelName, const Names& ignorePanelNameList) const {
  Names visible = VisiblePanels();
  for (const std::string& ignored : ignorePanelNameList) std::erase(visible, ignored);
  return visible == Names{checkPanelName};
}
bool GameUIManager::CheckOnlyThesePanelOnShow(Names args) const {
  Names visible = VisiblePanels();
  std::erase(visible, kFrameRatePanel);
  return std::ranges::is_permutation(visible, args);
}

}  // namespace Game::Common
