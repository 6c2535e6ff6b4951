/*
 * Takes the client from its first picture to running scripts. StartUp begins at once, while
 * RestartUp and SwitchServer wait for the login scene; all go through Begin, which keeps the
 * routine in start_. Start waits for the background, checks the data folder, lets Install copy
 * what is lacking, then starts the scripts and asks for the server list. Exceptions from the check
 * and the copy end in OnReadFileError, which like the other failures leads to Fail.
 */
#include "startup/start_up_manager.h"

#include <filesystem>

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "common/settings/player_prefs_ex.h"
#include "common/utils.h"
#include "core/parse.h"
#include "engine/device/application.h"
#include "engine/files/file.h"
#include "engine/files/settings_store.h"
#include "engine/graphics/window.h"
#include "engine/scene/scene.h"
#include "platform/channel.h"
#include "platform/plugin_tool.h"
#include "platform/sdk_manager.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/downloads/file_list.h"
#include "resources/file_system_path.h"
#include "startup/built_in_panel.h"
#include "startup/inner_text.h"
#include "startup/installed_data.h"
#include "startup/login_start_notice.h"
#include "startup/login_video_panel.h"
#include "startup/lua_ctrl.h"
#include "startup/service_manager.h"
#include "startup/start_up_panel.h"
#include "startup/update_manager.h"
#include "ui/adapt_ui_manager.h"
#include "ui/game_ui_manager.h"

