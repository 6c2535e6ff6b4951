/*
 * Fetches pack files from a server, keeps them in the data folder and reads archives out of them.
 * Create has to read the catalogue before an archive can be asked for. LoadABAsyn hangs handles on
 * packs and queues these; once a frame OnUpdate gives queued packs to free workers, and Serve
 * takes each pack from download to file to the handles that wait. The numbers in waiting_,
 * loading_ and cache_ are places in packs_, where cacheType says how far a pack has come.
 */
#include "resources/packs/ab_spanner.h"

#include <fcntl.h>
#include <zlib.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "assets/archive.h"
#include "engine/clock.h"
#include "engine/device/application.h"
#include "engine/files/descriptor.h"
#include "engine/files/file.h"
#include "resources/packs/ab_spanner_read_stream.h"

namespace TAsset {
namespace {

constexpr int kCheckEvery = 5;  // frames between two attempts to store a pack

std::string CacheRoot() {
  return engine::Application::dataPath() + "/packs";
}

}  // namespace

float ABSpannerABLoadHandle::GetLoadProgress() const {
  const ABSpanner* const spanner = ABSpanner::Instance();
  return spanner ? spanner->GetABLoadHandleProgress(*this) : 0;
}

engine::Routine ABSpanner::Create(std::string remoteURL, std::string ABFCacheFolder, std::string ABSpannerCatalogFile,
                                  Game::Common::VoidDelegate onCompele) {
  remoteURL_ = std::move(remoteURL);
  folder_ = std::move(ABFCacheFolder);
  // 400 MB divided by 1 MB, the largest pack, gives 400 slots.
  cache_.assign(mMaxWXCacheStorage / ABSpannerCatalog::kLargestPack, -1);
  cursor_ = 0;
  const std::string url = remoteURL_ + folder_ + ABSpannerCatalogFile;
  {
    engine::WebRequest request({.address = url});
    request.Send();
    co_await engine::Until{[&] { return request.isDone(); }};
    if (!request.error().empty()) {
      engine::Log::Error("ABCataLog LOG: 下载ABFMD5Catalogs失败，路径:" + url + " | Error: " + request.error());
      co_return;
    }
    if (request.bytes().empty()) {
      engine::Log::Error("ABCataLog LOG: you should generate assetbundle first");
      co_return;
    }
    const bool read = engine::Guard("reading " + url, [&] { catalog_ = ABSpannerCatalog(request.bytes()); });
    if (!read) co_return;
  }
  // Handles of an earlier catalogue are ended first, or they would wait for ever. No co_await
  // stands between the new catalogue and the new packs_, so OnUpdate cannot meet one without the
  // other.
  for (ABFDesc& pack : packs_) DropHandles(pack);
  packs_.clear();
  for (const std::string& name : catalog_.packs) packs_.emplace_back().name = name;
  waiting_.clear();
  loading_.assign(mMaxWorkerCount, -1);
  std::error_code ignored;  // what cannot be deleted is replaced when it comes again
  std::filesystem::remove_all(CacheRoot(), ignored);
  inited_ = true;
  if (catalog_.complete) engine::Log::Info("ABSpannerCataLog LOG: Read Success，路径:");
  co_await engine::NextFrame();
  onCompele();
}

// Makes a named handle, which gets the archive, and a nameless one for each further piece, which
// only brings its pack. Pieces in packs 2, 3 and 7 give a named handle on pack 2 with the list {2,
// 3, 7}, and nameless ones on 3 and 7.
ABSpanner::Handle ABSpanner::LoadABAsyn(const std::string& abName, bool UseAsStream) {
  if (!inited_) {
    engine::Log::Error("ABSpanner not inited");
    return nullptr;
  }
  const ABSpannerCatalog::ABCatalogInfo& archive = catalog_.Named(abName);
  const auto take = [&] {
    Handle handle = handlePool_.Obtain();
    *handle = {};
    return handle;
  };
  const auto packOf = [&](std::uint32_t range) { return static_cast<int>(catalog_.ranges[range].ABFId); };
  const Handle handle = take();
  handle->abName = abName;
  handle->ABFileSize = archive.size;
  if (!UseAsStream) handle->SetMemoryAB();
  const std::uint32_t first = archive.ABBeginInRangeElems, last = archive.ABEndInRangeElems;
  for (std::uint32_t i = first; first != last && i <= last; ++i) handle->abCrossABFList.push_back(packOf(i));
  Attach(handle, packOf(first));
  for (std::uint32_t i = first + 1; i <= last; ++i) Attach(take(), packOf(i));
  return handle;
}

// Only the first handle queues the pack; later ones join its list. A pack that is already stored
// goes through the queue too, so its handle is done in a later OnUpdate, not here.
void ABSpanner::Attach(const Handle& handle, int pack) {
  auto& handles = packs_[static_cast<std::size_t>(pack)].handles;
  if (!handles) {
    handles = listPool_.Obtain();
    AddABFTOWaitingQueue(pack);
  }
  handles->push_back(handle);
}

/// One that is not done still stands in the list of its pack.
void ABSpanner::RecycleABLoadHandle(Handle abLoadHandle) {
  if (abLoadHandle && abLoadHandle->isDone) handlePool_.Free(std::move(abLoadHandle));
}

void ABSpanner::LoadABF(int ABFId) {
  const ABFDesc& pack = packs_.at(static_cast<std::size_t>(ABFId));
  if (pack.cacheType == ABCacheType::NotCache && !pack.handles) AddABFTOWaitingQueue(ABFId);
}

void ABSpanner::OnUpdate() {
  if (!inited_) return;
  for (int& pack : loading_) {
    if (pack == -1) {
      if (waiting_.empty()) continue;
      pack = waiting_.front();
      waiting_.pop_front();
      // A pack can be queued twice, or be stored already and queued for its handles, so only
      // NotCache starts a download.
      if (packs_[static_cast<std::size_t>(pack)].cacheType == ABCacheType::NotCache) StartDownload(pack);
    }
    if (!Serve(pack)) pack = -1;
  }
}

// Uses cache_ as a ring: the new pack takes the slot at the cursor, and a pack still in it is
// given up. The 401st download comes back to slot 0. A pack that is not stored yet is given up as
// well, and its handles end with kLost.
void ABSpanner::StartDownload(int pack) {
  ABFDesc& desc = packs_[static_cast<std::size_t>(pack)];
  desc.request = std::make_unique<engine::WebRequest>(
      engine::HttpCall{.address = GetRemoteABFFullPath(desc.name), .largest = 256 << 20});
  desc.request->Send();
  desc.cacheType = ABCacheType::HttpCaching;
  desc.checkCount = 0;
  const int oldest = std::exchange(cache_[cursor_], pack);
  cursor_ = (cursor_ + 1) % cache_.size();
  if (oldest == -1) return;
  if (packs_[static_cast<std::size_t>(oldest)].cacheType != ABCacheType::WXCached) {
    engine::Log::Error(
        "The AssetBundle distribution is too decentralized and too large,or WeChat Cache Storage is Too samll");
  }
  DropHandles(packs_[static_cast<std::size_t>(oldest)]);
  Forget(oldest);
}

// Takes one step a frame, so handles are served in the frame after their pack was stored. A pack
// that was given up meanwhile is NotCache, passes every test and frees the worker.
bool ABSpanner::Serve(int pack) {
  ABFDesc& desc = packs_[static_cast<std::size_t>(pack)];
  if (desc.cacheType == ABCacheType::HttpCaching && !desc.request->isDone()) {
    totalDataTraffic_ += desc.request->downloadedBytes();
    dataTrafficTime_ += engine::Clock::delta();
    return true;
  }
  if (desc.cacheType == ABCacheType::HttpCaching && !EndDownload(pack)) return false;
  if (desc.cacheType == ABCacheType::HttpCached) {
    Store(pack);
    return true;
  }
  // A worker that stayed until the other packs of an archive are there might keep them from coming.
  if (desc.cacheType == ABCacheType::WXCached && desc.handles && !Complete(desc)) AddABFTOWaitingQueue(pack);
  return false;
}

// A failed pack goes to the end of the queue but keeps its handles, which wait on while it is
// tried again, with no limit to the tries.
bool ABSpanner::EndDownload(int pack) {
  ABFDesc& desc = packs_[static_cast<std::size_t>(pack)];
  const std::string error = desc.request->error();
  if (error.empty()) {
    desc.cacheType = ABCacheType::HttpCached;
    return true;
  }
  engine::Log::Error("Load ABF Failed:" + GetRemoteABFFullPath(desc.name) + "error" + error);
  Forget(pack);
  AddABFTOWaitingQueue(pack);
  return false;
}

/// Stores a pack without a flush: nothing of it is used after a restart.
void ABSpanner::Store(int pack) {
  ABFDesc& desc = packs_[static_cast<std::size_t>(pack)];
  // A failed attempt leaves the count at 5: the next five calls return here, and the sixth tries
  // again.
  if (desc.checkCount-- > 0) return;
  desc.checkCount = kCheckEvery;
  const bool stored = engine::Guard("storing the pack " + desc.name, [&] {
    const std::string path = FileOf(desc);
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    engine::FileWriter(path).Write(desc.request->bytes());
  });
  if (!stored) return;
  // The bytes belong to the request, so it may go only once they are in the file.
  desc.request = nullptr;
  desc.cacheType = ABCacheType::WXCached;
}

// Ends the handles whose packs are all stored. A nameless handle, or one for a single piece, has
// an empty list, for which all_of is true at once. A handle is done even when Load fails; then its
// archive is null.
bool ABSpanner::Complete(ABFDesc& pack) {
  std::vector<int> damaged;
  for (const Handle& handle : *pack.handles) {
    for (const int other : handle->abCrossABFList) LoadABF(other);  // in case it was given up meanwhile
    handle->isDone = std::ranges::all_of(handle->abCrossABFList, [&](int other) {
      return packs_[static_cast<std::size_t>(other)].cacheType == ABCacheType::WXCached;
    });
    if (!handle->isDone || handle->abName.empty() || Load(*handle)) continue;
    // The packs are only noted here, because later handles in the list may still have to read
    // them.
    const auto& archive = catalog_.Named(handle->abName);
    for (std::uint32_t i = archive.ABBeginInRangeElems; i <= archive.ABEndInRangeElems; ++i) {
      damaged.push_back(static_cast<int>(catalog_.ranges[i].ABFId));
    }
  }
  std::erase_if(*pack.handles, [&](const Handle& handle) {
    // Only named handles are handed out, so a nameless one goes back to the pool here.
    if (handle->isDone && handle->abName.empty()) handlePool_.Free(handle);
    return handle->isDone;
  });
  const bool complete = pack.handles->empty();
  // Has to come before the loop below, which spares packs with handles and would otherwise spare
  // this one.
  if (complete) DropHandles(pack);
  for (const int each : damaged) {
    if (!packs_[static_cast<std::size_t>(each)].handles) Forget(each);  // the next who needs it fetches it anew
  }
  return complete;
}

// Reads the whole archive into memory in both modes; only the step differs. For 300000 bytes a
// stream asks for 131072, 131072 and 37856, a memory handle for all at once.
bool ABSpanner::Load(ABSpannerABLoadHandle& handle) {
  const ABSpannerCatalog::ABCatalogInfo& archive = catalog_.Named(handle.abName);
  ABSpannerReadStream stream(*this, archive, handle.ABFileSize);
  const std::size_t step =
      handle.IsMemoryAB() ? handle.ABFileSize : ABSpannerCatalog::ABCatalogInfo::cstAMRSize[archive.AMRType];
  std::string bytes(handle.ABFileSize, '\0');
  std::size_t size = 0;
  while (size < bytes.size()) {
    const int read = stream.Read(bytes.data() + size, static_cast<int>(std::min(step, bytes.size() - size)));
    if (read < 1) break;
    size += static_cast<std::size_t>(read);
  }
  const auto* data = reinterpret_cast<const Bytef*>(bytes.data());
  // A short read fails here, before anything is opened; a crc of 0 skips the checksum.
  const bool whole = size == bytes.size() && (archive.crc == 0 || crc32_z(0, data, size) == archive.crc);
  handle.ab = whole ? assets::Archive::Open(bytes) : nullptr;
  if (handle.ab) {
    opened_.push_back(handle.ab.get());
    return true;
  }
  engine::Log::Error("load ab failed" + handle.abName);
  return false;
}

// Leaves the handles alone: the caller has to drop them or queue the pack again, or they would
// wait for ever.
void ABSpanner::Forget(int pack) {
  ABFDesc& desc = packs_[static_cast<std::size_t>(pack)];
  desc.cacheType = ABCacheType::NotCache;
  desc.request = nullptr;
  // If the old slot kept the number, the cursor would later give up a newer download of the same
  // pack.
  std::ranges::replace(cache_, pack, -1);
  engine::Guard("deleting a pack", [&] { std::filesystem::remove(FileOf(desc)); });
}

/// Who still waits hears of it, and may ask again.
void ABSpanner::DropHandles(ABFDesc& pack) {
  if (!pack.handles) return;
  for (const Handle& handle : *pack.handles) {
    if (!handle->isDone) handle->SetError(ABSpannerABLoadHandle::kLost);
    handle->isDone = true;
  }
  // Attach appends to a pooled list without clearing it, so it has to go back empty.
  pack.handles->clear();
  listPool_.Free(std::move(pack.handles));
  pack.handles = nullptr;
}

std::string ABSpanner::FileOf(const ABFDesc& pack) const {
  const auto path = engine::PathInFolder(CacheRoot(), GetABFCacheFolderPath(pack.name));
  if (!path) throw std::invalid_argument("the name of a pack leads out of its folder: " + pack.name);
  return *path;
}

// Both ends of a piece are included. With a first piece of 100 to 199, a cursor of 150 gives
// position 250; less 200, that is byte 50 of the next pack. This holds only because later pieces
// begin at byte 0, which the catalogue checks. A cursor right at the archive's end is out of range
// and gives 0.
int ABSpanner::ReadABFContent(char* content, std::int64_t seekCursor, int count,
                              const ABSpannerCatalog::ABCatalogInfo& abCatalog) const {
  std::uint32_t range = abCatalog.ABBeginInRangeElems;
  const auto elem = [&]() -> const ABSpannerCatalog::ABRangeElem& { return catalog_.ranges.at(range); };
  std::int64_t position = elem().ABBeginInFatherElem + seekCursor;
  while (position > elem().ABEndInFatherElem) {
    if (range == abCatalog.ABEndInRangeElems) {
      engine::Log::Error("read abf Content Error,offset out range Bound");
      return 0;
    }
    position -= std::int64_t{elem().ABEndInFatherElem} + 1;
    ++range;
  }
  int delivered = 0;
  while (delivered < count) {
    const std::int64_t available = elem().ABEndInFatherElem - position + 1;
    const auto size = static_cast<std::size_t>(std::min<std::int64_t>(available, count - delivered));
    std::size_t read = 0;
    // After a failure the count stays 0, which ends the loop with what was delivered before.
    engine::Guard("reading a pack", [&] {
      read = engine::Descriptor(FileOf(packs_.at(elem().ABFId)), O_RDONLY)
                 .ReadAt(static_cast<std::uint64_t>(position), content + delivered, size);
    });
    delivered += static_cast<int>(read);
    if (read < size || range == abCatalog.ABEndInRangeElems) break;
    position = 0;
    ++range;
  }
  return delivered;
}

float ABSpanner::ProgressOf(int pack) const {
  const ABFDesc& desc = packs_[static_cast<std::size_t>(pack)];
  if (desc.cacheType == ABCacheType::HttpCaching) return desc.request->progress();
  return desc.cacheType == ABCacheType::NotCache ? 0.0f : 1.0f;
}

// Packs count alike whatever their size: 1, 0.5 and 0 give 0.5.
float ABSpanner::GetABLoadHandleProgress(const ABSpannerABLoadHandle& abLoadHandle) const {
  if (abLoadHandle.abCrossABFList.empty()) {
    const auto* const archive = catalog_.Find(abLoadHandle.abName);
    return archive ? ProgressOf(static_cast<int>(catalog_.ranges[archive->ABBeginInRangeElems].ABFId)) : 0;
  }
  float sum = 0;
  for (const int pack : abLoadHandle.abCrossABFList) sum += ProgressOf(pack);
  return sum / static_cast<float>(abLoadHandle.abCrossABFList.size());
}

void ABSpanner::UnloadAssetBundle(assets::Archive& ab, bool unloadAllLoadedObjects) {
  if (std::erase(opened_, &ab) > 0) engine::Log::Error("UnloadAB" + ab.name());
  ab.Unload(unloadAllLoadedObjects);
}

void ABSpanner::GetABFNameByABName(const std::string& abName, std::vector<std::string>& abfNameList) const {
  const auto* const archive = catalog_.Find(abName);
  if (!archive) return;
  for (std::uint32_t i = archive->ABBeginInRangeElems; i <= archive->ABEndInRangeElems; ++i) {
    abfNameList.push_back(catalog_.packs[catalog_.ranges[i].ABFId]);
  }
}

// Time is added for each running download, so six of them in a frame of 0.02 seconds add 0.12.
float ABSpanner::GetDownloadSpeed() const {
  return dataTrafficTime_ == 0 ? 0 : static_cast<float>(static_cast<double>(totalDataTraffic_) / dataTrafficTime_);
}

std::string ABSpanner::GetDownloadSpeedStr() const {
  const float speed = GetDownloadSpeed();
  // A speed of 1536 gives unit 1, the divisor 1024 and "1.50KB/s".
  const int unit = speed < 1024 ? 0 : speed < 1024 * 1024 ? 1 : 2;
  constexpr const char* kUnits[] = {"B/s", "KB/s", "MB/s"};
  char text[64];
  std::snprintf(text, sizeof text, "%.2f%s", speed / static_cast<float>(1 << 10 * unit), kUnits[unit]);
  return text;
}

}  // namespace TAsset
