/*
 * Tracks the downloads that a scene or panel needs and puts them on the download manager's preload
 * list. An asset is resolved to its archive and that archive's dependencies, and the unfinished
 * ones are counted in the underlying DownloadSet, with scene and other items marked apart.
 * Finished items come in through OnLoadItemFinished, which notices when the scene is complete. For
 * a scene with something to fetch, AddScene reports the start, and TraceSceneEnd reports the end
 * with size and time.
 */
#include "ui/preload_manager.h"

#include <algorithm>
#include <optional>

#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "core/utf8.h"
#include "engine/clock.h"
#include "resources/assets/asset_bundle_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/downloads/download_trace.h"
#include "script/config/lua_data_manager.h"
#include "script/config/panel_sheets.h"
#include "script/config/scene_sheets.h"
#include "ui/game_ui_manager.h"

namespace Game::Common {
namespace {

AssetBundleManager& Archives() {
  return AssetBundleManager::GetInstance();
}

void LogCall(const char* call, const std::string& assetName, bool isScene) {
  GameDebugLog::Log(std::string("PreloadManager ") + call + "  assetName=" + assetName +
                    "     isScene=" + core::BoolText(isScene));
}

struct SceneArchives {
  std::string resource, archive;
  std::vector<std::string> dependencies;
};
/// Nothing for a scene that no sheet knows.
std::optional<SceneArchives> FindScene(int sceneId) {
  const auto row = script::LuaDataManager::GetInstance().GetEntitySheetById<Config::ConfScene>(sceneId);
  if (!row) return std::nullopt;
  SceneArchives scene{.resource = row->resource_name(), .archive = {}, .dependencies = {}};
  // The name goes from resource to asset path to archive, and the dependencies are looked up by
  // archive.
  scene.archive = Archives().GetBundleName(LoaderPathManager::GetAssetPath(scene.resource, EResourceType::Scene));
  scene.dependencies = Archives().GetAllDependencies(scene.archive);
  return scene;
}

}  // namespace

void PreloadManager::Start() {
  Listen(this, true);
}

void PreloadManager::Finish() {
  // Counts and the preload list are both emptied, so neither carries over to the next Start.
  ForgetAll();
  AutoLoadManager::GetInstance().ClearPreloadAssets();
  Listen(this, false);
}

void PreloadManager::AddAsset(const std::string& assetName, bool isScene) {
  LogCall("AddAsset", assetName, isScene);
  auto& downloads = AutoLoadManager::GetInstance();
  const std::string archive = Archives().GetBundleName(assetName);
  const auto add = [&](const std::string& name) {
    const auto item = downloads.GetFileItem(name);
    // An archive for which the download manager has no item is not missing, and is not counted.
    const bool missing = item && !item->IsDone();
    if (missing) AddFileItem(*item, isScene);
    // The asset's own archive joins the preload list even if it is done or has no item; a
    // dependency joins only while it is missing.
    if (missing || name == archive) downloads.AddPreloadAsset(name, false);
  };
  std::ranges::for_each(Archives().GetAllDependencies(archive), add);
  add(archive);
}

void PreloadManager::RemoveAsset(const std::string& assetName, bool isScene) {
  LogCall("RemoveAsset", assetName, isScene);
  const std::string archive = Archives().GetBundleName(assetName);
  const auto remove = [&](const std::string& name) {
    // Does not ask whether the item is done, so one that finished after AddAsset is still taken
    // out. Only the counts change here; the preload list keeps the name.
    if (const auto item = AutoLoadManager::GetInstance().GetFileItem(name)) RemoveFileItem(*item, isScene);
  };
  remove(archive);
  std::ranges::for_each(Archives().GetAllDependencies(archive), remove);
}

void PreloadManager::AddAssets(const std::vector<std::string>& assetNames, bool isScene) {
  for (const std::string& name : assetNames) AddAsset(name, isScene);
}
void PreloadManager::RemoveAssets(const std::vector<std::string>& assetNames, bool isScene) {
  for (const std::string& name : assetNames) RemoveAsset(name, isScene);
}

/// What the scene needs is counted twice, as RemoveScene takes it out twice.
void PreloadManager::AddScene(int sceneId) {
  const auto scene = FindScene(sceneId);
  if (!scene) return;
  beginLoadTime_ = engine::Clock::realTime();
  scenePath_ = scene->resource;
  // These are archive names already, and AddAsset passes them through GetBundleName again, so that
  // lookup has to accept them too.
  AddAsset(scene->archive, true);
  AddAssets(scene->dependencies, true);
  // With nothing to fetch, no start is reported.
  if (totalSceneSize() == 0) return;
  Trace(DownLoadTraceEvent::DownLoadTraceDataEventStart,
        core::ToValue(DownLoadTraceDataStart::Of(DownLoadTraceEvent::TypeScene, scenePath_, totalSceneSize())));
}

void PreloadManager::AddSceneAssociatePanel(int sceneId) {
  const auto map = GameUIManager::GetConfUIMap(sceneId);
  if (!map) return;
  for (const std::string& panel : map->accompany()) {
    // Added as not belonging to the scene, so these panels do not hold up the scene's own
    // progress.
    AddAsset(core::LowerCase(LoaderPathManager::GetAssetPath(panel, EResourceType::UIPanel)), false);
  }
}

void PreloadManager::RemoveScene(int sceneId) {
  const auto scene = FindScene(sceneId);
  if (!scene) return;
  RemoveAsset(scene->archive, true);
  RemoveAssets(scene->dependencies, true);
}

bool PreloadManager::CheckSceneLoadFinished(int sceneId) const {
  // Asks the download manager and not the counts of this set, so the answer also holds for a scene
  // that was never added.
  const auto& downloads = AutoLoadManager::GetInstance();
  if (downloads.IsFinish()) return true;
  const auto scene = FindScene(sceneId);
  if (!scene) return true;
  const auto present = [&](const std::string& name) {
    const auto item = downloads.GetFileItem(name);
    // No item means that there is nothing to wait for.
    return !item || item->IsDone();
  };
  return present(scene->archive) && std::ranges::all_of(scene->dependencies, present);
}

void PreloadManager::OnLoadItemFinished(const std::string& name, std::uint32_t size) {
  // Has to be read before the base class updates the counts. Comparing before and after reports
  // the end only on the item that completes the scene, and not on those that follow.
  const bool waited = !IsSceneLoaded();
  DownloadSet::OnLoadItemFinished(name, size);
  if (waited && IsSceneLoaded() && loadedSceneSize() > 0) TraceSceneEnd();
}

void PreloadManager::TraceSceneEnd() {
  // The exchange below empties the path, so an end is sent at most once for each AddScene. There
  // is one path and one start time, so a later AddScene replaces those of the scene before it.
  if (scenePath_.empty()) return;
  const float cost = engine::Clock::realTime() - beginLoadTime_;
  Trace(DownLoadTraceEvent::DownLoadTraceDataEventEnd,
        core::ToValue(DownLoadTraceDataEnd::Of(DownLoadTraceEvent::TypeScene, std::exchange(scenePath_, ""),
                                               loadedSceneSize(), cost, true, false)));
}

}  // namespace Game::Common
