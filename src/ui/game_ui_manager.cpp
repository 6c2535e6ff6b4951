/*
 * Keeps one entry per panel name with what was last asked of it, and brings the panel objects in
 * line with that. ShowPanel and ShowAutoPanel check the package version; OpenPanel then chooses
 * between passing new arguments, Open and Close. These last two go through SetPanelActive, which
 * records the request and lets Settle load, show or hide. Hooks that run meanwhile may ask for
 * more changes, so request numbers and stack contexts are compared afterwards. Entries refer to
 * one another by name, as opener or closer, and a stacked panel returns with its saved arguments.
 */
#include "ui/game_ui_manager.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "common/objects/game_object_ex.h"
#include "common/utils.h"
#include "engine/clock.h"
#include "engine/device/application.h"
#include "engine/scene/scene.h"
#include "engine/ui/root.h"
#include "resources/assets/asset_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "resources/updates/update_conf_data_manager.h"
#include "resources/updates/version_manager.h"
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
  // Zero or less means that the panel sets no requirement. With 12 required, package 11 brings up
  // the message and package 12 passes.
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
}

// Returns null for an unknown name after logging it, so callers have to test the result.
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
  // An opening is handed to WaitLoadUIManager, while a closing goes straight to OpenPanel, which
  // withdraws an opening that is still waiting there.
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
  Entry& entry = Of(panelName);
  if (entry.active == active) {
    // Nothing is shown or stacked again when the state already matches. A panel that is still
    // loading gets these arguments from Settle once it exists.
    entry.args = args;  // what waits is out of date
    if (entry.panel) entry.panel->SetParameter(std::move(args));
  } else if (active) {
    Open(entry, *row, opener, closer, args);
  } else if (const auto top = PeekStackPaneName(); row->stack() > 0 && top != panelName) {
    // A stacked panel can be closed here only from the top. With A below B, closing A is logged
    // and leaves A open until B has gone.
    GameDebugLog::LogError("pop: " + panelName + " top:" + top.value_or("") + " panel stack error.");
  } else {
    Close(entry);
  }
}

// --- What is known of each panel ----------------------------------------------------------------------------------

const GameUIManager::Entry* GameUIManager::Known(const std::string& panelName) const {
  const auto found = std::ranges::find(entries_, panelName, &Entry::name);
  return found == entries_.end() ? nullptr : &*found;
}
// Callers keep the returned reference across calls that may append entries, so `entries_` has to
// be a container whose references survive growth.
GameUIManager::Entry& GameUIManager::Of(const std::string& panelName) {
  const auto found = std::ranges::find(entries_, panelName, &Entry::name);
  if (found != entries_.end()) return *found;
  Entry& entry = entries_.emplace_back();
  entry.name = panelName;
  return entry;
}
// Tells what was last asked for, not what is on screen: true while an open panel still loads, and
// false for an excluded one whose object has yet to disappear.
bool GameUIManager::IsPanelVisible(const std::string& panelName) const {
  const Entry* const entry = Known(panelName);
  return entry && entry->active;
}
UIPanelBase* GameUIManager::GetPanel(const std::string& panelName) const {
  const Entry* const entry = Known(panelName);
  return entry ? entry->panel.get() : nullptr;
}

// The top context is updated too, because RollBack takes its arguments from there and not from the
// entry. Nothing is handed to the panel itself at this point.
void GameUIManager::SetPanelArgs(const std::string& panelName, Args args) {
  if (PeekStackPaneName() == panelName) stack_.back()->args = args;
  Of(panelName).args = std::move(args);
}

// The panel's own depth wins, and 0 stands for unset: a row with 0 in a group of depth 300 gives
// 300. Without a row or a group the result is 0.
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
  Entry& entry = Of(panelName);
  const bool isOpen = entry.active;  // then only its depth changes
  if (!entry.panel) return isOpen ? LoadPanel(entry, nullptr) : SetPanelActive(entry, true);
  if (!isOpen) Request(entry, true);
  entry.panel->object().SetActive(true);
  // Activating the object runs hooks that may have removed the panel, so it is tested again.
  if (!entry.panel) return;
  entry.panel->layer = depth;
  entry.panel->SetDepth(depth);
}

