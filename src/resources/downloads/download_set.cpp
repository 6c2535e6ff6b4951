/*
 * Sums up the bytes that somebody waits for, once for all archives and once more for those of
 * scenes. An archive enters mAssets when it is added unfinished, and leaves it when its download
 * finishes or its last adder removes it. Further adds of a waiting archive raise its count but not
 * the sizes.
 */
#include "resources/downloads/download_set.h"

#include <algorithm>

#include "resources/downloads/auto_load_manager.h"

namespace Game::Common {

std::uint32_t DownloadSet::arrivedSize() const {
  const auto* const downloads = AutoLoadManager::Find();
  const AutoLoader* const loader = downloads ? downloads->loader() : nullptr;
  // The loader may be busy with an archive outside this set, whose bytes must not count.
  return all_.loaded + (loader && mAssets.contains(loader->item()->name) ? loader->received() : 0);
}

void DownloadSet::AddFileItem(const FileItem& fileItem, bool isScene) {
  if (const auto known = mAssets.find(fileItem.name); known != mAssets.end()) {
    ++known->second;
    return;
  }
  for (Sizes* sizes : {&all_, isScene ? &scene_ : nullptr}) {
    if (!sizes) continue;
    sizes->total += fileItem.size;
    if (fileItem.IsDone()) sizes->loaded += fileItem.size;
  }
  // A file that is already there has counted as loaded above and is not waited for.
  if (fileItem.IsDone()) return;
  mAssets.emplace(fileItem.name, 1);
  if (isScene) sceneAssets_.push_back(fileItem.name);
}

void DownloadSet::RemoveFileItem(const FileItem& fileItem, bool isScene) {
  const auto known = mAssets.find(fileItem.name);
  if (known == mAssets.end() || --known->second > 0) return;
  mAssets.erase(known);
  std::erase(sceneAssets_, fileItem.name);
  if (all_.total < fileItem.size) {
    all_ = scene_ = {};
    return;
  }
  // The sizes are unsigned, so a subtraction stops at zero: 50 less 100 gives 0 and does not wrap
  // round.
  const auto subtract = [](std::uint32_t& from, std::uint32_t size) { from -= std::min(from, size); };
  for (Sizes* sizes : {&all_, isScene ? &scene_ : nullptr}) {
    if (!sizes) continue;
    subtract(sizes->total, fileItem.size);
    if (fileItem.IsDone()) subtract(sizes->loaded, fileItem.size);
  }
}

void DownloadSet::ForgetAll() {
  all_ = scene_ = {};
  mAssets.clear();
  sceneAssets_.clear();
}

void DownloadSet::OnLoadItemStart(const std::string& name) {
  if (!mAssets.contains(name)) return;
  ClientEventManager::GetInstance().PushEvent(GEDownloadLoadStatus, false, 0, {name, all_.loaded, all_.total});
}

void DownloadSet::OnLoadItemFinished(const std::string& name, std::uint32_t size) {
  // The entry goes whatever its count, so a second event for the same name adds nothing.
  if (mAssets.erase(name) == 0) return;
  all_.loaded += size;
  if (std::erase(sceneAssets_, name) > 0) scene_.loaded += size;
}

}  // namespace Game::Common
