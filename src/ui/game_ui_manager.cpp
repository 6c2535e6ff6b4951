#include "ui/game_ui_manager.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "common/objects/game_object_ex.h"
#include "common/utils.h"
#include "engine/clock.h"
#include "engine/device/application.h"
#include "engine/scene/scene.h"
#include "engine/ui/root.h"
#include "resources/asset_manager.h"
#include "resources/auto_load_manager.h"
#include "resources/loader_path_manager.h"
#include "resources/update_conf_data_manager.h"
#include "resources/version_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/panel_sheets.h"
#include "startup/service_manager.h"
#include "ui/ui_main_mask_manager.h"
#include "ui/ui_panel_base.h"
#include "ui/wait_load_ui_manager.h"

namespace Game::Common {
namespace {

constexpr int kNewPackageMessage = 89;

std::string PathOf(const std::string& panelName) {
  return LoaderPathManager::GetAssetPath(panelName, EResourceType::UIPanel);
}

/// Asks the player for a newer package when the panel needs one.
bool NeedsNewPackage(const char* operation, const std::string& panelName) {
  const int required = UpdateConfDataManager::GetInstance().GetVersionByPanelName(panelName);
  if (required <= 0) return false;
  const int current = VersionManager::GetInstance().GetCurrentPackageVersion();
  if (current >= required) return false;
  Utils::Utils::ShowConfirmMessage(kNewPackageMessage, GameUIManager::OnShowPanelSureCallback,
                                   GameUIManager::OnShowPanelCancelCallback);
  GameDebugLog::Log("GameUImanager->" + std::string(operation) + "-> panelName：" + panelName + ",version" +
                    std::to_string(required) + ",curPackageVersion=" + std::to_string(current));
  return true;
}

}  // namespace

void GameUIManager::Init() {
  nextCheckTime_ = engine::Clock::time() + s_CheckFrequency;
  // What downloads ask of panels, unless somebody else answers.
  if (!AutoLoadManager::isPanelVisible) {
    AutoLoadManager::isPanelVisible = [](const std::string& name) { return GetInstance().IsPanelVisible(name); };
    AutoLoadManager::hidePanel = [](const std::string& name) { GetInstance().ShowPanel(name, false); };
  }
}

std::shared_ptr<const Config::ConfUIPanel> GameUIManager::GetPanelInfo(const std::string& name) {
  auto row = script::FindRow<Config::ConfUIPanel>(name);
  if (!row) GameDebugLog::LogError("no panel " + name + ": it has no row in GameConfig/Data/ConfUIPanel.lua");
  return row;
}
std::shared_ptr<const Config::ConfUIGroup> GameUIManager::GetLayerInfo(int groupId) {
  return script::FindRow<Config::ConfUIGroup>(groupId);
}

// --- What callers ask for ---------------------------------------------------------------------------------------

void GameUIManager::ShowPanel(const std::string& panelName, bool active, const std::string& opener,
                              const std::string& closer, Args args) {
  if (NeedsNewPackage("ShowPanel", panelName)) return;
  if (active) {
    WaitLoadUIManager::GetInstance().ShowPanel(panelName, true, opener, closer, std::move(args));
  } else {
    OpenPanel(panelName, false, opener, closer, std::move(args));
  }
}
void GameUIManager::ShowAutoPanel(const std::string& panelName, bool active, const std::string& opener,
                                  const std::string& closer, Args args) {
  if (!NeedsNewPackage("ShowAutoPanel", panelName)) OpenPanel(panelName, active, opener, closer, std::move(args));
}
void GameUIManager::OnShowPanelSureCallback() {
  const auto& servers = ServiceManager::GetInstance().serverZoneList();
  if (servers) engine::Application::OpenUrl(servers->launcherUrl);
}
void GameUIManager::OnShowPanelCancelCallback() {
  GetInstance().ShowPanel("tip_prompt_panel", false);
}

void GameUIManager::OpenPanel(const std::string& panelName, bool active, const std::string& opener,
                              const std::string& closer, Args args) {
  GameDebugLog::Log("GameUImanager->ShowPanel-> panelName：" + panelName);
  const auto row = GetPanelInfo(panelName);
  if (!row) return;
  if (!active) WaitLoadUIManager::GetInstance().Withdraw([&](const std::string& name) { return name == panelName; });
  const UIInfo* const info = FindInfo(panelName);
  if (info && info->active == active) {
    UIPanelBase* const panel = GetPanel(panelName);
    if (!panel || panelArgs_.contains(panelName)) panelArgs_[panelName] = args;  // what waits is out of date
    if (panel) panel->SetParameter(std::move(args));
    return;
  }
  if (active) {
    Push(panelName, *row, opener, closer, args);
  } else {
    Pop(panelName, *row);
  }
}

// --- What is known of each panel ----------------------------------------------------------------------------------

const GameUIManager::UIInfo* GameUIManager::FindInfo(const std::string& panelName) const {
  const auto found = std::ranges::find(infos_, panelName, &UIInfo::name);
  return found == infos_.end() ? nullptr : &*found;
}
int GameUIManager::Record(const std::string& panelName, bool active, const std::string& opener,
                          const std::string& closer) {
  auto info = std::ranges::find(infos_, panelName, &UIInfo::name);
  if (info == infos_.end()) info = infos_.emplace(infos_.end());
  *info = {panelName, active, ++lastRequest_, opener, closer};
  return lastRequest_;
}
bool GameUIManager::IsPanelVisible(const std::string& panelName) const {
  const UIInfo* const info = FindInfo(panelName);
  return info && info->active;
}

UIPanelBase* GameUIManager::GetPanel(const std::string& panelName) const {
  if (panelName.empty()) return nullptr;
  for (const auto& panel : windows_) {
    if (panel && panel->panelName == panelName) return panel.get();
  }
  return nullptr;
}

void GameUIManager::SetPanelArgs(const std::string& panelName, Args args) {
  if (!stack_.empty() && stack_.back()->panelName == panelName) stack_.back()->args = args;
  if (args.empty()) {
    panelArgs_.erase(panelName);
  } else {
    panelArgs_[panelName] = std::move(args);
  }
}

int GameUIManager::GetPanelLayer(const std::string& panelName) const {
  const auto row = GetPanelInfo(panelName);
  if (!row) return 0;
  if (row->paneldepth() != 0) return row->paneldepth();
  const auto group = GetLayerInfo(row->groupid());
  return group ? group->groupdepth() : 0;
}
int GameUIManager::GetPanelDepth(const std::string& panelName) const {
  const UIPanelBase* const panel = GetPanel(panelName);
  return panel ? panel->layer : 0;
}
void GameUIManager::SetPanelDepth(const std::string& panelName, int depth) {
  const engine::Ptr<UIPanelBase> panel = GetPanel(panelName);
  const bool isOpen = IsPanelVisible(panelName);  // then only its depth changes
  if (!isOpen) Record(panelName, true);
  if (!panel) return isOpen ? LoadPanel(panelName, nullptr) : SetPanelActive(panelName, {});
  panel->object().SetActive(true);
  if (!panel) return;
  panel->layer = depth;
  panel->SetDepth(depth);
}

// --- Showing and hiding -------------------------------------------------------------------------------------------

void GameUIManager::Push(const std::string& panelName, const Config::ConfUIPanel& row, const std::string& opener,
                         const std::string& closer, const Args& args) {
  HandleExclusion(panelName, row);
  if (row.stack() > 0) {
    const std::string top = PeekStackPaneName().value_or("");
    if (!top.empty() && row.stack_exclusion() == top) {
      stack_.pop_back();
      if (top == "menu_panel") GameDebugLog::LogError("pop menu_panel ,fromPanelName:" + panelName);
      Record(top, false, "", panelName);
    }
    stack_.push_back(std::make_shared<BaseContext>(BaseContext{panelName, args}));
  }
  Record(panelName, true, opener, closer);
  SetPanelActive(panelName, args);
}

void GameUIManager::Pop(const std::string& panelName, const Config::ConfUIPanel& row) {
  if (!IsPanelVisible(panelName)) return;
  Context below = stack_.empty() ? nullptr : stack_.back();
  if (row.stack() > 0) {
    const std::string top = PeekStackPaneName().value_or("");
    if (top != panelName) {
      return GameDebugLog::LogError("pop: " + panelName + " top:" + top + " panel stack error.");
    }
    stack_.pop_back();
    below = stack_.empty() ? nullptr : stack_.back();
  } else if (below) {  // it returns only when it had made room for this one
    const UIInfo* const info = FindInfo(below->panelName);
    if (info && (info->active || info->closer != panelName)) below = nullptr;
  }
  Record(panelName, false);
  SetPanelActive(panelName, {});
  // Otherwise a hook has opened another panel on it, or closed it.
  if (below && !stack_.empty() && stack_.back() == below) RollBack();
}
void GameUIManager::RollBack() {
  const Context context = stack_.back();
  if (UIPanelBase* const panel = GetPanel(context->panelName)) panel->isBackFromStack = true;
  Record(context->panelName, true);
  SetPanelActive(context->panelName, context->args);
}

void GameUIManager::SetPanelActive(const std::string& panelName, Args args) {
  const UIInfo& info = *FindInfo(panelName);
  if (UIPanelBase* const panel = GetPanel(panelName)) {
    Apply(*panel, info.active, info.request, std::move(args));
  } else if (info.active) {
    SetPanelArgs(panelName, std::move(args));
    LoadPanel(panelName, nullptr);
  } else {
    DisposeAssociated(panelName, false);
  }
}

void GameUIManager::Apply(UIPanelBase& panel, bool active, int request, Args args) {
  const engine::Ptr<UIPanelBase> kept = &panel;
  const std::string name = panel.panelName;
  panelArgs_[name] = std::move(args);  // where a hook may replace them
  UIMainMaskManager::GetInstance().SetMaskWindow(name, active);
  DisposeAssociated(name, active);
  const UIInfo* const info = FindInfo(name);
  if (!kept || !info || info->request != request) return;  // a hook has asked for something else, which was done
  const auto waiting = panelArgs_.extract(name);
  panel.SetParameter(waiting ? waiting.mapped() : Args());
  if (active) {
    panel.Show();
  } else {
    panel.Hide();
  }
}

void GameUIManager::InternalHidePanel(const std::string& panelName, const std::string& closer) {
  Record(panelName, false, "", closer);
  if (UIPanelBase* const panel = GetPanel(panelName)) panel->Hide();
}

// --- Relations ------------------------------------------------------------------------------------------------------

/// The excluded panels count as hidden at once; their objects disappear when the new one appears.
void GameUIManager::HandleExclusion(const std::string& panelName, const Config::ConfUIPanel& row) {
  const auto group = GetLayerInfo(row.groupid());
  if (!group || group->exclusion().empty()) return;
  const auto isExcluded = [&](const std::string& name) {
    const auto other = GetPanelInfo(name);
    return other && std::ranges::any_of(group->exclusion(), [&](int excluded) {
             return excluded != 1 && (excluded == -1 || excluded == other->groupid());  // the lowest screens stay
           });
  };
  for (const std::string& name : VisiblePanels()) {
    const std::string closer = FindInfo(name)->closer;
    if (name == panelName || (!closer.empty() && closer != panelName) || !isExcluded(name)) continue;
    Record(name, false, "", panelName);
    for (UIInfo& each : infos_) {  // what had made room for it does so for the new one
      if (each.closer == name) each.closer = panelName;
    }
  }
}

void GameUIManager::OpenAssociates(const std::string& panelName) {
  const auto row = GetPanelInfo(panelName);
  if (!row || row->associate().empty()) return;
  opening_.push_back(panelName);
  for (const std::string& each : row->associate()) {
    if (std::ranges::find(opening_, each) != opening_.end()) continue;  // two that name each other
    engine::Guard("opening " + each + " with " + panelName, [&] {
      Record(each, true, panelName);
      SetPanelActive(each, {});
    });
  }
  opening_.pop_back();
}

void GameUIManager::DisposeAssociated(const std::string& panelName, bool active) {
  if (active) OpenAssociates(panelName);
  // By index, and each one is looked at anew: hooks may add and remove some.
  for (std::size_t i = 0; i < infos_.size(); ++i) {
    const bool makesRoom = infos_[i].closer == panelName;
    if (!makesRoom && (active || infos_[i].opener != panelName)) continue;
    const std::string name = infos_[i].name;
    const UIPanelBase* const panel = GetPanel(name);
    const bool isSeen = infos_[i].active || (panel && panel->object().activeSelf());
    if (infos_[i].active && !active && IsInStack(name)) {
      Drop(name);
    } else if (isSeen) {
      InternalHidePanel(name, makesRoom && active ? panelName : "");
    }
  }
}

// --- Loading --------------------------------------------------------------------------------------------------------

void GameUIManager::PreLoadPanel(const std::string& panelName, Callback callBack) {
  if (panelName.empty() || GetPanel(panelName)) return;
  if (!FindInfo(panelName)) Record(panelName, false);
  LoadPanel(panelName, std::move(callBack));
}
void GameUIManager::LoadPanelAssets(const std::string& panelName) {
  AssetManager::GetInstance().LoadAsync(PathOf(panelName), nullptr, nullptr, EPriorityLevel::Medium, true);
}

void GameUIManager::LoadPanel(const std::string& panelName, Callback callBack) {
  const auto [load, isNew] = loads_.try_emplace(panelName);
  if (callBack) load->second.callbacks.push_back(std::move(callBack));
  if (!isNew) return;
  const int id = load->second.id = ++lastLoad_;
  const auto finish = [self = engine::Ptr(this), panelName, id](const std::string&, engine::Object* asset) {
    if (self) self->FinishLoad(panelName, id, asset);
  };
  AssetManager::GetInstance().LoadAsync(PathOf(panelName), finish, nullptr, EPriorityLevel::Urgent, true);
}
void GameUIManager::FinishLoad(const std::string& panelName, int id, engine::Object* asset) {
  const auto load = loads_.find(panelName);
  if (load == loads_.end() || load->second.id != id) return;  // forgotten by a reset
  const std::vector<Callback> callbacks = std::move(load->second.callbacks);
  loads_.erase(load);
  OnPanelLoaded(panelName, asset);
  for (const Callback& each : callbacks) engine::Guard("telling that a panel is loaded", each);
}

void GameUIManager::OnPanelLoaded(const std::string& panelName, engine::Object* asset) {
  if (GetPanel(panelName)) return;
  auto* const original = dynamic_cast<engine::SceneObject*>(asset);
  if (!original) {
    GameDebugLog::LogError("OnPanelLoaded asset is null. name:" + panelName);
    return Drop(panelName);
  }
  engine::SceneObject* const instance = GameObjectEx::CreateInstance(original, PathOf(panelName));
  engine::SceneObject& object = instance ? *instance : engine::Scene::Clone(*original);  // it came from elsewhere
  const auto* const root = engine::UI::Root::current();
  object.transform().SetParent(root ? &root->transform() : nullptr, false);
  object.name = panelName;
  object.transform().localPosition = {};
  object.transform().localScale = engine::kOne;
  auto* const panel = object.Get<UIPanelBase>();
  if (!panel) {
    object.Destroy();
    return GameDebugLog::LogError(panelName + " UIPanelBase not exist. pls add LuaUIPanel script.");
  }
  panel->panelName = panelName;
  FillPanelInfo(*panel);
  windows_.emplace_back(panel);
  const auto args = panelArgs_.extract(panelName);
  // A panel that was closed while it loaded is made hidden.
  const UIInfo* const info = FindInfo(panelName);
  const bool active = info && info->active;
  Apply(*panel, active, info ? info->request : Record(panelName, false), args ? args.mapped() : Args());
}

void GameUIManager::Drop(const std::string& panelName) {
  const auto row = GetPanelInfo(panelName);
  if (!row || !IsPanelVisible(panelName)) return;
  if (row->stack() < 1 || PeekStackPaneName() == panelName) return Pop(panelName, *row);
  RemoveFromStack(panelName);
  Record(panelName, false);
  SetPanelActive(panelName, {});  // also ends what had made room for it
}

void GameUIManager::FillPanelInfo(UIPanelBase& panel) {
  const auto row = GetPanelInfo(panel.panelName);
  if (!row) return;
  panel.groupId = row->groupid();
  panel.autoRemove = row->autoremove();
  panel.deleteTime = static_cast<float>(row->deletetime());
  panel.lowHardOnEnable = row->lowhardonenable();
  panel.layer = GetInstance().GetPanelLayer(panel.panelName);
}

// --- The stack ------------------------------------------------------------------------------------------------------

std::optional<std::string> GameUIManager::PeekStackPaneName() const {
  return stack_.empty() ? std::nullopt : std::optional(stack_.back()->panelName);
}
int GameUIManager::GetInStackCount(const std::string& panelName) const {
  return static_cast<int>(
      std::ranges::count_if(stack_, [&](const Context& each) { return each->panelName == panelName; }));
}
void GameUIManager::RemoveFromStack(const std::string& panelName) {
  const auto found = std::ranges::find_if(stack_, [&](const Context& each) { return each->panelName == panelName; });
  if (found != stack_.end()) stack_.erase(found);
}
void GameUIManager::PrintStackInfo() const {
  for (std::size_t i = 0; i < stack_.size(); ++i) {
    GameDebugLog::LogError("index:" + std::to_string(i) + ",panelName:" + stack_[i]->panelName);
  }
}

}  // namespace Game::Common
