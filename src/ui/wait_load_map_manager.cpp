/*
 * Turns scene ids into a queue of the scenes and panels that are missing on the device, and loads
 * them one after the other. The Load methods filter the ids, and the DownLoad methods reset the
 * state with BeginSet, fill the queue, open the UI and call StartLoad. The completion of each load
 * calls StartLoad again, until an empty queue closes the UI and runs the caller's callback.
 * ExitDownLoadMap breaks this chain and drops the callback.
 */
#include "ui/wait_load_map_manager.h"

#include <algorithm>

#include "core/parse.h"
#include "core/utf8.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/down_utils.h"
#include "resources/downloads/download_trace.h"
#include "resources/downloads/top_level_load_manager.h"
#include "script/config/lua_data_manager.h"
#include "script/config/scene_sheets.h"

namespace Game::Common {
namespace {

script::Row<Config::ConfScene> FindScene(int sceneId) {
  return script::LuaDataManager::GetInstance().GetEntitySheetById<Config::ConfScene>(sceneId);
}

std::string PanelPath(const std::string& panel) {
  // The lower-case path serves both for the pack check and as the name in the queue, so two
  // spellings of a panel that differ in case alone count as one.
  return core::LowerCase(LoaderPathManager::GetAssetPath(panel, EResourceType::UIPanel));
}

const std::string& TypeOf(const LoadMapObj& obj) {
  return obj.type == EResourceType::Scene ? DownLoadTraceEvent::TypeScene : DownLoadTraceEvent::TypeUI;
}

}  // namespace

std::string WaitLoadMapManager::GetScenePath(int sceneId) {
  const auto row = sceneId < 1 ? nullptr : FindScene(sceneId);
  return row ? LoaderPathManager::GetAssetPath(row->resource_name(), EResourceType::Scene) : "";
}
bool WaitLoadMapManager::CheckMapIsLoaded(const std::string& scenePath) {
  return DownUtils::CheckIsInPack(core::LowerCase(scenePath));
}
bool WaitLoadMapManager::CheckPreParePanelIsLoaded(const std::vector<std::string>& preparePanel) {
  // An empty list counts as loaded, so a scene without panels depends on its map alone.
  return std::ranges::all_of(preparePanel,
                             [](const std::string& panel) { return DownUtils::CheckIsInPack(PanelPath(panel)); });
}
bool WaitLoadMapManager::CheckIsResourceLoaded(const std::vector<std::string>& preparePanel,
                                               const std::string& scenePath) {
  return CheckPreParePanelIsLoaded(preparePanel) && CheckMapIsLoaded(scenePath);
}

void WaitLoadMapManager::LoadSceneRes(int newSceneId, VoidDelegate completeCallback) {
  // One id yields at most one entry, so the first entry below is the whole result.
  const std::vector<NeedLoadMapObj> needed = GetHasNeedLoadRes({std::to_string(newSceneId)});
  if (needed.empty()) return completeCallback();
  DownLoadMap(needed[0].scenePath, needed[0].list, std::move(completeCallback), needed[0].cannotcanceldownload);
}

void WaitLoadMapManager::LoadMultipleSceneRes(const std::vector<std::string>& sceneIds, VoidDelegate completeCallback) {
  DownLoadMultipleMap(GetHasNeedLoadRes(sceneIds), std::move(completeCallback));
}

std::vector<NeedLoadMapObj> WaitLoadMapManager::GetHasNeedLoadRes(const std::vector<std::string>& sceneIds) const {
  std::vector<NeedLoadMapObj> needed;
  for (const std::string& text : sceneIds) {
    const auto id = core::TryParseNumber<int>(text);
    const auto row = id ? FindScene(*id) : nullptr;
    // Scenes of another loading type are passed over even when their files are missing, so
    // LoadSceneRes calls back at once for them.
    if (!row || row->loading_type() != 1) continue;
    NeedLoadMapObj scene{GetScenePath(*id), row->prepare_panel(), row->cannotcanceldownload()};
    if (!CheckIsResourceLoaded(scene.list, scene.scenePath)) needed.push_back(std::move(scene));
  }
  return needed;
}

void WaitLoadMapManager::DownLoadMap(const std::string& scenePath, const std::vector<std::string>& preparePanel,
                                     VoidDelegate completeCallback, int cannotcanceldownload) {
  // This comes before the queue is filled, because it clears the queue.
  BeginSet(std::move(completeCallback));
  DownLoadMap(scenePath, preparePanel);
  // The UI opens before StartLoad, which closes it again at once when the queue turns out to be
  // empty.
  OpenDownLoadUI({static_cast<int>(Kind::Map), scenePath, nullptr, cannotcanceldownload});
  StartLoad();
}

void WaitLoadMapManager::DownLoadMultipleMap(const std::vector<NeedLoadMapObj>& list, VoidDelegate completeCallback) {
  if (list.empty()) return completeCallback();
  BeginSet(std::move(completeCallback));
  int cannotCancel = 0;
  for (const NeedLoadMapObj& scene : list) {
    // Once a scene has the value 1, it holds for the whole wait; until then the latest scene
    // decides. The values 0, 1, 0 give 1, because the third is no longer read.
    if (cannotCancel != 1) cannotCancel = scene.cannotcanceldownload;
    DownLoadMap(scene.scenePath, scene.list);
  }
  OpenDownLoadUI({static_cast<int>(Kind::Map), "", nullptr, cannotCancel, 1});
  StartLoad();
}

void WaitLoadMapManager::BeginSet(VoidDelegate completeCallback) {
  loadMapResList_.clear();
  loadCompete_ = std::move(completeCallback);
  // The previous set of downloads is closed before the new one starts, so the assets added
  // afterwards belong to this wait.
  TopLevelLoadManager::GetInstance().Finish();
  TopLevelLoadManager::GetInstance().Start();
}

void WaitLoadMapManager::DownLoadMap(const std::string& scenePath, const std::vector<std::string>& preparePanel) {
  if (!CheckMapIsLoaded(scenePath)) AddLoadMapObj(scenePath, EResourceType::Scene);
  for (const std::string& panel : preparePanel) {
    const std::string path = PanelPath(panel);
    if (!DownUtils::CheckIsInPack(path)) AddLoadMapObj(path, EResourceType::UIPanel);
  }
}

bool WaitLoadMapManager::IsExitMapObj(const std::string& assetName, EResourceType etype) const {
  // Type and name must both match, as the defaulted comparison of LoadMapObj covers both fields.
  return std::ranges::find(loadMapResList_, LoadMapObj{etype, assetName}) != loadMapResList_.end();
}

void WaitLoadMapManager::AddLoadMapObj(const std::string& assetName, EResourceType etype) {
  // Maps of one set may share a panel; it is queued and downloaded once.
  if (IsExitMapObj(assetName, etype)) return;
  loadMapResList_.push_back({etype, assetName});
  TopLevelLoadManager::GetInstance().AddDownLoadAsset(assetName, etype == EResourceType::Scene, true);
}

void WaitLoadMapManager::StartLoad() {
  if (loadMapResList_.empty()) {
    // The state is cleared and the UI closed before the callback runs, because the callback may
    // begin another wait. The exchange empties loadCompete_ before the call, so a callback stored
    // by that new wait is not wiped out.
    currentLoadMapObj_.reset();
    currentLoadComplete_ = nullptr;
    DownLoadMapComplete();
    return std::exchange(loadCompete_, nullptr)();
  }
  // Taken by value, since the entry leaves the queue on the next line and the closure below needs
  // it later.
  const LoadMapObj current = std::move(loadMapResList_.front());
  loadMapResList_.pop_front();
  // Set before the request goes out, because the completion compares itself with this member and
  // does nothing when they differ.
  currentLoadMapObj_ = current;
  Begin(TypeOf(current), core::LowerCase(current.assetName));
  currentLoadComplete_ = [self = engine::Ptr(this), current](const std::string&, engine::Object*) {
    if (!self || self->currentLoadMapObj_ != current) return;  // another wait has begun
    self->End(TypeOf(current), core::LowerCase(current.assetName), true);
    self->StartLoad();
  };
  // The callback is also kept in a member so that ExitDownLoadMap can name it when it withdraws
  // the request.
  AssetManager::GetInstance().LoadAsync(current.assetName, currentLoadComplete_, {}, EPriorityLevel::Urgent, true);
}

/// The resource that is on its way is withdrawn as well, and forgotten: the next leave must not report it again.
void WaitLoadMapManager::ExitDownLoadMap() {
  auto& downloads = TopLevelLoadManager::GetInstance();
  const std::optional<LoadMapObj> current = std::exchange(currentLoadMapObj_, std::nullopt);
  if (current) {
    AssetManager::GetInstance().RemoveAssetRequestCallback(current->assetName,
                                                           std::exchange(currentLoadComplete_, nullptr));
    // StartLoad has already taken this resource off the queue. Putting it back lets the loop below
    // cancel it with the rest: while A loads, the queue holds B and C, and afterwards A, B and C
    // are cancelled.
    loadMapResList_.push_front(*current);
    End(DownLoadTraceEvent::TypeScene, core::LowerCase(current->assetName), false);
  }
  for (const LoadMapObj& obj : loadMapResList_) downloads.CancelDownLoadAsset(obj.assetName);
  // With nothing queued or under way, the set of downloads is left open, because other waits use
  // the same TopLevelLoadManager and it may be theirs.
  if (!loadMapResList_.empty()) downloads.Finish();
  loadMapResList_.clear();
  loadCompete_ = nullptr;
  DownLoadMapComplete();
}

// Shared by the normal end and by the leave. It does not run the caller's callback; StartLoad does
// that itself.
void WaitLoadMapManager::DownLoadMapComplete() {
  CloseDownLoadUI();
  ResetTimes();
}

}  // namespace Game::Common
