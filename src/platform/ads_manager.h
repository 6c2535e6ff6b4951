#pragma once

#include <atomic>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "common/log/mono_singleton.h"
#include "common/time/timer_manager.h"

namespace engine {
class HttpStream;
}

namespace Game::Common {

/// Keeps the ad units that are ready, and the promotional videos: it downloads them into a folder of the player's data,
/// remembers them in an index file, and tells the script table "AdsManager" what came of it. A video is named by its
/// entry, such as "opening_3": name and language id.
class AdsManager final : public MonoSingleton<AdsManager> {
 public:
  using Names = std::vector<std::string>;

  bool isAdsInited = true, IsClickPlayAds = false;  // for scripts
  Names AdsloadedList;                              // ad units, in the order in which they came
  std::map<int, Names> videoLoadedDic;              // downloaded entries by language id
  std::string videopath;                            // the folder, with a slash at its end

  /// Takes a notice of the advertising service, a JSON object.
  void OnAdvertisingCommon(const std::string& json);
  void AddAdsID(const std::string& adUnitId);
  void RemoveAdsFirstID(const std::string& adUnitId) { std::erase(AdsloadedList, adUnitId); }
  int GetLoadedAdsCount() const { return static_cast<int>(AdsloadedList.size()); }
  std::string GetAdsFirstID() const { return First(AdsloadedList); }

  /// Says how many of the newest videos are kept, and after how many seconds a download counts as failed.
  void InitLoadVideo(int keepCount, int countdown);
  /// Offers a video in the player's language, and downloads it first when it is not there. Scripts hear
  /// "onLoadAdsSucceedByVideo" or "onLoadAdsFailedByVideo"; after the countdown perhaps both.
  void LoadAdsByVideo(const std::string& videoName, const std::string& url, bool isInit);
  int GetVideoCount() const { return static_cast<int>(curVideoList_.size()); }
  std::string GetVideoFirstName() const { return First(curVideoList_); }
  std::string GetVideoFirstUrl() const { return curVideoList_.empty() ? "" : PathOf(curVideoList_.front()); }
  void RemoveAdByVideo(const std::string& entry) { std::erase(curVideoList_, entry); }
  Names GetLoadingVideoList() const;
  bool IsLoadingVideo() const { return !GetLoadingVideoList().empty(); }
  Names GetLoadedVideoToLang() const;
  /// Cancels the download that began last, if it still runs.
  void ClearTimer() { Cancel(std::exchange(latest_, nullptr)); }
  /// Deletes all but the newest videos.
  void DeleteVideo();
  /// Adds the names of the files in the folder that end with the suffix, without it.
  void getFiles(const std::string& folder, const std::string& suffix, Names& list, bool searchSubfolders) const;

  void OnDestroy() override;

 protected:
  void Init() override;

 private:
  struct Download {
    std::string entry;
    bool isInit;
    std::shared_ptr<engine::HttpStream> stream;
    bool isLate = false;  // reported as failed already
    TimerManager::Info countdown;
    engine::RoutineHandle routine = 0;
    std::shared_ptr<std::atomic<int>> outcome = std::make_shared<std::atomic<int>>(0);  // 1 well, -1 failed
  };

  static std::string First(const Names& names) { return names.empty() ? "" : names.front(); }
  std::string PathOf(const std::string& entry) const { return videopath + entry + ".mp4"; }
  std::string IndexPath() const { return videopath + "adsFile.txt"; }
  Names ReadIndex() const;
  void WriteIndex(const Names& entries) const;
  void InitVideo();
  int GetLanguageId();
  void OnLanguageChangedEvent(const core::Value& name, int id);

  engine::Routine DownloadAndSave(std::shared_ptr<Download> download, std::string url);
  void Cancel(std::shared_ptr<Download> download);  // a copy, since the list drops its own
  void OnCountdownOver(Download& download);
  void OnDownloaded(const Download& download);
  static void TellFailure(const std::string& entry, bool isInit);

  Names curVideoList_;                                // offered to the scripts now
  std::vector<std::shared_ptr<Download>> downloads_;  // oldest first
  std::shared_ptr<Download> latest_;                  // may have ended
  int keepCount_ = 5, countdown_ = 10;
  int languageId_ = -1;
};

}  // namespace Game::Common
