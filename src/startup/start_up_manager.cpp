#include "startup/start_up_manager.h"

#include <filesystem>

#include "common/events/client_event_manager.h"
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

const std::string& DataRoot() {
  return script::LuaCtrl::GetDataRootPath();
}
const char* Name(EPkgType type) {
  constexpr const char* kNames[] = {"None", "Full", "Small", "Unpacked"};
  const auto index = static_cast<std::size_t>(type);
  return index < std::size(kNames) ? kNames[index] : "unknown";
}
void Log(const std::string& text) {
  GameDebugLog::Log("==**==" + text);
}

/// Whether all that the package carries fits on the device, as far as it can be read.
bool HasRoom() {
  std::uintmax_t size = 0;
  engine::Guard("measuring the package", [&] {
    for (const auto& file : std::filesystem::recursive_directory_iterator(engine::Application::packagePath)) {
      if (file.is_regular_file()) size += file.file_size();
    }
  });
  return engine::HasRoom(DataRoot(), size);
}

void ShowTip(const std::string& tip) {
  ClientEventManager::GetInstance().PushEvent(GEStartUITips, {tip});
}

}  // namespace

void StartUpManager::Init() {
  const std::string language = PlayerPrefsEx::GetDeviceLanguage();
  Log("StartUpManager Init deviceLanuage=" + language);
  InnerText::Init(language);
  FileSystemPath::InitPath(DataRoot(), EPkgType::Full);
  if (!PluginTool::SharedInstance().Init()) GameDebugLog::LogError("Game.Common.PluginTool init failed.");
}

// --- The first pictures -------------------------------------------------------------------------------------------

void StartUpManager::StartUp() {
  if (!Channel::Is("jp")) {
    return ShowLoginBgPanel(engine::Bind<&StartUpManager::OnAnimationFinish>(this));
  }
  startNotice_ = GetPanelInstance("tip_jp_startnotice_panel");
  if (CLoginStartNotice* const notice = startNotice_ ? startNotice_->Get<CLoginStartNotice>() : nullptr) {
    notice->OnAnimationFinish = engine::Bind<&StartUpManager::HandleJPStartNotice>(this);
    return;
  }
  startNoticeTimer_ = TimerManager::GetInstance().AddTimerTask(
      5, 5, nullptr, nullptr, VoidDelegateWithObj::While(this, [this](const core::Value&) { HandleJPStartNotice(); }));
}
void StartUpManager::HandleJPStartNotice() {
  if (startNotice_) startNotice_->Destroy();
  ShowLoginBgPanel(engine::Bind<&StartUpManager::OnAnimationFinish>(this));
  TimerManager::GetInstance().RemoveTimerTask(std::exchange(startNoticeTimer_, nullptr));
}

void StartUpManager::ShowLoginBgPanel(engine::Delegate<> callback) {
  if (!background_) {
    engine::SceneObject* panel = GetPanelInstance("login_bg_panel");
    if (!panel) panel = &engine::Scene::Create("login_bg_panel");  // better no picture than no game
    background_ = &panel->GetOrAdd<CLoginVideoPanel>();
  } else if (isRestart_) {
    background_->object().SetActive(false);  // its video begins anew
  }
  background_->OnAnimationFinish = std::move(callback);
  background_->object().SetActive(true);
  if (auto* const panels = GameUIManager::Find()) panels->Clear();
}
void StartUpManager::CloseLoginBgPanel() {
  if (!background_) return;
  background_->object().SetActive(false);
  background_->object().Destroy();
  background_ = nullptr;
}

void StartUpManager::ShowPanel() {
  if (!panel_) {
    engine::SceneObject* const panel = GetPanelInstance("startup_panel");
    panel_ = panel ? panel->Get<CStartUpPanel>() : nullptr;
  }
  if (!panel_) return;
  panel_->object().SetActive(true);
  panel_->OpenPanel();
}
void StartUpManager::ClosePanel() {
  if (panel_) panel_->object().DestroyNow();
  panel_ = nullptr;
}
void StartUpManager::SetActive(bool active) {
  if (panel_) panel_->object().SetActive(active);
}
void StartUpManager::ShowAdaptPanel() {
  AdaptUIManager::GetInstance().Show(AdaptUIManager::kDepth);
}

void StartUpManager::OnAnimationFinish() {
  Log("OnAnimationFinish.");
  ShowPanel();
  try {
    CheckData();
  } catch (const std::exception& failure) {
    Fail(InnerTextDefine::InstallFailed, failure.what());
  }
}

void StartUpManager::Fail(const char* text, const std::string& reason) {
  GameDebugLog::LogError("the game cannot start: " + reason);
  ShowPanel();
  ShowTip(InnerText::GetText(text));
  engine::Application::SetExitStatus(1);
  if (!engine::HasWindow()) engine::Application::RequestQuit(1);
}

