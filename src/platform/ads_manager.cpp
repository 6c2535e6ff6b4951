/*
 * Downloads videos, records them in an index file and answers the scripts, and notes the ad units
 * that the advertising service announces. A request becomes a coroutine that waits while a
 * background task fetches the file; the two share the stream and an atomic outcome. New entries go
 * to the end of the index, so its order is that of age, and InitVideo rebuilds the lists from it.
 * Init has to set videopath first, since the paths of the index and the videos start with it.
 */
#include "platform/ads_manager.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "common/common_utils.h"
#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/settings/player_prefs_ex.h"
#include "common/time/game_coroutine.h"
#include "core/parse.h"
#include "engine/background.h"
#include "engine/device/application.h"
#include "engine/files/file.h"
#include "engine/web/http_stream.h"
#include "platform/sdk_manager.h"
#include "platform/vell_settings.h"
#include "resources/updates/version_manager.h"
#include "rpc/json.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/host/call_list.h"
#include "script/host/lua_instance.h"

namespace Game::Common {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";

/// Entries become names of files: one that leads elsewhere is none.
bool IsEntry(std::string_view entry) {
  // The length is given because the set contains a zero character, at which a plain literal would
  // end. Line breaks are refused since the index holds one entry per line.
  return !entry.empty() && entry.find_first_of(std::string_view("/\\\0\r\n", 5)) == entry.npos;
}
/// The language id behind the first "_"; nothing when there is none.
std::optional<int> LanguageOf(std::string_view entry) {
  const std::size_t start = entry.find('_');
  if (start == entry.npos) return std::nullopt;
  // "opening_3" has its "_" at 7 and no second one, so the length is huge and substr cuts it to
  // the rest, "3". In "opening_3_x" the second "_" is at 9, and 9 - 7 - 1 leaves one character,
  // again "3".
  return core::TryParseNumber<int>(entry.substr(start + 1, entry.find('_', start + 1) - start - 1));
}

bool Has(const AdsManager::Names& names, const std::string& name) {
  return std::ranges::find(names, name) != names.end();
}

std::string Member(const core::Map& map, const char* name) {
  const core::Value* const value = map.Find(name);
  return value && !value->isNil() ? value->ToString() : "";
}

constexpr std::size_t kLargest = 512 << 20;  // bytes of a video

/// Reads the answer into a file of its own, which takes the video's name once it is whole. Runs in the background.
void Fetch(engine::HttpStream& stream, const std::string& path) {
  const engine::HttpAnswer& answer = stream.Answer();
  if (!answer.succeeded()) throw engine::HttpFailure("the server answers " + std::to_string(answer.status));
  static std::atomic<int> count = 0;
  const std::string own = path + "." + std::to_string(++count);  // two may be on the way for one video
  fs::create_directories(fs::path(path).parent_path());
  try {
    engine::FileWriter file(own);
    std::string buffer(1 << 16, '\0');
    while (const std::size_t size = stream.Read(buffer.data(), buffer.size())) {
      file.Write(std::string_view(buffer).substr(0, size));
    }
    // Comes before the rename, so that the video's name does not appear while bytes are still held
    // back in the writer.
    file.Flush();
    fs::rename(own, path);
  } catch (...) {
    fs::remove(own);
    throw;
  }
}

void LogPlacement() {
  const int id = core::TryParseNumber<int>(VellSdkUtil::LkGameId()).value_or(0);
  GameDebugLog::Log("AdsManager:Init gameID:" + std::to_string(id));
  if (!script::LuaInstance::HasInstance() || !script::LuaInstance::Instance().Get()) return;
  const auto placement = script::FindRow<Config::ConfAdsPlacement>(id, false);
  // Gives an empty text when the row is missing or its list is too short.
  const auto unit = [&](std::size_t index) {
    const bool isListed = placement && index < placement->android_param_list().size();
    const auto entry = isListed ? placement->android_param_list()[index] : nullptr;
    return entry ? entry->param() : std::string();
  };
  GameDebugLog::Log("Ads Placement ID 1:" + unit(0) + ", 2:" + unit(1));
}

}  // namespace