namespace Game::Common {
namespace {

// Below the data folder, and in the package.
constexpr const char* kStoreFiles[] = {"script/index",         "script/fragment", "assetbundle/index",
                                       "assetbundle/fragment", "script/data",     "assetbundle/data"};
constexpr const char* kPackageList = "pkglist.txt";

// Names are appended to it as they are, so the path has to end with a separator.
const std::string& DataRoot() {
  return script::LuaCtrl::GetDataRootPath();
}
const char* Name(int type) {
  constexpr const char* kNames[] = {"None", "Full", "Small", "Unpacked"};
  // A negative type turns into a huge index, so 3 gives "Unpacked", while 4 and -1 both give
  // "unknown".
  const auto index = static_cast<std::size_t>(type);
  return index < std::size(kNames) ? kNames[index] : "unknown";
}
void Log(const std::string& text) {
  GameDebugLog::Log("==**==" + text);
}

bool HasAllStores() {
  // Stops at the first missing file, so the log names only that one.
  return std::ranges::all_of(kStoreFiles, [](const char* name) {
    const bool exists = std::filesystem::exists(DataRoot() + name);
    if (!exists) GameDebugLog::Log(DataRoot() + name + " not exist.");
    return exists;
  });
}

/// Whether the data folder lacks something, or the package has newer or other data.
bool NeedsCopy() {
  const Version local = UpdateManager::GetInstance().GetLocalVersion();
  const Version package = UpdateManager::GetInstance().GetPackageVersion();
  const bool isNewer = package > local;
  Log("CheckData IsNewVersionInPackage  =" + core::BoolText(isNewer));
  const std::string list = DataRoot() + kPackageList;
  // Forget is called for a newer package, a missing list or an older list. When only IsCurrent
  // fails it is not, and Install copies the stores that BeginCopy then names.
  if (isNewer || !std::filesystem::exists(list)) {
    InstalledData::Forget();
    return true;
  }
  if (!InstalledData::IsCurrent()) return true;
  // The package is not newer than the local version here, but the list in the folder has a version
  // of its own: with package 1.2 and list 1.1 the data is copied again, with 1.2 in both it is
  // kept.
  FileList listed;
  listed.LoadFileListVersion(list, EFileListType::Client, false);
  GameDebugLog::Log("Local Version :" + listed.version().ToString());
  GameDebugLog::Log("Package Version :" + package.ToString());
  if (package <= listed.version()) return false;
  GameDebugLog::Log("Package Version > LocalVersion  :");
  InstalledData::Forget();
  return true;
}

/// Copies a small file out of the package.
void CopyNow(const std::string& file) {
  GameDebugLog::Log("copy  name = " + file);
  // The plug-in tells of a failure by returning false; the exception carries it out of Install to
  // the catch in Start.
  if (PluginTool::SharedInstance().CopyAssetFromPackageToSdcard(file, DataRoot())) return;
  throw std::runtime_error(file + " of the package cannot be copied into the data folder");
}

// Init has loaded the texts for the device language without a check. This second load, after the
// scripts have started, takes "en" when the language is empty or not supported.
void ReloadTexts() {
  const std::string language = PlayerPrefsEx::GetDeviceLanguage();
  Log("StartUpManager InitInnterText deviceLanuage=" + language);
  InnerText::Init(!language.empty() && Utils::Utils::IsHaveLanuage(language) ? language : "en");
}

/// Makes a first start known to advertisers.
void TrackFirstRun() {
  // The setting keeps first_open from being sent twice; resource_completed is sent on each call.
  if (!engine::SettingsStore::Has("first_open")) {
    SdkUtil::TrackAdjustEvent("first_open");
    engine::SettingsStore::SetInt("first_open", 1);
  }
  SdkUtil::TrackAdjustEvent("resource_completed");
}

}  // namespace

void StartUpManager::Init() {
  const std::string language = PlayerPrefsEx::GetDeviceLanguage();
  Log("StartUpManager Init deviceLanuage=" + language);
  // Loaded before the other steps, so that Fail has words to show.
  InnerText::Init(language);
  FileSystemPath::InitPath(DataRoot(), EPkgType::Full);
  if (!PluginTool::SharedInstance().Init()) GameDebugLog::LogError("Game.Common.PluginTool init failed.");
}

// --- Who starts ---------------------------------------------------------------------------------------------------

void StartUpManager::StartUp() {
  Begin(Launch());
}
void StartUpManager::RestartUp() {
  Log("RestartUp");
  // Nothing starts yet: OnLoadScene begins the start when the login scene has loaded.
  ShowLoginBgPanel([] { Log("RestartUpCallBack"); });
  SceneLoadEnded.Hear<&StartUpManager::OnLoadScene>(this);
}
void StartUpManager::SwitchServer() {
  Log("SwitchServer");
  SceneLoadEnded.Hear<&StartUpManager::OnLoadScene>(this);
}

void StartUpManager::OnLoadScene(int sceneId) {
  Log("OnLoadScene  sceneId = " + std::to_string(sceneId));
  // Other scenes are passed over and the listener stays until Start forgets it. The false keeps a
  // return to the login screen from being tracked as a first run.
  if (sceneId == GlobalDefine::LOGIN_SCENE_ID) Begin(Start(false));
}

/// Who wants to start during a start gets that one.
void StartUpManager::Begin(engine::Routine start) {
  // OnReadFileError uses this handle to stop a start whose copy has failed.
  if (!engine::Routines::IsRunning(start_)) start_ = StartRoutine(std::move(start));
}

// --- The start ----------------------------------------------------------------------------------------------------

engine::Routine StartUpManager::Launch() {
  if (Channel::Is("jp")) co_await ShowNotice();
  ShowLoginBgPanel([] { Log("StartUpCallBack"); });
  // Awaited instead of given to Begin, which would turn it away while this routine is running.
  co_await Start(true);
}

engine::Routine StartUpManager::ShowNotice() {
  const engine::Ptr<engine::SceneObject> notice = GetPanelInstance("tip_jp_startnotice_panel");
  if (CLoginStartNotice* const panel = notice ? notice->Get<CLoginStartNotice>() : nullptr) {
    // Destroying the object empties notice, which ends the wait below.
    panel->OnAnimationFinish = [notice] { notice->Destroy(); };
    while (notice) co_await engine::NextFrame();
  } else {
    // Without the panel or its component no end is reported, so a fixed pause takes its place.
    co_await engine::RealSeconds(5);
    if (notice) notice->Destroy();
  }
}

engine::Routine StartUpManager::Start(bool isFirst) {
  while (background_ && !background_->IsReady()) co_await engine::NextFrame();
  Log("OnAnimationFinish.");
  ShowPanel();
  bool needsCopy = false;
  try {
    const int type = UpdateManager::GetInstance().GetPkgType();
    // Completeness decides only for unpacked data, which is never copied here; for the other types
    // it is logged, and NeedsCopy decides.
    const bool isUnpacked = type == static_cast<int>(EPkgType::Unpacked), isFull = HasAllStores();
    Log(std::string("CheckData pkgType=") + Name(type) + ", IsDataFullExist=" + core::BoolText(isFull));
    if (isUnpacked && !isFull) co_return Fail(InnerTextDefine::FileMissing, "a file of the unpacked data is missing");
    needsCopy = !isUnpacked && NeedsCopy();
    if (needsCopy && !background_) ShowLoginBgPanel({});  // which hears how far the copy is
    if (needsCopy) co_await Install();
  } catch (const std::exception& failure) {
    co_return OnReadFileError(failure.what());
  }
  co_await engine::RealSeconds(0.1f);                         // the panel is seen before the scripts hold up a frame
  SceneLoadEnded.Forget<&StartUpManager::OnLoadScene>(this);  // who wanted to return meanwhile has done so
  // StartScripts has dealt with the failure, and without scripts the server list is not fetched.
  if (!StartScripts()) co_return;
  ServiceManager::GetInstance().DownServerList();
  // Comes after the scripts have started, so a first start that failed is not tracked.
  if (isFirst && needsCopy) TrackFirstRun();
}

/// Copies the package's data: the small tables first, then the large files. What is cut off is made anew by the next
/// start.
engine::Routine StartUpManager::Install() {
  StartUpTip.PushLater(0, InnerText::GetText(InnerTextDefine::CopyData0));
  const std::vector<std::string> stores = InstalledData::BeginCopy();
  for (const std::string& store : stores) {
    CopyNow(store + "/" + FileSystem::INDEX_NAME);
    CopyNow(store + "/" + FileSystem::FRAGMENT_NAME);
  }
  // One store at a time, because the manager holds a single pair of delegates.
  for (const std::string& store : stores) {
    // Shared with the callback, which can outlive this routine when the start is stopped.
    const auto isCopied = std::make_shared<bool>();
    CopySpitFileAsync(store, DataRoot(), [isCopied] { *isCopied = true; }, {});
    while (!*isCopied) co_await engine::NextFrame();
  }
  // The list follows the stores, because NeedsCopy takes its presence and version as signs of what
  // the folder holds. If this throws, EndCopy is not reached.
  CopyNow(kPackageList);
  InstalledData::EndCopy(stores);
}

bool StartUpManager::StartScripts() {
  UpdateManager& updates = UpdateManager::GetInstance();
  // Set after any copy and before the scripts begin, which may read them.
  updates.version = updates.GetLocalVersion();
  updates.resversion = updates.GetLocalResVersion();
  ClearClickEffect.Push();
  try {
    script::LuaCtrl::Init(false);
  } catch (const std::exception& failure) {
    // Whoever stops the client may have interrupted them.
    if (!engine::Application::quitRequested()) Fail(InnerTextDefine::UpgradeFailUnknown, failure.what());
    return false;
  }
  ReloadTexts();
  AssetManager::CreateInstance();
  GameDebugLog::Log("AssetManager.CreateInstance()");
  AutoLoadManager::CreateInstance();
  GameDebugLog::Log("AutoLoadManager.CreateInstance()");
  return true;
}

void StartUpManager::Fail(const char* text, const std::string& reason) {
  GameDebugLog::LogError("the game cannot start: " + reason);
  // The panel is opened before the tip is pushed: OpenPanel empties the tip line and subscribes to
  // StartUpTip, so an earlier tip would be wiped or not heard.
  ShowPanel();
  StartUpTip.Push(InnerText::GetText(text));
  engine::Application::SetExitStatus(1);
  if (!engine::HasWindow()) engine::Application::RequestQuit(1);
}

// --- The panels ---------------------------------------------------------------------------------------------------

void StartUpManager::ShowLoginBgPanel(engine::Delegate<> callback) {
  // A missing background is made, and a ready one is switched off and on to play again. One still
  // on its way just goes on with the new callback, and the earlier caller is not called.
  if (!background_) {
    engine::SceneObject* panel = GetPanelInstance("login_bg_panel");
    if (!panel) panel = &engine::Scene::Create("login_bg_panel");  // better no picture than no game
    background_ = &panel->GetOrAdd<CLoginVideoPanel>();
  } else if (background_->IsReady()) {
    background_->object().SetActive(false);  // its video begins anew, and tells when it is ready
  }
  // Set before the panel is switched on, so that the old callback does not get the new end.
  background_->OnAnimationFinish = std::move(callback);
  background_->object().SetActive(true);
  if (auto* const panels = GameUIManager::Find()) panels->Clear();
}
void StartUpManager::CloseLoginBgPanel() {
  if (!background_) return;
  background_->object().SetActive(false);
  background_->object().Destroy();
  // A Start that waits for the background goes on once this is null, and ReceiverName returns an
  // empty name.
  background_ = nullptr;
}

void StartUpManager::ShowPanel() {
  if (!panel_) {
    engine::SceneObject* const panel = GetPanelInstance("startup_panel");
    panel_ = panel ? panel->Get<CStartUpPanel>() : nullptr;
  }
  // A panel that cannot be made is no error: the start goes on without it, and the next call tries
  // again.
  if (!panel_) return;
  panel_->object().SetActive(true);
  panel_->OpenPanel();
}
void StartUpManager::ClosePanel() {
  if (panel_) panel_->object().DestroyNow();
  panel_ = nullptr;
}
// Does nothing without a panel; unlike ShowPanel, it leaves the tip line as it is.
void StartUpManager::SetActive(bool active) {
  if (panel_) panel_->object().SetActive(active);
}
void StartUpManager::ShowAdaptPanel() {
  AdaptUIManager::GetInstance().Show(AdaptUIManager::kDepth);
}

}  // namespace Game::Common