// --- The package's data -------------------------------------------------------------------------------------------

void StartUpManager::CheckData() {
  isDataChecked_ = false;
  const auto type = static_cast<EPkgType>(UpdateManager::GetInstance().GetPkgType());
  const bool isFull = IsDataFullExist();
  Log(std::string("CheckData pkgType=") + Name(type) + ", IsDataFullExist=" + core::BoolText(isFull));
  if (type == EPkgType::Unpacked) {
    if (!isFull) return Fail(InnerTextDefine::FileMissing, "a file of the unpacked data is missing");
  } else if (NeedsCopy()) {
    return CopyDataToSD();
  }
  isDataChecked_ = true;
}

bool StartUpManager::IsDataFullExist() const {
  const auto exists = [](const char* name) {
    const bool found = std::filesystem::exists(DataRoot() + name);
    if (!found) GameDebugLog::Log(DataRoot() + name + " not exist.");
    return found;
  };
  return std::ranges::all_of(kStoreFiles, exists);
}

/// Whether the data folder lacks something, or the package has newer or other data.
bool StartUpManager::NeedsCopy() {
  const Version local = UpdateManager::GetInstance().GetLocalVersion();
  const Version package = UpdateManager::GetInstance().GetPackageVersion();
  const bool isNewer = package > local;
  Log("CheckData IsNewVersionInPackage  =" + core::BoolText(isNewer));
  const std::string list = DataRoot() + kPackageList;
  if (isNewer || !std::filesystem::exists(list)) {
    InstalledData::Forget();
    return true;
  }
  if (!InstalledData::IsCurrent()) return true;
  FileList listed;
  listed.LoadFileListVersion(list, EFileListType::Client, false);
  GameDebugLog::Log("Local Version :" + listed.version().ToString());
  GameDebugLog::Log("Package Version :" + package.ToString());
  if (package <= listed.version()) return false;
  GameDebugLog::Log("Package Version > LocalVersion  :");
  InstalledData::Forget();
  return true;
}

/// The tables first, then the large files with the data.
void StartUpManager::CopyDataToSD() {
  ClientEventManager::GetInstance().PushEvent(GEStartUITips, false, 0,
                                              {InnerText::GetText(InnerTextDefine::CopyData0)});
  const bool isReady =
      engine::Guard("making room for the package's data", [this] { copiedStores_ = InstalledData::BeginCopy(); });
  const bool hasTables = isReady && std::ranges::all_of(copiedStores_, [this](const std::string& store) {
                           return CopyFromPackage(store + "/" + FileSystem::INDEX_NAME) &&
                                  CopyFromPackage(store + "/" + FileSystem::FRAGMENT_NAME);
                         });
  if (!hasTables) return OnReadFileError("the data folder cannot be written");
  copiedCount_ = 0;
  CopyNextStore();
}

void StartUpManager::CopyNextStore() {
  CopySpitFileAsync(copiedStores_[copiedCount_], DataRoot(), engine::Bind<&StartUpManager::OnAsyncCopyFileFinish>(this),
                    {});
}

bool StartUpManager::CopyFromPackage(const std::string& file) {
  GameDebugLog::Log("copy  name = " + file);
  return PluginTool::SharedInstance().CopyAssetFromPackageToSdcard(file, DataRoot());
}

std::string StartUpManager::ReceiverName() const {
  return background_ ? background_->object().name : "";
}
void StartUpManager::CopySpitFileAsync(const std::string& folder, const std::string& destPath,
                                       VoidDelegate onCopyFinish, FloatDelegate onProgress) {
  onCopyFinish_ = std::move(onCopyFinish);
  onProgress_ = std::move(onProgress);
  std::filesystem::create_directories(destPath);
  PluginTool::SharedInstance().ThreadCopySpitAssetFromPackageToSdcard(ReceiverName(), folder, destPath, "spit.txt",
                                                                      "data");
}

void StartUpManager::OnAsyncCopyFileFinish() {
  if (++copiedCount_ < copiedStores_.size()) return CopyNextStore();
  const bool isDone = CopyFromPackage(kPackageList) &&
                      engine::Guard("ending the installation", [this] { InstalledData::EndCopy(copiedStores_); });
  if (!isDone) return OnReadFileError("the data folder cannot be written");
  hasCopied_ = isDataChecked_ = true;
}