void AdsManager::Init() {
  engine::Guard("reading the ad placements", LogPlacement);
  LanguageChanged.Hear<&AdsManager::OnLanguageChangedEvent>(this);
  videopath = engine::Application::dataPath() + "/AdsVideo/";
  GameDebugLog::Log("AdsManager:Init videopath:" + videopath);
  isAdsInited = false;
}
// Cancel takes the download out of the list, which is what ends this loop.
void AdsManager::OnDestroy() {
  while (!downloads_.empty()) Cancel(downloads_.back());
  MonoSingleton::OnDestroy();
}

void AdsManager::OnAdvertisingCommon(const std::string& json) {
  const core::Map notice = com::zemo::common::Json::ParseObject(json);
  const std::string name = Member(notice, "callback_function_name");
  if (name == "onAdvertisingInited") {
    SDKManager::Trace(TraceEventConst::ADInited, "ADInitedSuccess");
    GameDebugLog::Log("AdMobManager-onAdvertisingInited:ad_platform:" + Member(notice, "ad_platform"));
    isAdsInited = IsClickPlayAds = false;
  } else if (name == "onAdLoaded") {
    const std::string unit = Member(notice, "adunitId");
    GameDebugLog::Log("AdMobManager-onAdLoaded:ad_duty:" + Member(notice, "ad_duty") + " adunitIda:" + unit);
    AddAdsID(unit);
    IsClickPlayAds = false;
  } else if (name == "onShowGDPRFailed") {
    GameDebugLog::Log("Show GDPR failed or not Euro ip");
  } else if (name == "onShowGDPRSuccess") {
    GameDebugLog::Log("Show GDPR success");
  }
}
// A unit announced twice keeps its first place, so GetLoadedAdsCount counts different units.
void AdsManager::AddAdsID(const std::string& adUnitId) {
  if (!Has(AdsloadedList, adUnitId)) AdsloadedList.push_back(adUnitId);
}

AdsManager::Names AdsManager::ReadIndex() const {
  Names entries;
  std::istringstream lines(engine::ReadFile(IndexPath()).value_or(""));
  for (std::string line; std::getline(lines, line);) {
    // The mark is there when WriteIndex made the file, but not when the first download created it
    // by appending. Of equal lines the first one stands.
    if (line.starts_with(kByteOrderMark)) line.erase(0, kByteOrderMark.size());
    if (line.ends_with('\r')) line.pop_back();
    if (!IsEntry(line) || Has(entries, line)) continue;
    GameDebugLog::Log("Read File:" + line);
    entries.push_back(line);
  }
  return entries;
}
void AdsManager::WriteIndex(const Names& entries) const {
  std::string text(kByteOrderMark);
  for (const std::string& entry : entries) {
    GameDebugLog::Log("Save Video File：" + entry);
    text += entry + "\n";
  }
  engine::ReplaceFile(IndexPath(), text);
}

void AdsManager::InitLoadVideo(int keepCount, int countdown) {
  keepCount_ = keepCount;
  countdown_ = countdown;
  InitVideo();
}
// Empties the offered videos too: a stored video is offered again only after LoadAdsByVideo has
// asked for it. An entry without a language id stays in the index but enters no list.
void AdsManager::InitVideo() {
  curVideoList_.clear();
  videoLoadedDic.clear();
  for (const std::string& entry : ReadIndex()) {
    if (const auto language = LanguageOf(entry)) videoLoadedDic[*language].push_back(entry);
  }
  for (const std::string& entry : GetLoadedVideoToLang()) GameDebugLog::Log("read videoname:" + entry);
}

int AdsManager::GetLanguageId() {
  // Looked up on first use and kept; a result below 1 is looked up again at the next call.
  if (languageId_ < 1) languageId_ = CommonUtils::GetLanguageId(PlayerPrefsEx::language());
  return languageId_;
}
void AdsManager::OnLanguageChangedEvent(const core::Value& /*name*/, int id) {
  languageId_ = id;
  GameDebugLog::Log("Switch language finished, languageid:" + std::to_string(languageId_));
  InitVideo();
}

