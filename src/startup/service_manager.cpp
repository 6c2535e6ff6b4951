/*
 * Finds the server list at startup and hands its addresses to the code that downloads files.
 * Control runs through a chain of callbacks: the configuration comes from the network or from a
 * kept or packaged copy, then the list from one endpoint after another, then the file lists. Ask
 * drives both searches, with a Search shared by its answers and timers, so that one success or a
 * new search silences the rest. config_ must be filled before a list is requested, since the
 * endpoints are read from it at that moment.
 */
#include "startup/service_manager.h"

#include <filesystem>

#include "common/events/notices.h"
#include "common/files/encrypt_util.h"
#include "common/log/game_debug_log.h"
#include "common/state/game_state_manager.h"
#include "common/time/timer_manager.h"
#include "common/utils.h"
#include "core/decode_text.h"
#include "core/parse.h"
#include "core/xml.h"
#include "engine/device/application.h"
#include "engine/files/file.h"
#include "engine/files/packaged_file.h"
#include "engine/files/settings_store.h"
#include "net/net_message_dispatcher.h"
#include "platform/plugin_tool.h"
#include "platform/sdk_manager.h"
#include "resources/assets/res_loader.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/updates/version_manager.h"
#include "resources/web/g_web_loaders.h"
#include "resources/web/http_accessor.h"
#include "startup/inner_text.h"
#include "startup/update_manager.h"
#include "ui/game_ui_manager.h"