// --- Showing and hiding -------------------------------------------------------------------------------------------

void GameUIManager::Request(Entry& entry, bool active, const std::string& opener, const std::string& closer) {
  // Each request draws a fresh number, even when the state stays the same, so that a Settle under
  // way can tell it has been overtaken. Opener and closer are replaced as well; a caller that
  // wants to keep them must pass them in.
  entry.active = active;
  entry.request = ++lastNumber_;
  entry.opener = opener;
  entry.closer = closer;
}
void GameUIManager::SetPanelActive(Entry& entry, bool active, Args args, const std::string& opener,
                                   const std::string& closer) {
  Request(entry, active, opener, closer);
  // Stored before Settle, which reads them from the entry, either now or after loading.
  entry.args = std::move(args);
  Settle(entry);
}

// An open panel without an object starts loading, and OnPanelLoaded calls back here. Otherwise the
// mask and the related panels are dealt with before the panel itself. The request number read at
// the start shows whether one of those steps made a newer request, in which case this older one
// stops.
void GameUIManager::Settle(Entry& entry) {
  const bool active = entry.active;
  const int request = entry.request;
  if (!entry.panel && active) return LoadPanel(entry, nullptr);
  if (entry.panel) UIMainMaskManager::GetInstance().SetMaskWindow(entry.name, active);
  DisposeAssociated(entry.name, active);
  if (!entry.panel || entry.request != request) return;  // a hook has asked for something else, which was done
  // The parameters go in before Show or Hide so that the panel has them by then, and emptying the
  // entry keeps them from being delivered twice.
  entry.panel->SetParameter(std::exchange(entry.args, {}));
  active ? entry.panel->Show() : entry.panel->Hide();
}

void GameUIManager::Open(Entry& entry, const Config::ConfUIPanel& row, const std::string& opener,
                         const std::string& closer, const Args& args) {
  HandleExclusion(entry, row);
  if (row.stack() > 0) {
    const std::string top = PeekStackPaneName().value_or("");
    // The new panel takes the place of the top one instead of covering it. With A and B stacked,
    // opening C whose `stack_exclusion` is B leaves A and C, so closing C leads back to A.
    if (!top.empty() && row.stack_exclusion() == top) {
      stack_.pop_back();
      if (top == "menu_panel") GameDebugLog::LogError("pop menu_panel ,fromPanelName:" + entry.name);
      // Marks the old top as closed by the new panel; its object stays until DisposeAssociated
      // runs for the new one.
      Request(Of(top), false, "", entry.name);
    }
    // The context holds its own copy of the arguments, since Settle empties those in the entry.
    stack_.push_back(std::make_shared<BaseContext>(BaseContext{entry.name, args}));
  }
  SetPanelActive(entry, true, args, opener.empty() ? entry.opener : opener, closer);
}

// The panel leaves the stack before it is hidden, so hooks already see the stack without it. The
// context then on top is held and compared afterwards to learn whether they changed it.
void GameUIManager::Close(Entry& entry) {
  const bool wasTop = PeekStackPaneName() == entry.name;
  wasTop ? stack_.pop_back() : RemoveFromStack(entry.name);
  const Context top = stack_.empty() ? nullptr : stack_.back();
  // Should it come back, it still goes with its opener.
  SetPanelActive(entry, false, {}, entry.opener);
  if (!top || stack_.empty() || stack_.back() != top) return;  // a hook has opened another panel on it, or closed it
  const Entry& covered = Of(top->panelName);
  const bool hadMadeRoom = !covered.active && !covered.closer.empty();
  // The panel underneath returns if the closed one lay directly on it, or if the one it made room
  // for is no longer open. For example, an unstacked X excludes the stacked A; closing X finds A
  // inactive with closer X, and A is shown again.
  if (wasTop || (hadMadeRoom && !IsPanelVisible(covered.closer))) RollBack();
}
// Needs a stack that is not empty. The local copy of the shared pointer keeps the context alive if
// hooks pop it. A panel that had made room loses its closer, while one that was still active keeps
// it.
void GameUIManager::RollBack() {
  const Context context = stack_.back();
  Entry& entry = Of(context->panelName);
  if (entry.panel) entry.panel->isBackFromStack = true;
  SetPanelActive(entry, true, context->args, entry.opener, entry.active ? entry.closer : "");
}

