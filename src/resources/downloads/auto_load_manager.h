#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "common/events/delegates.h"
#include "common/log/singleton.h"
#include "engine/scene/routine.h"
#include "resources/downloads/auto_loader.h"
#include "resources/downloads/file_list.h"
#include "resources/downloads/file_writer.h"

namespace Game::Common {

/// Fetches what the package lacks while the game runs: first what somebody waits for, then what a preload asked for,
/// then everything else. One file is on the way at a time; it is present once it is written and announced, which
/// happens for at most five files a frame. Whether a file is present is asked here: it is when no list names it, or
/// when its entry is done. Main thread only.
class AutoLoadManager : public Singleton<AutoLoadManager>, public ITickFrame {
 public:
  AutoLoadManager();
  ~AutoLoadManager() override;

  using Item = FileList::Item;
  enum class FileListType : int { SmallPkg = 0, Compatible = 1 };

  static constexpr int WAIT_WRITE_LIMIT = 3;     // files that wait to be written: then nothing else is fetched
  static constexpr int MAX_TRY_COUNT = 3;        // failed list requests at the first address
  static constexpr int AllwaysTryMaxCount = 50;  // failures until a file that is always tried is given up

  // What other managers answer; without them the answers are empty.
  /// Returns the folder on the servers: of the files of older clients or of this one, at the alternative address or the
  /// first.
  static inline std::function<std::string(bool compatible, bool alternative)> serverUrl;
  static inline std::function<void()> downServerList;
  static inline std::function<bool(const std::string& panel)> isPanelVisible;
  static inline std::function<void(const std::string& panel)> hidePanel;
  static std::string ServerUrl(bool compatible, bool alternative) {
    return serverUrl ? serverUrl(compatible, alternative) : "";
  }

  /// A file is in its store, before those who wait for it are told.
  static inline engine::Event<const std::string&> fileWritten;

  /// The player has begun the fetching of everything over mobile data.
  static inline bool s_IsAgreeLoad = false;

  void UpdateFrame(float deltaTime) override;
  /// Ends the download that is under way and forgets the files that nobody waits for. What is written stays.
  void Close();

  // Entries by name; null when no list has one.
  Item GetFileItem(const std::string& name) const;
  Item GetLocalFileItem(const std::string& name) const { return local_->GetFileItem(name); }
  Item GetCompatibleFileItem(const std::string& name) const { return compatibleLocal_->GetFileItem(name); }
  Item GetCompatibleServerFileItem(const std::string& name) const { return compatibleServer_->GetFileItem(name); }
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
  void ClearPreloadAssets() { preloadAssets_.clear(); }
  /// Turns the fetching of everything else on and off. It also ends on a disk that is nearly full.
  void StartLoading();
  void StopLoading() { isLoading_ = false; }

  /// Fetches the list of all files from the server and compares it with what is here. The callback of a later request
  /// replaces that of an earlier one.
  void RequestFileList(VoidDelegate callback) { RequestList(FileListType::SmallPkg, std::move(callback)); }
  void RequestCompatibleFileList(VoidDelegate callback) { RequestList(FileListType::Compatible, std::move(callback)); }
  void InitCompatibleScriptFileList();
  /// Compares the text of the server's list with what is here, and queues what is missing.
  void TakeList(std::string_view text);

  /// Enters a file that is in its store.
  void AddLoadedFileItem(const Item& item);
  /// Called when all that was fetched is written.
  void OnFileWriteFinish();

  // What the player answers to the messages that a list or a file could not be had.
  void OnLoadFileListSureCallback();
  void OnLoadFileListCancelCallback();
  void OnDownloadErrorSureCallback();
  void OnDownloadErrorCancelCallback();

  bool IsFinish() const { return waitingLoadQueue_.empty() && !loader_; }
  int GetNeedLoadCount() const { return static_cast<int>(waitingLoadQueue_.size()); }
  std::int64_t GetNeedLoadSize() const;  // bytes

