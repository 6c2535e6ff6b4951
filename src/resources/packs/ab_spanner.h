#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "common/events/delegates.h"
#include "engine/web/web_request.h"
#include "resources/packs/ab_spanner_catalog.h"
#include "resources/packs/mono_singleton.h"
#include "resources/packs/object_pool.h"

namespace assets {
class Archive;
}

namespace TAsset {

/// A request for an archive: ask it once a frame, and give it back with RecycleABLoadHandle.
struct ABSpannerABLoadHandle {
  static constexpr std::uint8_t EABUsage_Stream = 0x80, EABUsage_Memory = 0x40;
  static constexpr std::uint8_t EABUsage_OrError = 0x3F, EABUsage_AndError = 0xC0;
  static constexpr std::uint8_t kLost = 1;  // the error when a pack file was given up before the archive was read

  std::uint8_t byABUsage = EABUsage_Stream;  // how it is read, and in the lower six bits an error
  bool isDone = false;
  std::string abName;               // empty for one that only waits for a pack file
  engine::Ptr<assets::Archive> ab;  // null until it is done, and after a failure
  std::vector<int> abCrossABFList;  // the packs of all its ranges; empty when there is one range
  std::uint32_t ABFileSize = 0;     // bytes

  int GetError() const { return byABUsage & EABUsage_OrError; }
  void SetError(int error) {
    byABUsage = static_cast<std::uint8_t>((byABUsage & EABUsage_AndError) | (error & EABUsage_OrError));
  }
  bool IsStreamAB() const { return byABUsage & EABUsage_Stream; }
  bool IsMemoryAB() const { return byABUsage & EABUsage_Memory; }
  void SetStreamAB() { byABUsage = static_cast<std::uint8_t>(EABUsage_Stream | GetError()); }
  void SetMemoryAB() { byABUsage = static_cast<std::uint8_t>(EABUsage_Memory | GetError()); }
  float GetLoadProgress() const;  // 0 to 1
};

/// Loads archives for clients that run in a browser: many small ones lie in one pack file, large ones in several. Six
/// pack files are on the way at a time; the latest 400 are kept in the data folder. The application's own build never
/// starts it. Main thread only.
class ABSpanner final : public MonoSingleton<ABSpanner> {
 public:
  using Handle = std::shared_ptr<ABSpannerABLoadHandle>;

  enum class ABCacheType {
    NotCache,     // not asked for, or given up
    HttpCaching,  // on its way
    HttpCached,   // has come, but cannot be read yet
    WXCached,     // in the data folder
  };

  static constexpr const char* ABFATHER_CATALOGS_BYTE_FILE_NAME = "ABSpannerCatalogs.bytes";
  static constexpr std::int64_t mMaxWXCacheStorage = 400 << 20;  // bytes
  static constexpr int mMaxWorkerCount = 6;

  /// Reads the catalogue from the server; the routine calls back once it is there, and not at all after a failure.
  engine::Routine Create(std::string remoteURL, std::string ABFCacheFolder, std::string ABSpannerCatalogFile,
                         Game::Common::VoidDelegate onCompele);
  bool IsInited() const { return inited_; }

  /// Null before the catalogue is there. Throws std::out_of_range for an archive that it does not name.
  Handle LoadABAsyn(const std::string& abName, bool UseAsStream);
  void RecycleABLoadHandle(Handle abLoadHandle);
  float GetABLoadHandleProgress(const ABSpannerABLoadHandle& abLoadHandle) const;  // 0 to 1
  void UnloadAssetBundle(assets::Archive& ab, bool unloadAllLoadedObjects);

  /// Fetches a pack file that nobody needs yet. Throws std::out_of_range for an unknown one.
  void LoadABF(int ABFId);
  void AddABFTOWaitingQueue(int ABFId) { waiting_.push_back(ABFId); }
  int GetWaittingABFCount() const { return static_cast<int>(waiting_.size()); }
  bool HasWaittingABF() const { return !waiting_.empty(); }
  /// Appends the pack files of all parts of an archive; nothing for an unknown one.
  void GetABFNameByABName(const std::string& abName, std::vector<std::string>& abfNameList) const;
  bool IsABFCached(const std::string& /*abfName*/) const { return false; }
  bool IsAllABFCached(const std::vector<std::string>& abfNameList) const { return abfNameList.empty(); }

  std::string GetRemoteABFFullPath(const std::string& abfName) const {
    return remoteURL_ + GetABFCacheFolderPath(abfName);
  }
  std::string GetABFCacheFolderPath(const std::string& abfName) const { return folder_ + abfName + ".abf"; }
  float GetDownloadSpeed() const;           // bytes a second
  std::string GetDownloadSpeedStr() const;  // such as "1.50KB/s"

  /// Reads a part of an archive. Returns less than `count` where the archive or a pack file ends.
  int ReadABFContent(char* content, std::int64_t seekCursor, int count,
                     const ABSpannerCatalog::ABCatalogInfo& abCatalog) const;

  void OnUpdate() override;

 private:
  struct ABFDesc {
    std::string name;
    ABCacheType cacheType = ABCacheType::NotCache;
    int checkCount = 0;                            // frames until it is stored, or that is tried again
    std::unique_ptr<engine::WebRequest> request;   // until its bytes are stored
    std::shared_ptr<std::vector<Handle>> handles;  // that wait for it; null without any
  };

  void Attach(const Handle& handle, int pack);
  float ProgressOf(int pack) const;
  /// Moves a worker's pack on. False when the worker has nothing more to do for it now.
  bool Serve(int pack);
  void StartDownload(int pack);
  bool EndDownload(int pack);
  void Store(int pack);
  /// False while some archive waits for its other packs.
  bool Complete(ABFDesc& pack);
  bool Load(ABSpannerABLoadHandle& handle);
  void Forget(int pack);
  void DropHandles(ABFDesc& pack);
  std::string FileOf(const ABFDesc& pack) const;

  ABSpannerCatalog catalog_;
  std::vector<ABFDesc> packs_;  // as in the catalogue
  ObjectPool<std::vector<Handle>> listPool_{64};
  ObjectPool<ABSpannerABLoadHandle> handlePool_{128};
  std::deque<int> waiting_;                                           // packs to be fetched or served
  std::vector<int> loading_ = std::vector<int>(mMaxWorkerCount, -1);  // the pack of each worker
  std::vector<int> cache_;  // packs in the order of their download; -1 is free
  std::size_t cursor_ = 0;  // the next to be given up
  std::vector<const assets::Archive*> opened_;
  std::string remoteURL_, folder_ = "HashFile/";
  bool inited_ = false;
  std::uint64_t totalDataTraffic_ = 0;  // bytes
  double dataTrafficTime_ = 0;          // seconds
};

}  // namespace TAsset
