#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "common/events/delegates.h"
#include "common/log/singleton.h"
#include "resources/downloads/auto_loader.h"
#include "resources/downloads/download_lists.h"
#include "resources/downloads/download_queue.h"
#include "resources/downloads/file_source.h"
#include "resources/downloads/file_writer.h"
#include "resources/downloads/list_request.h"

namespace Game::Common {

/// Fetches what the package lacks while the game runs: first what somebody waits for, then what a preload asked for,
/// then everything else. One file is on the way at a time; it is present once it is written and announced, which
/// happens for at most five files a frame. Whether a file is present is asked here: it is when no list names it, or
/// when its entry is done. Main thread only.
class AutoLoadManager : public Singleton<AutoLoadManager>, public ITickFrame {
 public:
  using Item = FileList::Item;

  static constexpr int WAIT_WRITE_LIMIT = 3;     // files that wait to be written: then nothing else is fetched
  static constexpr int AllwaysTryMaxCount = 50;  // failures until a file that is always tried is given up

  static inline FileSource files;       // of this client; the list of servers says where
  static inline FileSource olderFiles;  // those that older clients share

  /// A file is in its store, before those who wait for it are told.
  static inline engine::Event<const std::string&> fileWritten;

  /// The player has begun the fetching of everything over mobile data.
  static inline bool s_IsAgreeLoad = false;

  void UpdateFrame(float deltaTime) override;
  /// Ends the download that is under way and forgets the files that nobody waits for. What is written stays.
  void Close();

  // Entries by name; null when no list has one.
  Item GetFileItem(const std::string& name) const;
  Item GetLocalFileItem(const std::string& name) const { return lists_.local->GetFileItem(name); }
  Item GetCompatibleFileItem(const std::string& name) const { return lists_.compatibleLocal->GetFileItem(name); }
  Item GetCompatibleServerFileItem(const std::string& name) const { return lists_.compatibleServer->GetFileItem(name); }
  Item GetCompatibleScriptFileItem(const std::string& name) const;
  /// Whether it is present, or asked for by a preload or by somebody who waits.
  bool IsPreLoad(const std::string& bundleName) const;

  /// Calls back once: with true when the file is present, at once if it is already, and with false when it could not be
  /// fetched.
  void LoadAsync(const std::string& name, BoolDelegate callback, int priority, bool alwaysTry);
  void Load(const std::string& name);
  /// Says that nobody is in a hurry any more.
  void RemoveAsync(const std::string& bundleName);
  void AddPreloadAsset(const std::string& bundleName, bool alwaysTry);
  void AddPreloadAssets(const std::vector<std::string>& bundleNames);
  void RemovePreloadAsset(const std::string& bundleName);
  void RemovePreloadAssets(const std::vector<std::string>& bundleNames);
  void ClearPreloadAssets() { preloads_.Clear(); }
  /// Turns the fetching of everything else on and off. It also ends on a disk that is nearly full.
  void StartLoading();
  void StopLoading() { isLoading_ = false; }

  /// Fetches the list of all files from the server and compares it with what is here. The callback of a later request
  /// replaces that of an earlier one.
  void RequestFileList(VoidDelegate callback);
  void RequestCompatibleFileList(VoidDelegate callback);
  void InitCompatibleScriptFileList() { lists_.ReadCompatibleScripts(); }
  /// Compares the text of the server's list with what is here, and queues what is missing.
  void TakeList(std::string_view text);

  /// Enters a file that is in its store.
  void AddLoadedFileItem(const Item& item);
  /// Called when all that was fetched is written.
  void OnFileWriteFinish();

  bool IsFinish() const { return others_.items().empty() && !loader_; }
  int GetNeedLoadCount() const { return static_cast<int>(others_.items().size()); }
  std::int64_t GetNeedLoadSize() const { return others_.size(); }  // bytes

  std::shared_ptr<FileList> localFileList() const { return lists_.local; }
  /// The download that is under way; null when there is none.
  const AutoLoader* loader() const { return loader_ ? &*loader_ : nullptr; }
  bool isLoading() const { return isLoading_; }
  float progress() const {
    return totalCount() ? static_cast<float>(loadedCount()) / static_cast<float>(totalCount()) : 0;
  }
  int loadedCount() const { return lists_.progress.loadedCount; }
  int totalCount() const { return lists_.progress.totalCount; }
  std::int64_t totalSize() const { return lists_.progress.totalSize; }    // bytes
  std::int64_t loadedSize() const { return lists_.progress.loadedSize; }  // bytes

 protected:
  void Init() override;
  void UnInit() override { Close(); }

 private:
  /// Requests a file for somebody who waits.
  void Request(const Item& item);
  /// Whether it is on the way, being written or not yet announced.
  bool IsUnderWay(const Item& item) const;

  // One download, from the queue to those who wait for it.
  Item TakeNext();
  void StartLoadItem(const Item& item);
  void UpdateLoader();
  void OnLoadCompleted(const Item& item, std::string bytes);
  void OnLoadError(const Item& item);
  void TakeResults();
  void Announce();

  void SaveLists();
  /// Makes the files on the disk name all that is written.
  void SettleWritten();

  struct Written {
    Item item;
    std::string crc;     // that of the bytes
    EFileSysType store;  // where they go
  };

  DownloadLists lists_;
  ListRequest listRequest_{FileListType::SmallPkg, files}, compatibleListRequest_{FileListType::Compatible, olderFiles};
  // What somebody waits for, what a preload asked for, and everything else; the first once for each who waits.
  DownloadQueue requests_, preloads_, others_;
  std::optional<AutoLoader> loader_;  // the one download
  FileWriter fileWriter_;
  std::deque<Written> writing_;  // handed to the writer, in order
  std::deque<Item> loaded_;      // written and not yet announced

  bool isLoading_ = false;
  bool writesToFinish_ = false;            // something was fetched since all was last written
  int unsavedCount_ = 0, savedCount_ = 0;  // files written since the lists were last saved, and before
  float savedTime_ = engine::Clock::realTime();
};

}  // namespace Game::Common
