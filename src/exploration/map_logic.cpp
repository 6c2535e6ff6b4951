/*
 * Runs one map from the load of its scene until the next load starts: builds board, token, marks
 * and fog, searches paths and leads the camera. LoadScene gives the scene change an operation that
 * is done once progress and resources are there and InitScene has run; the notices heard in Begin
 * drive the rest. Cells come from Progress, and the graph, the fog and the token's place are
 * refreshed from it. The members graph_, player_, assist_ and isCameraInit_ tell which parts
 * exist, and methods check them because Clear may run inside a callback.
 */
#include "exploration/map_logic.h"

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "core/format_text.h"
#include "engine/scene/graveyard.h"
#include "engine/scene/scene.h"
#include "entity/actor_instance.h"
#include "exploration/map_config.h"
#include "exploration/node_objects.h"
#include "exploration/progress.h"
#include "render/environment/war_fog.h"
#include "script/config/scene_sheets.h"
#include "ui/game_ui_manager.h"
#include "world/camera/tp_camera.h"
#include "world/scene/map_manager.h"

namespace Game::Logic::Exploration {

using Common::GameDebugLog;
using Common::MapManager;
using Common::TPCamera;
using core::FormatText;
using engine::Vector3;

namespace {

// The path must not be empty, since back() reads the goal from it; SearchPath has returned by then
// for an empty one.
std::string Describe(const std::vector<Location>& path) {
  constexpr const char* kLine = "======================searchPath===========================";
  std::string steps;
  for (std::size_t i = 0; i < path.size(); ++i) steps += "[" + std::to_string(i) + "]" + path[i].xyzToString() + " ";
  return FormatText("{0}\ntarget = {1}\npath array = {2}\n{0}", {kLine, path.back().ToString(), steps});
}

}  // namespace

// --- Its life --------------------------------------------------------------------------------------------------------

MapLogic::~MapLogic() {
  // The target is kept across scene loads, so the map has to destroy it itself.
  if (cameraTarget_) cameraTarget_->Destroy();
}

// Must be called on the finished derived object, not from this class's constructor, because self()
// is pure virtual. It also has to come before MoveCameraByNodeId, which uses cameraTarget_ without
// a check.
void MapLogic::Begin() {
  const auto listen = [this](const auto& notice, auto call) { notice.Hear(&self(), call); };
  // Unlike the two scene notices below, this one does not ask for the scene's type: the start of
  // any load clears the map.
  listen(Common::SceneLoadStarted, [this] { Clear(); });
  listen(Common::SceneResourcesLoaded, [this](int sceneId) {
    if (IsOwnScene(sceneId)) Common::GameUIManager::GetInstance().CloseAllUIAndOpenHud();
  });
  listen(Common::BeforeSceneLoadEnds, [this](int sceneId) {
    if (IsOwnScene(sceneId)) InitCamera();
  });
  listen(game_.events.addUnLockNodes, [this] { OnAddUnLockNodes(); });
  listen(game_.events.addFinishedNodes, [this] { OnAddFinishedNodes(); });
  listen(game_.events.adjustPlayerPosition, [this] { OnAdjustPlayerPoistion(); });
  listen(game_.events.walkToStop, [this] { OnWalkToStop(); });
  cameraTarget_ = &engine::Scene::Create(game_.cameraTarget);
  cameraTarget_->KeepAcrossLoads();
}

void MapLogic::LoadScene(int sceneId) {
  const auto build = std::make_shared<Common::MapAsyncOperation>();
  // onUpdate is a member of build, so it takes a plain reference to isDone. A copy of the shared
  // pointer would make build own itself and never be freed; onLoadStart holds the pointer instead.
  build->onUpdate = [&game = game_, &isDone = build->isDone] {
    Progress& progress = game.progress();
    if (!progress.IsInit() || !MapManager::GetInstance().IsResourceLoadFinished()) return;
    // The flag is used up here, so a later map is not built from it before the progress is set
    // anew.
    progress.SetIsInit(false);
    game.logic().InitScene();
    isDone = true;
  };
  // If isDone is already true, this build ran before and used up IsInit. Both are put back, as
  // onUpdate would otherwise go on waiting for the flag.
  const auto onLoadStart = [&game = game_, build](int) {
    // When the next map cannot be loaded, the player comes back to this one as it was.
    if (std::exchange(build->isDone, false)) game.progress().SetIsInit(true);
    MapManager::GetInstance().RegisterPostAsyOperation(build);
  };
  MapManager::GetInstance().LoadSceneById(sceneId, Common::IntValueDelegate(onLoadStart));
}

bool MapLogic::IsOwnScene(int sceneId) const {
  const auto row = script::FindRow<Config::ConfScene>(sceneId, false);
  return row && row->scene_type() == static_cast<int>(game_.sceneType);
}

void MapLogic::Clear() {
  // The token and the marks may be the caller: scripts hear when an effect ends.
  if (player_) engine::Graveyard::Bury(std::move(player_))->Leave();
  graph_ = nullptr;
  game_.objects().Clear();
  isCameraInit_ = false;
  if (assist_) engine::Graveyard::Bury(std::move(assist_))->Clear();
  ListenToCamera(false);
  // Dropped without a call: whoever waited for the camera hears nothing once the map is cleared.
  onCameraMoveEnd_ = nullptr;
}

// May run again on a map that still stands: graph, token and marks are made just where missing,
// while objects and fog are set up anew. The graph has to come before InitFog, which does nothing
// without it.
void MapLogic::InitScene() {
  if (!graph_) {
    graph_ = std::make_unique<HexGrid>();
    graph_->InitBounds(game_.progress().GetBoundList());
    graph_->InitBlocks(game_.progress().GetBlockList());
  }
  game_.objects().InitMap();
  InitPlayer();
  InitFog();
  if (!assist_) assist_ = std::make_unique<JourneyAssist>();
}

void MapLogic::InitPlayer() {
  // The node is not asked for while a token exists. If it is missing, the map stays without a
  // token: InitCamera then stops early and SearchPath answers TargetNotReachable.
  const auto node = player_ ? std::nullopt : game_.progress().GetCurPlayerNode();  // a missing one is logged
  if (node) {
    player_ = std::make_unique<JourneyPlayer>(game_, game_.progress().walker(), PlaceOf(node->GetLocation()));
  }
}

// --- The player's progress -------------------------------------------------------------------------------------------

void MapLogic::OnAddUnLockNodes() {
  if (!graph_) return;
  graph_->InitBounds(game_.progress().GetBoundList());
  InitFog();
}
// Replaced and removed nodes come through here too. Just the blocks are read again; the bounds
// change in OnAddUnLockNodes.
void MapLogic::OnAddFinishedNodes() {
  if (!graph_) return;
  graph_->InitBlocks(game_.progress().GetBlockList());
  InitFog();
}
void MapLogic::OnAdjustPlayerPoistion() {
  if (!player_) return;
  if (const auto node = game_.progress().GetCurPlayerNode()) player_->SetPosition(PlaceOf(node->GetLocation()));
  MoveCameraToPlayer(false, nullptr);
  // Has to come after the camera move: Follow switches the gestures off and, when told false, adds
  // no listener that would switch them on again.
  EnableGestures(true);
}

// --- Fog -------------------------------------------------------------------------------------------------------------

engine::SceneObject* MapLogic::FindDrawer() {
  // A Ptr reads as missing once its object is gone, so the drawer of a new scene is looked up
  // afresh.
  if (!drawer_) drawer_ = engine::Scene::Find(game_.drawer);
  return drawer_.get();
}

void MapLogic::InitFog() {
  if (!graph_) return;
  engine::SceneObject* const drawer = FindDrawer();
  WarFog* const fog = drawer ? drawer->Get<WarFog>() : nullptr;
  if (!fog) {
    game_.complain(FormatText("warFogInstance is null. {0} not found.", {game_.drawer}));
    return;
  }
  fog_.Fill(game_.progress(), *graph_, *this);
  // Padding widens the square on both sides, and the origin moves back by the same amount. With a
  // FogSide of 100 and a padding of 5, the side is 110 and the origin lies 5 below the drawer's x
  // and z.
  const float side = static_cast<float>(FogSide(*drawer)) + 2 * fog->padding;
  fog->origin = drawer->transform().position() - Vector3(fog->padding, 0, fog->padding);
  fog->size = {side, 0, side};
  fog->UpdateMeshes_Vector3(fog_.interior, fog_.outer, &fog_.lockEdge, &fog_.unlockEdge);
}

// --- Places and paths ------------------------------------------------------------------------------------------------

Vector3 MapLogic::PlaceOf(Location cell) const {
  const Vector3 place = Location::HexToPixel(cell);
  return Coordinate ? Coordinate->ToWorld(place) : place;
}
Location MapLogic::CellAt(Vector3 place) const {
  return Location::FromPosition(Coordinate ? Coordinate->ToLocal(place) : place);
}

Location MapLogic::PlayerCell() const {
  // Without a token this is the cell 0,0, and CheckSearchPath and GetDistanceToPlayer then count
  // from there.
  return player_ ? CellAt(player_->GetPosition()) : Location();
}

int MapLogic::GetPlayerNodeId() const {
  const Location cell = PlayerCell();
  if (const auto node = game_.progress().GetNodeData(cell.x, cell.z)) return node->Id;
  game_.complain(FormatText("[GetPlayerNodeId] not found nodeData where x = {0}, z= {1}", {cell.x, cell.z}));
  return 0;
}
Vector3 MapLogic::GetNodePosition(int nodeId) const {
  const auto node = game_.progress().GetNodeData(nodeId);
  // An unknown id gives 0,0,0, so the result alone does not tell that the cell is missing.
  return node ? PlaceOf(node->GetLocation()) : Vector3();
}

// Asks Progress and not the graph, so it needs no board, unlike GetSearchPathNeighbors.
std::vector<Location> MapLogic::GetNeighbors(int x, int z) const {
  std::vector<Location> found;
  for (const Location next : HexGrid::GetAllNeighbors({x, z})) {
    if (game_.progress().IsMapBound(next)) found.push_back(next);
  }
  return found;
}
std::vector<Location> MapLogic::GetSearchPathNeighbors(int x, int z) const {
  return graph_ ? graph_->Neighbors({x, z}) : std::vector<Location>();
}

int MapLogic::CheckSearchPath(int x, int z) const {
  if (!graph_) {
    game_.complain("please call method InitGraph() before search path!");
    return -2;
  }
  const auto path = AStarSearch(*graph_, PlayerCell(), {x, z}).GetPath();
  // An empty path counts as none, so the result is -1 or at least 1 once there is a graph.
  return path && !path->empty() ? static_cast<int>(path->size()) : -1;
}

MapLogic::SearchPathResultEnum MapLogic::SearchPath(int x, int z) {
  if (!graph_) {
    game_.complain("please call method InitGraph() before search path!");
    return NotInit;
  }
  const Location goal(x, z);
  // A missing token is reported like a missing path; NotInit is kept for a missing graph, or a
  // token that is lost during the camera move below.
  const auto path = player_ ? AStarSearch(*graph_, PlayerCell(), goal).GetPath() : std::nullopt;
  if (!path || path->empty()) {
    game_.Tell("[SearchPath] the goal not reachable!");
    return TargetNotReachable;
  }

  if (game_.isTalkative) GameDebugLog::Log(Describe(*path));

  // The camera goes first: a jump ends at once, and gives the map back to the player.
  MoveCameraToPlayer(false, nullptr);
  if (!player_) return NotInit;  // whoever waited for the camera has left the map
  const int count = static_cast<int>(path->size());
  Places places(path->size());
  std::ranges::transform(*path, places.begin(), [this](Location cell) { return PlaceOf(cell); });
  // The second argument is the index to start from. With a TransferMinDistance of 10, a path of 9
  // cells gives 0 and is walked from its first place, while one of 10 gives 9, the last place, so
  // the token jumps to the goal.
  player_->SetTarget(std::move(places), count < game_.progress().TransferMinDistance() ? 0 : count - 1);
  return Success;
}

// --- The token -------------------------------------------------------------------------------------------------------

void MapLogic::ChangePlayerState(const std::string& animationName, const std::string& effectName,
                                 Common::VoidDelegate onStateEndAction) {
  // Without a token the end action is dropped and not called.
  if (player_) player_->ChangePlayerState(animationName, effectName, std::move(onStateEndAction));
}
void MapLogic::UpdatePlayerView(bool forceUpdate) {
  if (player_) player_->UpdatePlayerView(forceUpdate);
}
std::vector<Location> MapLogic::GetPlayerWalkList() const {
  std::vector<Location> cells;
  if (player_) {
    for (const Vector3 place : player_->GetWalkList()) cells.push_back(CellAt(place));
  }
  return cells;
}
void MapLogic::ClearPlayerWalkList() {
  if (player_) player_->ClearWalkList();
}

// --- Marks -----------------------------------------------------------------------------------------------------------

bool MapLogic::HasMarks() const {
  if (!assist_) game_.Tell("please call initAssist method first!");
  return assist_ != nullptr;
}

void MapLogic::DrawPath(const Places& positionArray, int index) {
  if (!HasMarks()) return;
  // An index equal to the size means that no places are left, so the drawn path is cleared, as it
  // is without a token.
  if (index < 0 || index >= static_cast<int>(positionArray.size()) || !player_) return assist_->ClearPath();
  std::vector<DrawPathData> path;
  // Each place carries the key of its cell: for cell 3,5 that is 3 * 65536 + 5 = 196613.
  const auto add = [&](Vector3 place) { path.push_back({place, GetHashCode(CellAt(place))}); };
  add(player_->GetPosition());
  std::for_each(positionArray.begin() + index, positionArray.end(), add);
  assist_->DrawPath(path);
}

void MapLogic::DrawArrow(const std::vector<int>& nodeIdList) {
  if (!HasMarks() || nodeIdList.empty()) return;
  Places places;
  for (const int id : nodeIdList) {
    // Ids without a node are skipped, so fewer places than ids, or none, may reach the assist.
    if (const auto node = game_.progress().GetNodeData(id)) places.push_back(PlaceOf(node->GetLocation()));
  }
  assist_->DrawArrow(places);
}

void MapLogic::PlayEffect(int nodeId, const std::string& effectName, EndHandler onParticleEnd) {
  if (!HasMarks()) return;
  const auto node = game_.progress().GetNodeData(nodeId);
  // The end handler is not called in this case, so a caller must not count on hearing from it.
  if (!node) return GameDebugLog::LogError("node id is invalid where node id = " + std::to_string(nodeId));
  assist_->PlayEffect(nodeId, PlaceOf(node->GetLocation()), effectName, std::move(onParticleEnd));
}
void MapLogic::ClearEffect(int nodeId, const std::string& effectName) {
  if (HasMarks()) assist_->ClearEffect(nodeId, effectName);
}

// --- The camera ------------------------------------------------------------------------------------------------------

void MapLogic::InitCamera() {
  TPCamera& camera = TPCamera::GetInstance();
  camera.SetCameraView(TPCamera::ECameraView::JourneyView);
  Entity::ActorInstance* const actor = player_ ? player_->GetActor() : nullptr;
  // Without an actor isCameraInit_ stays false, and later camera calls end in the complaint of
  // HasCamera. InitScene therefore has to make the token first.
  if (!actor) return;
  camera.SetTarget(&actor->transform());
  camera.SmoothFollow = camera.currentCameraState().runFollowSpeed;
  // FindDrawer fills drawer_, which makes the dereference valid. Without a config the swipe limits
  // are left as they were.
  const MapConfigData* const config = FindDrawer() ? mapConfig(*drawer_) : nullptr;
  if (config) camera.SetSwipEdge(config->XEdge, config->ZEdge);
  camera.m_AutoAdjustRotation = false;
  camera.enableSwipe = camera.enablePinch = true;
  camera.SetCameraInfo(true);
  camera.SetPartilce(config ? config->CameraEffectName : "");
  isCameraInit_ = true;
}

bool MapLogic::HasCamera() const {
  if (!isCameraInit_) game_.complain("please init camera first");
  return isCameraInit_;
}
void MapLogic::EnableGestures(bool enable) {
  if (HasCamera()) TPCamera::GetInstance().enablePinch = TPCamera::GetInstance().enableSwipe = enable;
}

void MapLogic::MoveCameraToPlayer(bool setCameraMoveEndDelegate, Common::VoidDelegate moveEndCallBack) {
  if (!HasCamera()) return;
  Entity::ActorInstance* const actor = player_ ? player_->GetActor() : nullptr;
  if (actor) Follow(actor->transform(), setCameraMoveEndDelegate, std::move(moveEndCallBack));
}

void MapLogic::MoveCameraByNodeId(int nodeId, Common::VoidDelegate moveEndCallBack) {
  if (!HasCamera()) return;
  const auto node = game_.progress().GetNodeData(nodeId);
  if (!node) {
    return game_.complain(FormatText("[MoveCameraByNodeId] nodeId is invalid where nodeId = {0}", {nodeId}));
  }
  // The camera follows a transform, which a cell does not have, so this object is put on the cell
  // and followed instead.
  cameraTarget_->transform().SetPosition(PlaceOf(node->GetLocation()));
  cameraTarget_->transform().SetRotation({});
  Follow(cameraTarget_->transform(), true, std::move(moveEndCallBack));
}

void MapLogic::Follow(engine::Transform& target, bool tellsEnd, Common::VoidDelegate onEnd) {
  // The new handler is stored before the old one is called, so the old one runs once even if it
  // moves the camera itself.
  std::exchange(onCameraMoveEnd_, std::move(onEnd))();  // whoever moved it before need not wait any more
  if (!isCameraInit_) return;                           // but may have left the map
  TPCamera::GetInstance().SetTarget(&target);
  if (tellsEnd) ListenToCamera(true);
  EnableGestures(false);
}

void MapLogic::ListenToCamera(bool listen) {
  TPCamera* const camera = TPCamera::Find();
  if (!camera) return;
  // Removal goes by the stored delegate, so it must come before cameraListener_ is replaced. It
  // also keeps repeated calls from adding up listeners.
  camera->RemoveOnMoveEnd(cameraListener_);
  cameraListener_ = listen ? Common::VoidDelegate::While(&self(), [this] { OnCameraMoveEnd(); }) : nullptr;
  if (listen) camera->AddOnMoveEnd(cameraListener_);
}

void MapLogic::OnCameraMoveEnd() {
  game_.Tell("=======================OnCameraMoveEnd====================");
  // Listener and gestures are settled before the handler runs, because the handler may start
  // another move. Done afterwards, these two steps would remove the new move's listener and free
  // the gestures while the camera is still on its way.
  ListenToCamera(false);
  EnableGestures(true);
  std::exchange(onCameraMoveEnd_, nullptr)();
}

}  // namespace Game::Logic::Exploration