namespace Game::Common {
namespace {

constexpr float kSilence = 2;  // seconds, after which the next place is asked as well

std::string InPackage(const std::string& path) {
  return engine::Application::packagePath + "/" + path;
}

/// Where the file lies when the package or the player's data folder holds it; else empty: scripts read no others.
std::string OwnFile(const std::string& path) {
  const std::string& package = engine::Application::packagePath;
  // A packaged address must lie below the package folder: the slash keeps out a neighbour whose
  // name only begins alike, and ".." is refused because it could climb out again. Other paths are
  // tried in the data folder first, then in the package.
  if (engine::IsPackagedAddress(path)) {
    return path.starts_with(package + "/") && path.find("..") == path.npos ? path : "";
  }
  for (const std::string& folder : {engine::Application::dataPath(), package}) {
    const auto inside = path.empty() ? std::nullopt : engine::PathInFolder(folder, path);
    if (inside) return *inside;
  }
  return "";
}

/// The document's root is named as the record. Nothing, and a line in the log, when it cannot be read.
template <class T>
std::optional<T> ReadConfig(const std::string& text) {
  // The record is filled in place but handed out only if the whole read succeeded, so no caller
  // sees half a configuration. The tag check also tells the two kinds apart: a ServerInfoConfig
  // document is refused where a ServerListConfig is wanted.
  std::optional<T> config(std::in_place);
  const bool read = engine::Guard("reading the server configuration", [&] {
    const core::XmlElement root = core::ParseXml(text);
    if (root.tag != engine::SimpleName<T>()) throw core::BadXml("this is a " + root.tag);
    core::ReadChildren(root, *config);
  });
  return read ? config : std::nullopt;
}

void ShowTip(const char* key) {
  StartUpTip.Push(InnerText::GetText(key));
}

Version ParseVersion(const std::string& text) {
  Version version;
  engine::Guard("reading the newest application's version", [&] { version = Version::Parse(text); });
  return version;
}

}  // namespace

void ServiceManager::Init() {
  InitBuiltInServerConfig();
}

bool ServiceManager::IsSafeWay(std::string_view url) {
  return url.starts_with("https://") || url.starts_with("http://127.0.0.1:") || url.starts_with("http://localhost:");
}

// --- Configuration ------------------------------------------------------------------------------------------------

void ServiceManager::InitBuiltInServerConfig() {
  const std::string path = InPackage("Config/ServerListConfig.xml");
  GameDebugLog::Log("InitBuiltInServerConfig:" + path);
  const auto text = LoadXml(path);
  // Replaces config_ as a whole, the two CDN addresses included, which ResetServereListConfig
  // leaves alone. If the file cannot be read, config_ stays as it was.
  if (auto config = text ? ReadConfig<ServerListConfig>(*text) : std::nullopt) {
    config_ = std::move(*config);
    IdentifyRequests();
  } else {
    GameDebugLog::LogError("serverlist config is null");
  }
}

std::optional<std::string> ServiceManager::LoadXml(const std::string& path) const {
  const std::string own = OwnFile(path);
  const auto bytes = own.empty() ? std::nullopt : ResLoader::SyncReadBytesByPath(own);
  return bytes ? std::optional(core::DecodeText(*bytes)) : std::nullopt;
}
void ServiceManager::LoadXmlAsync(const std::string& path, std::function<void(const std::string&)> callback) const {
  GTextLoader& loader = GBaseLoader::Make<GTextLoader>();
  loader.Url = OwnFile(path);
  loader.OnLoadComplete.Add([callback = std::move(callback), &loader](GBaseLoader&) { callback(loader.Text()); });
  loader.Load();
}

std::string ServiceManager::GetVersionCode() const {
  const auto text = LoadXml(InPackage("Config/versioncode.txt"));
  if (!text) {
    GameDebugLog::LogError("Load versionCode failed.");
    return "0";
  }
  const std::string code(core::Trim(*text));
  GameDebugLog::Log("VersionCode." + code);
  return code;
}

std::string ServiceManager::CachePath() const {
  return PluginTool::SharedInstance().PersisitentDataPath() + "ServerInfoConfig.xml";
}

/// The copy of the last good configuration goes only when a better one is there.
void ServiceManager::DownLoadSuccess(const std::string& url, const std::string& content) {
  SDKManager::Trace(TraceEventConst::DownServerListSuccess, "DownLoadSuccess");
  GameDebugLog::Log("ServerList  DownLoadSuccess");
  if (!IsSafeWay(url)) return GameDebugLog::LogError("a configuration needs an encrypted line, not " + url);
  const auto newer = ReadConfig<ServerInfoConfig>(content);
  if (!newer) return;
  // The text is kept as it arrived, only encrypted, so that LoadCachedConfig can read it through
  // the same ReadConfig. A failed write does not stop the new values from being used in this run.
  engine::Guard("keeping the server configuration",
                [&] { engine::ReplaceFile(CachePath(), EncryptUtil::Encrypt(content)); });
  ResetServereListConfig(*newer);
}

bool ServiceManager::LoadCachedConfig() {
  // The result tells whether a copy exists, not whether it could be read. With an unreadable one
  // config_ keeps its present values, and UseKeptConfig goes on with those.
  if (!std::filesystem::exists(CachePath())) return false;
  engine::Guard("reading the kept server configuration", [&] {
    const auto kept = ReadConfig<ServerInfoConfig>(EncryptUtil::Decrypt(engine::ReadFile(CachePath()).value_or("")));
    if (kept) ResetServereListConfig(*kept);
  });
  return true;
}

void ServiceManager::ResetServereListConfig(const ServerInfoConfig& newer) {
  GameDebugLog::Log("ServerList  ResetServereListConfig");
  SDKManager::Trace(TraceEventConst::ResetServerInfo, newer.ServerListListUrl + "|" + newer.httpHeaderIdentification);
  const std::pair<std::string*, const std::string*> replaced[] = {
      {&config_.httpSecret, &newer.httpSecret},
      {&config_.ServerListListUrl, &newer.ServerListListUrl},
      {&config_.ServerListNormalUrl, &newer.ServerListNormalUrl},
      {&config_.ServerListIpUrl, &newer.ServerListIpUrl},
      {&config_.httpHeaderIdentification, &newer.httpHeaderIdentification}};
  // An empty field means no change: if only ServerListIpUrl is filled, the other four stay.
  // HttpAccessor is set afterwards, so that later requests carry the new values.
  for (const auto& [to, from] : replaced) {
    if (!from->empty()) *to = *from;
  }
  IdentifyRequests();
}
void ServiceManager::IdentifyRequests() const {
  HttpAccessor::identification = config_.httpHeaderIdentification;
  HttpAccessor::secret = config_.httpSecret;
}

// --- The way to the server list -----------------------------------------------------------------------------------

/// Of the same thing at several places. The first good answer ends it.
struct ServiceManager::Search {
  int unanswered = 0;
  bool isOver = false;
};

void ServiceManager::BeginSearch() {
  // The old search is marked over before it is dropped, because its timers and pending answers
  // still hold it. They then ask no further place and count as late, so only the search in search_
  // can still be open.
  if (search_) search_->isOver = true;
  search_ = std::make_shared<Search>();
}

void ServiceManager::Ask(const std::string& url, int attempts, Use use, std::function<void()> next) {
  // A step that is called after the last search has ended gets a fresh one; within a chain the
  // next place joins the running search.
  if (!search_ || search_->isOver) BeginSearch();
  const auto search = search_;
  ++search->unanswered;
  // Both the timer and the answer call goOn, and the first to come uses up next. It sits behind a
  // shared pointer because the callbacks are copied and each copy must see it spent. A null next
  // marks the last place.
  const auto goOn = [search, next = std::make_shared<std::function<void()>>(std::move(next))] {
    const auto once = std::exchange(*next, nullptr);
    if (once && !search->isOver) once();
  };
  TimerManager::GetInstance().AddTimerTask(kSilence, kSilence, nullptr, nullptr,
                                           [goOn](const core::Value&) { goOn(); });
  const auto onAnswer = [=](const std::string& content, bool isSuccess) {
    --search->unanswered;
    // This is taken before use runs, because use may itself begin a new search and so end this
    // one.
    const bool isLate = search->isOver;
    if (use(content, isSuccess, isLate)) search->isOver = true;
    // This must come before the count is tested. If the first of two places fails at once,
    // unanswered falls from 1 to 0, goOn asks the second and raises it to 1, and no failure is
    // reported. If the first stays silent for two seconds, both are open at 2, and only the second
    // failure brings 0. The exchange lets a search report its failure once.
    goOn();
    if (search->unanswered == 0 && !std::exchange(search->isOver, true)) GetInstance().OnNoServerList(content);
  };
  HttpAccessorManager::GetInstance().StartRequestGet(url, onAnswer, attempts, false);
}

void ServiceManager::DownServerList() {
  GameDebugLog::Log("DownServerList Start");
  if (!SDKManager::Instance) GameDebugLog::LogError("SDKManager.Instance is null");
  SDKManager::Trace(TraceEventConst::DownServerListStart, "");
  const std::string url = config_.ServerListCDNUrl;
  GameDebugLog::Log("cdnUrl:" + url);
  const std::string start = "DownServerList Start From " + url + " to " + CachePath() + " ";
  GameDebugLog::Log(start);
  SDKManager::Trace(TraceEventConst::DownServerList, start);
  BeginSearch();
  AskForConfig(url, {"DownServerList", "DownServerList  Success", "DownServerList Error :"},
               [] { GetInstance().DownServerListFromBackUrl(); });
}

void ServiceManager::DownServerListFromBackUrl() {
  const std::string url = config_.ServerListCDNUrlBackUp;
  GameDebugLog::Log("DownServerList FromBackUrl Start " + url);
  SDKManager::Trace(TraceEventConst::DownServerListFromBack, url);
  AskForConfig(url,
               {"DownServerListFromBackUrl", "DownServerList FromBackUrl Success", "error  DownServerListFromBackUrl "},
               [] { GetInstance().UseKeptConfig(); });
}

void ServiceManager::AskForConfig(const std::string& url, ConfigLog log, std::function<void()> next) {
  const auto use = [url, log](const std::string& content, bool isSuccess, bool isLate) {
    if (isSuccess) {
      // The configuration must be in place before RequestServerList reads the endpoint. A late
      // success is still kept and used for later requests, but does not start the list again. An
      // answer that DownLoadSuccess turns down also ends the search, and the list is then asked
      // for with the present configuration.
      GetInstance().DownLoadSuccess(url, content);
      if (!isLate) GetInstance().RequestServerList();
      GameDebugLog::Log(log.success);
    } else {
      GameDebugLog::LogError(log.error + content);
      SDKManager::Trace(TraceEventConst::DownServerListFail, log.name);
    }
    return isSuccess;
  };
  Ask(url, 3, use, std::move(next));
}

void ServiceManager::UseKeptConfig() {
  const bool isKept = LoadCachedConfig();
  if (!isKept) InitBuiltInServerConfig();
  RequestServerList();
  GameDebugLog::Log(isKept ? "DownServerList Load From Local" : "DownServerList Load From Apk");
  SDKManager::Trace(isKept ? TraceEventConst::LoadServerListFromLocal : TraceEventConst::LoadServerListFromApk, "");
}

std::string ServiceManager::RequestUrl(const std::string& endpoint) {
  // The endpoint must come without a query of its own, since the "?" is added here.
  return endpoint + "?platform=" + std::to_string(GetOsPlatform()) +
         "&marketChannel=" + std::to_string(GetMarketChannelIDByChannelName()) +
         "&clientVersion=" + UpdateManager::GetInstance().GetPackageVersion().ToString();
}

void ServiceManager::Request(const char* name, const std::string& endpoint, const char* log,
                             std::function<void()> next) {
  GameDebugLog::Log(name);
  SDKManager::Trace(TraceEventConst::RequestServerList, endpoint);
  ShowTip(InnerTextDefine::RequestServerList);
  const auto use = [log, isSafe = IsSafeWay(endpoint)](const std::string& body, bool isSuccess, bool isLate) {
    if (log) GameDebugLog::Log(std::string(log) + body + "    isSuccess =" + core::BoolText(isSuccess));
    ServiceManager& self = GetInstance();
    const auto before = self.list_;
    // A late or failed answer must be turned away before LoadServerList, which could replace the
    // list in use.
    if (isLate || !isSuccess || !self.LoadServerList(body)) return false;
    // LoadServerList also returns true when the body is unreadable but an older list is there.
    // Only a changed pointer shows that this answer supplied the list, so isListSafe_ keeps
    // describing the endpoint from which the list in use came.
    if (self.list_ != before) self.isListSafe_ = isSafe;
    self.LoadServerListSuc();
    return true;
  };
  Ask(RequestUrl(endpoint), 1, use, std::move(next));
}
void ServiceManager::RequestServerList() {
  // The list gets a search of its own, which closes that of the configuration: a place still
  // silent there can no longer trigger the next step.
  BeginSearch();
  Request("RequestServerList", config_.ServerListListUrl, nullptr, [] { GetInstance().RequestNormalServerList(); });
}
void ServiceManager::RequestNormalServerList() {
  Request("RequestNormalServerList", config_.ServerListNormalUrl,
          "OnNormalServerListResponse:", [] { GetInstance().RequestIPServerList(); });
}
void ServiceManager::RequestIPServerList() {
  Request("RequestIPServerList", config_.ServerListIpUrl, "OnIpServerListResponse:", nullptr);
}

void ServiceManager::OnNoServerList(const std::string& body) {
  GameDebugLog::LogError("Get ServerList failed." + body);
  ShowTip(InnerTextDefine::GetServerListFailed);
  const auto closePrompt = [] {
    if (auto* const panels = GameUIManager::Find()) panels->ShowPanel("tip_prompt_panel", false);
  };
  // Confirming starts again from the configuration, not from the list; refusing quits.
  Utils::Utils::ShowConfirmMessage(
      11, [=] { closePrompt(), GetInstance().DownServerList(); },
      [=] { closePrompt(), engine::Application::RequestQuit(); });
}

bool ServiceManager::LoadServerList(const std::string& text) {
  // When the text is unreadable but an older list is there, everything below is applied again from
  // that one.
  if (auto list = ServerZoneList::Load(text)) list_ = std::move(list);
  if (!list_) return false;
  VersionManager::GetInstance().resCompatibleOn = list_->res_compatible_on;
  Net::NetMessageDispatcher::format.isNew = list_->IsUseNewFlag();
  AutoLoadManager::files = {list_->GetResourceServerUrl()};
  AutoLoadManager::olderFiles = {list_->GetCompatibleServerUrl()};
  // Without this test an empty base would give an address without a server, beginning with
  // "/Android/".
  if (!list_->resourceurl_alternative.empty()) {
    AutoLoadManager::files.alternative = list_->GetResourceServerUrlAlternative();
  }
  if (!list_->updateserver_alternative.empty()) {
    AutoLoadManager::olderFiles.alternative = list_->GetCompatibleServerUrlAlternative();
  }
  engine::SettingsStore::Save();
  SetActiveServerID(engine::SettingsStore::GetInt(kServerIdKey));
  return true;
}

bool ServiceManager::AsksForNewerClient() {
  // The caller has made sure of list_. Two conditions together hold the player back: the launcher
  // version is newer than this application, and the package version is below the floor. With a
  // floor of 120, package 119 is stopped and 120 goes on. A floor that is no number counts as 0.
  if (ParseVersion(list_->launcherversion) <= ParseVersion(engine::Application::version)) return false;
  if (VersionManager::GetInstance().GetCurrentPackageVersion() >= GetForceUpdateMinVersion()) return false;
  Utils::Utils::ShowConfirmMessage(
      17,
      [url = list_->launcherUrl] {
        engine::Application::OpenUrl(url);
        engine::Application::RequestQuit();
      },
      [] { engine::Application::RequestQuit(); });
  return true;
}

void ServiceManager::LoadServerListSuc() {
  if (list_ && !AsksForNewerClient()) RequestFileLists();
}
void ServiceManager::RequestFileLists() {
  // This is handed on as the completion step, so that the compatible list, where isCompatible
  // holds, comes before this client's own and the update state comes last.
  const auto requestAll = [] {
    AutoLoadManager::GetInstance().RequestFileList(
        [] { GameStateManager::GetInstance().TranslateTo(GameStateName::STATE_UPDATE); });
  };
  if (!VersionManager::GetInstance().isCompatible()) return requestAll();
  AutoLoadManager::GetInstance().RequestCompatibleFileList(requestAll);
}

}  // namespace Game::Common