// Unlike Close, this leaves the stack alone and brings nothing back.
void GameUIManager::InternalHidePanel(Entry& entry, const std::string& closer) {
  Request(entry, false, "", closer);
  if (entry.panel) return entry.panel->Hide();
  DisposeAssociated(entry.name, false);  // what has made room for it waits no longer
}

// --- Relations ------------------------------------------------------------------------------------------------------

/// The excluded panels count as hidden at once; their objects disappear when the new one appears.
void GameUIManager::HandleExclusion(const Entry& entry, const Config::ConfUIPanel& row) {
  // The group's list names the groups to exclude, with -1 matching any group and 1 being skipped:
  // {1, 4} excludes only group 4. A panel that is active but carries a different closer is left
  // alone.
  const auto group = GetLayerInfo(row.groupid());
  if (!group || group->exclusion().empty()) return;
  const auto isExcluded = [&](const std::string& name) {
    const auto other = GetPanelInfo(name);
    return other && std::ranges::any_of(group->exclusion(), [&](int excluded) {
             return excluded != 1 && (excluded == -1 || excluded == other->groupid());  // the lowest screens stay
           });
  };
  for (Entry& other : entries_) {
    const bool canClose = other.active && (other.closer.empty() || other.closer == entry.name);
    if (!canClose || &other == &entry || !isExcluded(other.name)) continue;
    Request(other, false, "", entry.name);
    // If B made room for A and C now excludes A, the closer of B changes from A to C, so Close
    // later judges B by the panel that is really in its way.
    for (Entry& each : entries_) {  // what had made room for it does so for the new one
      if (!each.active && each.closer == other.name) each.closer = entry.name;
    }
  }
}

void GameUIManager::OpenAssociates(const std::string& panelName) {
  const auto row = GetPanelInfo(panelName);
  if (!row || row->associate().empty()) return;
  opening_.push_back(panelName);
  for (const std::string& each : row->associate()) {
    if (std::ranges::find(opening_, each) != opening_.end()) continue;  // two that name each other
    // The associates get this panel as their opener, which is how DisposeAssociated finds them
    // when it closes.
    engine::Guard("opening " + each + " with " + panelName, [&] { SetPanelActive(Of(each), true, {}, panelName); });
  }
  // Has to match the push above, or later openings would skip this name as one still in progress.
  opening_.pop_back();
}

void GameUIManager::DisposeAssociated(const std::string& panelName, bool active) {
  if (active) OpenAssociates(panelName);
  for (Entry& each : entries_) {  // hooks may add some
    // Panels that made room for this one go whether it opens or closes; those it opened go only
    // when it closes. This is worked out before the opener is cleared below.
    const bool goes = each.closer == panelName || (!active && each.opener == panelName);
    // Also counts an entry already marked closed whose object is still active, which is the state
    // HandleExclusion leaves behind.
    const bool isSeen = each.active || (each.panel && each.panel->object().activeSelf());
    if (!active && each.opener == panelName) each.opener.clear();
    if (!goes || !isSeen) continue;
    // A stacked panel goes through Close so that its context is removed and the one beneath can
    // return.
    if (!active && each.active && IsInStack(each.name)) {
      Close(each);
    } else {
      InternalHidePanel(each, each.closer == panelName ? panelName : "");
    }
  }
}

