/*
 * Carries a change of maps from a scene's name to the shown scene: it fetches what the map needs,
 * loads the asset and shows it. Each step hands the same ChangePtr on through a callback, and the
 * answers to the fetch and the load compare it with change_, since another request may have
 * replaced it meanwhile. A scene that does not load leads to GoBack, which begins a change to the
 * last map.
 */
#include <algorithm>

#include "assets/packaged.h"
#include "common/log/game_debug_log.h"
#include "common/state/present_map.h"
#include "engine/clock.h"
#include "render/lighting/render_setting_loader.h"
#include "resources/assets/asset_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "resources/downloads/down_utils.h"
#include "resources/downloads/download_trace.h"
#include "resources/downloads/top_level_load_manager.h"
#include "ui/wait_load_map_manager.h"
#include "world/scene/map_manager.h"

// From a scene's name to the scene on the screen.
namespace Game::Common {

/// Where the map's row says so, the player sees the download that it waits for.
void MapManager::LoadScene(const ChangePtr& change) {
  auto& waits = WaitLoadMapManager::GetInstance();
  if (waits.beginLoadTime > 0) waits.ExitDownLoadMap();  // for a map that nobody wants any more
  // Set before the fetch begins, because OnUpdate takes a set flag without a running wait to mean
  // that the player has left the download.
  change->isFetched = true;
  waits.LoadSceneRes(change->sceneId, VoidDelegate::While(this, [this, change] {
                       change->isFetched = false;
                       if (change == change_) OpenScene(change);
                     }));
}

void MapManager::OpenScene(const ChangePtr& change) {
  const std::string path = LoaderPathManager::GetAssetPath(change->resource, EResourceType::Scene);
  Download download{engine::Clock::preciseRealTime()};
  if (!DownUtils::CheckIsInPack(path) && !DownUtils::IsPreLoaded(path)) {
    // Only the size query and the download list get the lower-case name; the load below keeps the
    // path as it is. The lambda takes unsigned char because std::tolower is undefined for negative
    // values.
    std::string file = path;
    std::ranges::transform(file, file.begin(), [](unsigned char c) { return std::tolower(c); });
    download.bytes = static_cast<std::uint64_t>(DownUtils::CacelNeedLoadSize(file));
    if (download.bytes > 0) {
      Trace(DownLoadTraceEvent::DownLoadTraceDataEventStart,
            core::ToValue(DownLoadTraceDataStart::Of(DownLoadTraceEvent::TypeScene, change->resource, download.bytes)));
      auto& awaited = TopLevelLoadManager::GetInstance();
      awaited.Finish();
      awaited.Start();
      awaited.AddDownLoadAsset(file, true, false);
    }
  }
  // A reported progress of 1.0 is kept as 0.99, as registered work may still be going on;
  // FinishLoad sets the full 1.
  AssetManager::GetInstance().LoadAsync(
      path,
      LoadComplete::While(this,
                          [this, change, download](const std::string& path, engine::Object* scene) {
                            ShowScene(change, path, scene, download);
                          }),
      LoadProgress::While(this, [change](float progress) { change->progress = std::min(progress, 0.99f); }));
}

void MapManager::ShowScene(const ChangePtr& change, const std::string& path, engine::Object* asset, Download download) {
  auto& assets = AssetManager::GetInstance();
  if (change != change_) {  // another map was asked for meanwhile
    // If the newer change wants the same resource, its own load still needs this bundle, so it
    // stays.
    if (change->resource != change_->resource) assets.UnloadBundle(path, false);
    return;
  }
  const auto* const scene = dynamic_cast<engine::SceneObject*>(asset);
  if (download.bytes > 0) {
    const auto seconds = static_cast<float>(engine::Clock::preciseRealTime() - download.begin);
    Trace(DownLoadTraceEvent::DownLoadTraceDataEventEnd,
          core::ToValue(DownLoadTraceDataEnd::Of(DownLoadTraceEvent::TypeScene, change->resource, download.bytes,
                                                 seconds, scene != nullptr, false)));
  }
  if (!scene) {
    GameDebugLog::LogError("the scene " + path + " could not be loaded; the player goes back to the last map");
    return GoBack();
  }
  assets::ShowScene(*scene, path);
  if (presentMap.sceneId != last_->sceneId) {
    RenderSettingLoader::Clear();
    RenderSettingLoader::SaveDefault();
  }
  OnSceneShown();
  assets.UnloadBundle(path, false);
}

// The resource equals that of the scene still shown, so Begin finds isNewScene false and nothing
// is loaded again: a failed load cannot lead to another one here. The old onLoadStart is passed on
// so that the map's work gets registered anew.
void MapManager::GoBack() {
  Begin({.sceneId = last_->sceneId, .resource = last_->resource, .onLoadStart = last_->onLoadStart}, false);
}

}  // namespace Game::Common