AdsManager::Names AdsManager::GetLoadedVideoToLang() const {
  // The cast is needed because GetLanguageId may store the id it looks up.
  const auto found = videoLoadedDic.find(const_cast<AdsManager*>(this)->GetLanguageId());
  return found == videoLoadedDic.end() ? Names() : found->second;
}
AdsManager::Names AdsManager::GetLoadingVideoList() const {
  Names names;
  for (const auto& download : downloads_) {
    // A late download is left out, so the same video can be asked for again while it still runs;
    // OnDownloaded sorts out the two.
    if (!download->isLate) names.push_back(download->entry);
  }
  return names;
}

// Asking for "opening" in language 3 looks for "opening_3". A stored video is reported at once.
// One that is already loading gets no answer of its own, as the running download will report.
void AdsManager::LoadAdsByVideo(const std::string& videoName, const std::string& url, bool isInit) {
  const std::string entry = videoName + "_" + std::to_string(GetLanguageId());
  if (!IsEntry(entry)) {
    GameDebugLog::LogError("this cannot be the name of a video: " + entry);
    return TellFailure(entry, isInit);
  }
  if (Has(GetLoadedVideoToLang(), entry)) {
    if (!Has(curVideoList_, entry)) curVideoList_.push_back(entry);
    GameDebugLog::Log("Exist Load Succeed");
    script::CallIfPresent("AdsManager.onLoadAdsSucceedByVideo", {entry});
    return;
  }
  if (Has(GetLoadingVideoList(), entry)) return GameDebugLog::Log("Loading ....");
  if (videopath.empty()) return GameDebugLog::Log("AdsManager.LoadAdsByVideo videopath is null");
  auto download = std::make_shared<Download>();
  download->entry = entry;
  download->isInit = isInit;
  // Listed before the routine starts, because the routine removes it from the list when it ends.
  downloads_.push_back(latest_ = download);
  download->routine = GameCoroutine::GetInstance().StartRoutine(DownloadAndSave(download, url));
}

// Both arguments are taken by value, since the coroutine runs on after the caller's own are gone.
// The manager may go during the wait, so self is tested before members are used again.
engine::Routine AdsManager::DownloadAndSave(std::shared_ptr<Download> download, std::string url) {
  const engine::Ptr<AdsManager> self = this;
  const std::string path = PathOf(download->entry);
  GameDebugLog::Log("download " + path);
  download->countdown =
      TimerManager::GetInstance().AddTimerTask(1, countdown_, nullptr, nullptr, [self, download](const core::Value&) {
        if (self) self->OnCountdownOver(*download);
      });
  const bool begins = engine::Guard("asking for " + path, [&] {
    download->stream = std::make_shared<engine::HttpStream>(engine::HttpCall{.address = url, .largest = kLargest});
    engine::RunInBackground(
        [stream = download->stream, outcome = download->outcome, path](const std::stop_token& stop) {
          // A request to stop aborts the stream, so that a Read in progress need not run to its
          // end.
          const std::stop_callback end(stop, [&] { stream->Abort(); });
          *outcome = engine::Guard("downloading " + path, [&] { Fetch(*stream, path); }) ? 1 : -1;
        });
  });
  // No task will set the outcome in this case, and the wait below would never end.
  if (!begins) *download->outcome = -1;
  co_await engine::Until{[&] { return *download->outcome != 0; }};
  if (!self) co_return;
  TimerManager::GetInstance().RemoveTimerTask(download->countdown);
  std::erase(self->downloads_, download);
  if (*download->outcome > 0) {
    self->OnDownloaded(*download);
  } else {
    GameDebugLog::LogError("the video did not come\n" + url);
    // A late download has already told the scripts of its failure.
    if (!download->isLate) TellFailure(download->entry, download->isInit);
  }
}