void StartUpManager::OnReadFileProgress(float progress) {
  onProgress_(progress);
  ClientEventManager::GetInstance().PushEvent(GEStartUIProcess, false, 0, {progress});
}
void StartUpManager::OnCopyDataFinish() {
  std::exchange(onCopyFinish_, nullptr)();
}
void StartUpManager::OnReadFileError(const std::string& text) {
  onCopyFinish_ = nullptr;
  Fail(HasRoom() ? InnerTextDefine::InstallFailed : InnerTextDefine::StorageFreeSizeNotEnough, text);
}
void StartUpManager::OnReadFileEnd() {
  copy_ = nullptr;
  OnCopyDataFinish();
}

// --- The scripts --------------------------------------------------------------------------------------------------

void StartUpManager::OnUpdate() {
  if (!std::exchange(isDataChecked_, false)) return;
  TimerManager::GetInstance().AddTimerTask(
      0.1f, 0.1, nullptr, nullptr,
      VoidDelegateWithObj::While(this, [this](const core::Value&) { OnCheckDataFinish(); }));
}

void StartUpManager::OnCheckDataFinish() {
  Log("OnCheckDataFinish.  m_IsCheckDataFinished =  " + core::BoolText(isDataChecked_) +
      "   m_IsRestart=" + core::BoolText(isRestart_) + "  m_TrackData=" + core::BoolText(hasCopied_));
  isDataChecked_ = false;
  UpdateManager& updates = UpdateManager::GetInstance();
  updates.version = updates.GetLocalVersion();
  updates.resversion = updates.GetLocalResVersion();
  ClientEventManager::GetInstance().PushEvent(GEClearClickEffect);
  try {
    script::LuaCtrl::Init(false);
  } catch (const std::exception& failure) {
    if (engine::Application::quitRequested()) return;  // whoever stops the client may have interrupted them
    return Fail(InnerTextDefine::UpgradeFailUnknown, failure.what());
  }
  const std::string language = PlayerPrefsEx::GetDeviceLanguage();
  Log("StartUpManager InitInnterText deviceLanuage=" + language);
  InnerText::Init(!language.empty() && Utils::Utils::IsHaveLanuage(language) ? language : "en");
  AssetManager::CreateInstance();
  GameDebugLog::Log("AssetManager.CreateInstance()");
  AutoLoadManager::CreateInstance();
  GameDebugLog::Log("AutoLoadManager.CreateInstance()");
  ServiceManager::GetInstance().DownServerList();
  if (!isRestart_ && hasCopied_) TrackFirstRun();
}

void StartUpManager::TrackFirstRun() {
  hasCopied_ = false;
  if (!engine::SettingsStore::Has("first_open")) {
    SdkUtil::TrackAdjustEvent("first_open");
    engine::SettingsStore::SetInt("first_open", 1);
  }
  SdkUtil::TrackAdjustEvent("resource_completed");
}

// --- Again --------------------------------------------------------------------------------------------------------

void StartUpManager::ListenToSceneLoads() {
  const auto handler = engine::Bind<&StartUpManager::OnLoadScene>(this);
  ClientEventManager::GetInstance().UnRegisterEvent(GELoadSceneEnd, handler);
  ClientEventManager::GetInstance().RegisterEvent(GELoadSceneEnd, handler);
}

void StartUpManager::RestartUp() {
  isDataChecked_ = false;
  isRestart_ = true;
  Log("RestartUp");
  ListenToSceneLoads();
  ShowLoginBgPanel(engine::Delegate<>::While(this, [this] {
    Log("RestartUpCallBack");
    isBackgroundReady_ = true;
    CheckRestartFinish();
  }));
}
void StartUpManager::SwitchServer() {
  Log("SwitchServer");
  isDataChecked_ = false;
  isRestart_ = isBackgroundReady_ = true;
  ListenToSceneLoads();
  CheckRestartFinish();
}

void StartUpManager::OnLoadScene(const ClientEvent& event) {
  Log("OnLoadScene  m_IsRestart = " + core::BoolText(isRestart_));
  if (!isRestart_) return;
  const int sceneId = event.GetParameter<int>(0);
  Log("OnLoadScene  sceneId = " + std::to_string(sceneId));
  if (sceneId != GlobalDefine::LOGIN_SCENE_ID) return;
  ClientEventManager::GetInstance().UnRegisterEvent(GELoadSceneEnd, engine::Bind<&StartUpManager::OnLoadScene>(this));
  isSceneLoaded_ = true;
  CheckRestartFinish();
}

void StartUpManager::CheckRestartFinish() {
  Log("CheckRestartFinish " + core::BoolText(isBackgroundReady_) + ", " + core::BoolText(isSceneLoaded_));
  if (!isBackgroundReady_ || !isSceneLoaded_) return;
  isBackgroundReady_ = isSceneLoaded_ = false;
  OnAnimationFinish();
}

}  // namespace Game::Common
