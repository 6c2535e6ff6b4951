/*
 * Answers questions about an asset path by turning it into archive names and looking these up in
 * the download lists. AssetBundleManager supplies the archive and its dependencies, and
 * AutoLoadManager tells which of them are still missing. The functions only look; they start no
 * download.
 */
#include "resources/downloads/down_utils.h"

#include "common/log/game_debug_log.h"
#include "resources/assets/asset_bundle_manager.h"
#include "resources/downloads/auto_load_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/model_sheets.h"

namespace Game::Common {
namespace {

/// Null when it is on the device.
std::shared_ptr<FileItem> FindMissing(const std::string& bundle) {
  const auto item = AutoLoadManager::GetInstance().GetFileItem(bundle);
  return item && !item->IsDone() ? item : nullptr;
}

/// The asset's archive behind those that it needs.
std::vector<std::string> BundlesOf(const std::string& path) {
  const std::string bundle = AssetBundleManager::GetInstance().GetBundleName(path);
  std::vector<std::string> bundles = AssetBundleManager::GetInstance().GetAllDependencies(bundle);
  // The asset's own archive must stay last, because CheckIsAllDownloadComplete takes it from the
  // back.
  bundles.push_back(bundle);
  return bundles;
}

}  // namespace

bool DownUtils::CheckIsAllDownloadComplete(const std::string& path) {
  GameDebugLog::Log("CheckIsAllDownloadComplete  path : " + path);
  const std::vector<std::string> bundles = BundlesOf(path);
  // The asset's own archive is asked about first, which spares the search through its
  // dependencies.
  if (FindMissing(bundles.back())) {
    GameDebugLog::Log("CheckIsAllDownloadComplete not downloadComplete 1111  not done ");
    return false;
  }
  return std::ranges::none_of(bundles, [](const std::string& each) { return FindMissing(each) != nullptr; });
}

bool DownUtils::IsPreLoaded(const std::string& path) {
  // Concerns the asset's own archive alone, not its dependencies.
  return AutoLoadManager::GetInstance().IsPreLoad(AssetBundleManager::GetInstance().GetBundleName(path));
}

float DownUtils::CacelNeedLoadSize(const std::string& path) {
  float size = 0;
  for (const std::string& each : BundlesOf(path)) {
    // Archives that are here add nothing: with 3,000,000 bytes missing and 1,000,000 present, the
    // result is 3,000,000.
    if (const auto item = FindMissing(each)) size += static_cast<float>(item->size);
  }
  return size;
}

std::string DownUtils::GetAvatarModelPath(int templateId) {
  const auto row = script::LuaDataManager::GetInstance().GetEntitySheetById<Config::ConfModel>(templateId);
  return row ? row->model_path() + "/Prefab/" + row->model_name() : "";
}

}  // namespace Game::Common