// --- Loading --------------------------------------------------------------------------------------------------------

void GameUIManager::PreLoadPanel(const std::string& panelName, Callback callBack) {
  // Makes no request, so a closed panel is created and then hidden, ready for a later opening.
  if (!panelName.empty() && !GetPanel(panelName)) LoadPanel(Of(panelName), std::move(callBack));
}
void GameUIManager::LoadPanelAssets(const std::string& panelName) {
  AssetManager::GetInstance().LoadAsync(PathOf(panelName), nullptr, nullptr, EPriorityLevel::Medium, true);
}

// One load runs per entry at a time, and further calls just add their callbacks. The completion
// captures the name and load number instead of the entry, and checks that the manager still
// exists.
void GameUIManager::LoadPanel(Entry& entry, Callback callBack) {
  if (callBack) entry.callbacks.push_back(std::move(callBack));
  if (entry.load > 0) return;
  entry.load = ++lastNumber_;
  const auto finish = [self = engine::Ptr(this), name = entry.name, load = entry.load](const std::string&,
                                                                                       engine::Object* asset) {
    if (self) self->FinishLoad(name, load, asset);
  };
  AssetManager::GetInstance().LoadAsync(PathOf(entry.name), finish, nullptr, EPriorityLevel::Urgent, true);
}
void GameUIManager::FinishLoad(const std::string& panelName, int load, engine::Object* asset) {
  Entry& entry = Of(panelName);
  if (entry.load != load) return;  // forgotten by a reset
  // The load mark and the callbacks are cleared first, so a hook or callback can start a new load
  // without mixing with this one. The callbacks run even when the asset turned out to be missing.
  entry.load = 0;
  const std::vector<Callback> callbacks = std::exchange(entry.callbacks, {});
  OnPanelLoaded(panelName, asset);
  for (const Callback& each : callbacks) engine::Guard("telling that a panel is loaded", each);
}

void GameUIManager::OnPanelLoaded(const std::string& panelName, engine::Object* asset) {
  Entry& entry = Of(panelName);
  if (entry.panel) return;
  auto* const original = dynamic_cast<engine::SceneObject*>(asset);
  if (!original) {
    GameDebugLog::LogError("OnPanelLoaded asset is null. name:" + panelName);
    // A panel that cannot load is closed again, which also takes it off the stack and may bring
    // back the one below.
    if (entry.active) Close(entry);
    return;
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
  // The name comes first because FillPanelInfo finds the row by it, and `entry.panel` must be set
  // before Settle, which would otherwise load an open panel again.
  panel->panelName = panelName;
  FillPanelInfo(*panel);
  entry.panel = panel;
  Settle(entry);  // one that was closed while it loaded is made hidden
}

// Copies the sheet's settings onto the panel; without a row the panel keeps the values it came
// with.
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
  // An empty stack gives no value, which compares unequal to every name, even an empty one.
  return stack_.empty() ? std::nullopt : std::optional(stack_.back()->panelName);
}
// The count can exceed one: an excluded panel keeps its place on the stack, and opening it again
// pushes a second context.
int GameUIManager::GetInStackCount(const std::string& panelName) const {
  return static_cast<int>(
      std::ranges::count_if(stack_, [&](const Context& each) { return each->panelName == panelName; }));
}
void GameUIManager::RemoveFromStack(const std::string& panelName) {
  // The search starts at the bottom, so with A, B, A the lower A is removed and B, A remain.
  const auto found = std::ranges::find_if(stack_, [&](const Context& each) { return each->panelName == panelName; });
  if (found != stack_.end()) stack_.erase(found);
}
void GameUIManager::PrintStackInfo() const {
  for (std::size_t i = 0; i < stack_.size(); ++i) {
    GameDebugLog::LogError("index:" + std::to_string(i) + ",panelName:" + stack_[i]->panelName);
  }
}

}  // namespace Game::Common
