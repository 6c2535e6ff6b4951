/*
 * Turns an asset's name into its archive and the archives which that one depends on, and requests
 * or withdraws each at AutoLoadManager. Missing ones are also entered in the DownloadSet base,
 * which does the counting. Both directions handle the dependencies first and the archive itself
 * last.
 */
#include "resources/downloads/top_level_load_manager.h"

#include "common/log/game_debug_log.h"
#include "resources/assets/asset_bundle_manager.h"
#include "resources/downloads/auto_load_manager.h"

namespace Game::Common {

void TopLevelLoadManager::Finish() {
  Clear();
  Listen(this, false);
}

void TopLevelLoadManager::AddFileItem(const FileItem& fileItem, bool isScene) {
  GameDebugLog::Log("TopLevelLoadManager  AddFileItem name= " + fileItem.name);
  // The base has to be named: this method hides the one of the same name and would otherwise call
  // itself.
  DownloadSet::AddFileItem(fileItem, isScene);
}
void TopLevelLoadManager::RemoveFileItem(const FileItem& fileItem, bool isScene) {
  GameDebugLog::Log("TopLevelLoadManager  RemoveFileItem name= " + fileItem.name);
  DownloadSet::RemoveFileItem(fileItem, isScene);
}

void TopLevelLoadManager::AddDownLoadAsset(const std::string& assetName, bool isScene, bool alwaysTry) {
  const auto& archives = AssetBundleManager::GetInstance();
  const std::string archive = archives.GetBundleName(assetName);
  GameDebugLog::Log("TopLevelLoadManager  AddDownLoadAsset name= " + archive);
  auto& downloads = AutoLoadManager::GetInstance();
  const auto add = [&](const std::string& name) {
    const auto item = downloads.GetFileItem(name);
    // A name without an item does not count as missing, so it is never entered in the set.
    const bool missing = item && !item->IsDone();
    if (missing) AddFileItem(*item, isScene);
    // The archive itself is requested even when it is done or unknown; a dependency only when it
    // is missing. With one of two dependencies done, two requests go out.
    if (missing || name == archive)
      downloads.LoadAsync(
          name, [](bool) {}, static_cast<int>(EPriorityLevel::Urgent), alwaysTry);
  };
  for (const std::string& name : archives.GetAllDependencies(archive)) add(name);
  add(archive);
}

void TopLevelLoadManager::CancelDownLoadAsset(const std::string& assetName) {
  const auto& archives = AssetBundleManager::GetInstance();
  const std::string archive = archives.GetBundleName(assetName);
  GameDebugLog::Log("TopLevelLoadManager  CancelDownLoadAsset name= " + archive);
  auto& downloads = AutoLoadManager::GetInstance();
  const auto cancel = [&](const std::string& name) {
    const auto item = downloads.GetFileItem(name);
    if (item && !item->IsDone()) downloads.RemoveAsync(name);
  };
  for (const std::string& name : archives.GetAllDependencies(archive)) cancel(name);
  cancel(archive);
}

}  // namespace Game::Common