  std::shared_ptr<FileList> localFileList() const { return local_; }
  bool isLoading() const { return isLoading_; }
  float progress() const {
    return totalCount_ ? static_cast<float>(loadedCount()) / static_cast<float>(totalCount_) : 0;
  }
  int loadedCount() const { return oriLocalCount_ + loadedCount_; }
  int totalCount() const { return totalCount_; }
  std::int64_t totalSize() const { return totalSize_; }  // bytes
  std::int64_t loadedSize() const { return loadedSize_; }

 protected:
  void Init() override { InitLists(); }
  void UnInit() override { Close(); }

 private:
  /// Whether the file of that name is one of an older client's.
  bool IsCompatible(const std::string& name) const;
  const FileList& LocalList(const std::string& name) const { return IsCompatible(name) ? *compatibleLocal_ : *local_; }
  const FileList& ServerList(const std::string& name) const {
    return IsCompatible(name) ? *compatibleServer_ : *server_;
  }

  // Downloads.
  /// Requests a file for somebody who waits.
  void Request(const Item& item);
  void ServeQueues();
  bool StartFirst(std::deque<Item>& queue);
  void StartLoadItem(const Item& item);
  void UpdateLoader();
  void OnLoadCompleted(const Item& item, std::string bytes);
  void OnLoadError(const Item& item);
  void TakeResults();
  void Announce();
  void SaveLists();
  /// Makes the files on the disk name all that is written.
  void SettleWritten();
  void OnDownloadWriteFailed();
  /// Whether it is on the way, being written or not yet announced.
  bool IsUnderWay(const Item& item) const;
  /// Returns the name of another file that the store would mistake for this one; empty when there is none.
  std::string Namesake(const FileItem& item);

  // Lists from the server.
  void RequestList(FileListType type, VoidDelegate callback);
  engine::Routine FetchList(FileListType type);
  void TakeCompatibleList(std::string_view text);
  void InitLists();
  void InitFileList();
  void InitCompatibleFileList();
  void SetCompatibleRes(const Item& localItem, const Item& serverItem, const std::string& version);
  void Queue(const Item& item);
  Item KnownItem(std::string_view name, const FileList& previous) const;
  void ForgetBroken(EFileSysType type, bool repaired);

  struct Written {
    Item item;
    std::string crc;  // that of the bytes
  };

  std::shared_ptr<FileList> local_ = std::make_shared<FileList>();             // what the stores hold
  std::shared_ptr<FileList> server_ = std::make_shared<FileList>();            // what had to be fetched
  std::shared_ptr<FileList> compatibleLocal_ = std::make_shared<FileList>();   // the same of older clients' files
  std::shared_ptr<FileList> compatibleServer_ = std::make_shared<FileList>();  // all of them
  std::shared_ptr<FileList> compatibleScripts_ = std::make_shared<FileList>();

  std::deque<Item> requestLoadQueue_, preloadAssets_;      // from the front
  std::deque<Item> waitingLoadQueue_;                      // from the end, which holds the smallest priority
  std::unordered_map<std::string, Item> waitingLoadDict_;  // those of the last queue that have not begun
  std::optional<AutoLoader> loader_;                       // the one download
  FileWriter fileWriter_;
  std::deque<Written> writing_;                                // handed to the writer, in order
  std::deque<Item> loaded_;                                    // written and not yet announced
  std::unordered_map<std::int64_t, std::string> storedNames_;  // by store and number in it

  bool isLoading_ = false;
  bool writeFailureTold_ = false;
  int unsavedCount_ = 0, savedCount_ = 0;  // files written since the lists were last saved, and before
  float savedTime_ = engine::Clock::realTime();
  bool writesToFinish_ = false;              // something was fetched since all was last written
  int oriLocalCount_ = 0, loadedCount_ = 0;  // files that were here with the last list, and that came since
  int totalCount_ = 0;
  std::int64_t totalSize_ = 0, loadedSize_ = 0;

  int tryLoadFileListCount_ = 0;     // failed list requests since the last success
  VoidDelegate initedCallbacks_[2];  // by FileListType
  engine::RoutineHandle listRoutines_[2] = {};
};

}  // namespace Game::Common