void AdsManager::OnDownloaded(const Download& download) {
  // Goes through a copy because Cancel erases from downloads_. The finished download has left the
  // list before, so it does not cancel itself.
  for (const auto& again : std::vector(downloads_)) {  // asked for after the countdown
    if (again->entry == download.entry) Cancel(again);
  }
  if (Has(GetLoadedVideoToLang(), download.entry) || Has(curVideoList_, download.entry)) return;
  GameDebugLog::Log("NewVideo Load Succeed");
  curVideoList_.push_back(download.entry);
  videoLoadedDic[GetLanguageId()].push_back(download.entry);
  // Appending makes it the newest entry, the last that DeleteVideo would drop.
  std::ofstream(IndexPath(), std::ios::app) << download.entry << "\n";
  script::CallIfPresent("AdsManager.onLoadAdsSucceedByVideo", {download.entry});
}
void AdsManager::OnCountdownOver(Download& download) {
  GameDebugLog::Log("Countdown over");
  download.isLate = true;  // it goes on, and may still succeed
  TellFailure(download.entry, download.isInit);
}
void AdsManager::TellFailure(const std::string& entry, bool isInit) {
  script::CallIfPresent("AdsManager.onLoadAdsFailedByVideo", {entry, isInit});
}

// Scripts hear nothing of a cancelled download. Its routine is stopped along with the stream, or
// it would take the abort for a failure and report it.
void AdsManager::Cancel(std::shared_ptr<Download> download) {
  if (!std::erase(downloads_, download)) return;  // it has ended
  engine::Routines::Stop(download->routine);
  if (download->stream) download->stream->Abort();
  // Find may give null, as when the timers are gone before this manager is destroyed.
  if (auto* const timers = TimerManager::Find()) timers->RemoveTimerTask(download->countdown);
}

void AdsManager::DeleteVideo() {
  GameDebugLog::Log("DeleteVideo");
  Names kept = ReadIndex();
  // With no count to keep or an empty index nothing is deleted; the lists are only read anew.
  if (keepCount_ < 1 || kept.empty()) return InitVideo();
  // Of 8 entries with 5 to keep, the first 3 go. With 3 entries the minimum is 3 and none goes;
  // without it the range would end before the beginning.
  kept.erase(kept.begin(), kept.end() - std::min(static_cast<std::ptrdiff_t>(kept.size()), std::ptrdiff_t(keepCount_)));
  const VersionManager& versions = VersionManager::GetInstance();
  Names files;
  // Goes by the folder and not the index, so videos that the index does not know are deleted as
  // well.
  getFiles(videopath, ".mp4", files, false);
  for (const std::string& entry : files) {
    if (Has(kept, entry)) continue;
    GameDebugLog::Log("AdsManager:DeleteVideo isCompatible -->" + core::BoolText(versions.isCompatible()) +
                      "  switchVersion -->" + std::to_string(versions.switchVersion));
    std::error_code failure;
    fs::remove(PathOf(entry), failure);
    if (!failure) continue;
    GameDebugLog::LogError("DeleteVideo Exception:" + failure.message());
    // Leaves before the index is written and the lists are rebuilt. In the other cases the loop
    // goes on to the next file.
    if (versions.isCompatible() && versions.switchVersion <= 15) throw fs::filesystem_error("DeleteVideo", failure);
  }
  engine::Guard("writing the index of videos", [&] { WriteIndex(kept); });
  InitVideo();
}

void AdsManager::getFiles(const std::string& folder, const std::string& suffix, Names& list,
                          bool searchSubfolders) const {
  // With the error code, a folder that cannot be opened gives an empty walk instead of an
  // exception.
  std::error_code missing;
  for (const auto& item : fs::directory_iterator(folder, missing)) {
    const std::string name = item.path().filename().string();
    // Passes false, so the search goes one level down and no further. Names from there come
    // without their folder.
    if (item.is_directory() && searchSubfolders) getFiles(item.path().string(), suffix, list, false);
    if (!item.is_regular_file() || !name.ends_with(suffix)) continue;
    GameDebugLog::Log("getFiles " + name);
    list.push_back(name.substr(0, name.size() - suffix.size()));
  }
}

}  // namespace Game::Common
