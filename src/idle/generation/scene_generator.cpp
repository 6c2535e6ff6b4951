/*
 * Runs the road for an owner, who is held by reference and must outlive the generator.
 * InitSceneGenRoot finds the land, BeginProcess grows its beginning, and from then on ShowConn
 * chooses the spot in nearest_ and GenNext grows there. Growing can call back into code that
 * clears the road, so sceneGenRoot_ and nearest_ may be empty after any step and are checked
 * again.
 */
#include "idle/generation/scene_generator.h"

#include "common/log/game_debug_log.h"
#include "core/enum_names.h"
#include "engine/navigation/navigation.h"
#include "engine/scene/scene.h"

namespace Game::Logic::OfflineBattle {

using Common::GameDebugLog;
using GenResult = ConnectPoint::GenResult;

namespace {

constexpr std::size_t kMostPieces = 8;
// The two limits multiply: a start point with failMax 3 is raised to 10 tries per call, and 10
// rounds make up to 100 tries in one GenNext.
constexpr int kLeastTries = 10, kMostRounds = 10;
constexpr float kMaxExtent = 3500;

}  // namespace

bool SceneGenerator::InitSceneGenRoot() {
  // Destroyed at once, so that the search below cannot find the old land again.
  if (sceneGenRoot_) sceneGenRoot_->object().DestroyNow();
  const engine::SceneObject* const scene = engine::Scene::Find("SceneRoot");
  if (!scene) return false;
  sceneGenRoot_ = scene->GetBelow<SceneGenRoot>(false);
  if (sceneGenRoot_) {
    navMeshSurface_ = sceneGenRoot_->object().Get<engine::NavSurface>();
    sceneGenRoot_->MergeInitSPIntoActualSP();  // it may not have started yet
  } else {
    GameDebugLog::LogError("InitSceneGenRoot sceneGenRoot is null");
  }
  // True only says that the scene was found; sceneGenRoot_ may still be null, which BeginProcess
  // checks.
  return true;
}

void SceneGenerator::BeginProcess() {
  if (!sceneGenRoot_) return GameDebugLog::LogError("sceneGenRoot gameObject not found.");
  sceneGenRoot_->RestoreStartPointGrowBounds();
  ShowConn();
  // The navigation mesh is left out here, because the second call builds it for both pieces.
  GenNext(false);
  ShowConn();
  GenNext(true);
}

void SceneGenerator::ShowConn() {
  if (!sceneGenRoot_) return;
  // Until the owner can name a place, the first start point is used without a connect point.
  if (sceneLogic_.IsCanGeneratorConn()) {
    nearest_ = GrowthSpot::Nearest(*sceneGenRoot_, sceneLogic_.GetStartPosition());
  } else if (!sceneGenRoot_->initStartPoints.empty()) {
    nearest_ = GrowthSpot::First(*sceneGenRoot_);
  }
}

void SceneGenerator::GenNext(bool buildNav) {
  if (!sceneGenRoot_ || !nearest_.start) return;
  // These handles outlast a ClearScene during the growth, which empties sceneGenRoot_ and
  // nearest_. They are the only way left to reach the land for the clean-up below.
  const engine::Ptr<SceneGenRoot> root = sceneGenRoot_;
  const engine::Ptr<StartPoint> start = nearest_.start;
  const std::size_t before = root->actualStartPoints.size();
  bool grown = false;
  // A point that faces back fails in the same way each time, so it gets a single round, which logs
  // the reason.
  for (int i = nearest_.FacesBack(0.001f) ? 1 : kMostRounds; i > 0 && !grown; --i) grown = GenOne_NoXMinus();
  if (!sceneGenRoot_) {  // whoever heard of a piece has cleared the road, all but that piece
    if (root) root->ClearSP(start.get());
    return;
  }
  if (!grown) GameDebugLog::LogError("no land grows at " + GetPath(nearest_.place()));
  nearest_.Complete(*sceneGenRoot_, before, kMostPieces);
  if (buildNav) BuildNavMesh();
}

bool SceneGenerator::GenOne_NoXMinus() {
  if (!sceneGenRoot_ || !nearest_.start) {
    GameDebugLog::Log("GenOne_NoXMinus failed: !sceneGenRoot || !spNearest");
    return false;
  }
  if (!nearest_.connect) {
    GenOne();
    // Counts as grown whatever GenOne reports, so GenNext does not repeat its rounds for a spot
    // without a connect point.
    return true;
  }
  // Taken before the loop, because the connect point may be gone by the time a failure is logged.
  const std::string path = GetPath(&nearest_.connect->transform());
  if (nearest_.FacesBack(0.001f)) {
    GameDebugLog::Log("GenOne_NoXMinus failed:dir to X-  cpNearest=" + path);
    return false;
  }
  // Counts down from the number of tries less one, so 10 tries run from 9 to 0. The start is
  // tested each time because a step may have cleared nearest_.
  for (int t = std::max(nearest_.start->failMax, kLeastTries) - 1; t >= 0 && nearest_.start; --t) {
    GenResult result;
    sceneGenRoot_->GenOneStep(*nearest_.start, nearest_.connect.get(), result);
    if (result == GenResult::OK) {
      // If the road was cleared during the step, connect is null, nothing is taken back and this
      // returns true; GenNext then notices the missing root.
      if (!nearest_.TakeBackIfItTurns()) return true;
    } else {
      GameDebugLog::Log("GenOne_NoXMinus failed:" + core::EnumName(result) + " failMax == " + std::to_string(t) +
                        " cpNearest=" + path);
    }
  }
  GameDebugLog::Log("GenOne_NoXMinus failed:failMax < 0");
  return false;
}

void SceneGenerator::GenOne() {
  if (!sceneGenRoot_ || !nearest_.start) return;
  GenResult result;
  sceneGenRoot_->GenOneStep(*nearest_.start, nearest_.connect.get(), result);
  if (result != GenResult::OK) GameDebugLog::Log("GenOne failed:" + core::EnumName(result));
}

void SceneGenerator::BuildNavMesh() {
  if (navMeshSurface_) navMeshSurface_->Build();
}

void SceneGenerator::UpdateNearestGrowBoundCenter() {
  const auto& [start, connect] = nearest_;
  if (!start) GameDebugLog::LogError("spNearest is null");
  if (!connect) GameDebugLog::LogError("cpNearest is null");
  if (start && connect) {
    // The centre is an offset from the start point: a connect point at x = 120 and a start at x =
    // 100 give 20.
    start->growBounds.center = connect->transform().position() - start->transform().position();
  }
}
bool SceneGenerator::IsOutOfMaxExtent() const {
  const engine::Transform* const place = nearest_.place();
  // Measured from the world's origin; without a place the answer is false.
  return place && place->position().Length() > kMaxExtent;
}

const NodeList* SceneGenerator::GetNearestNodeList() const {
  return nearest_.start ? &nearest_.start->nodeList : nullptr;
}
engine::Transform* SceneGenerator::GetSceneGenRootTrans() const {
  return sceneGenRoot_ ? &sceneGenRoot_->transform() : nullptr;
}

void SceneGenerator::ClearScene() {
  if (sceneGenRoot_ && nearest_.start) {
    // Has to come before the handles are emptied, since it needs both the root and the start
    // point.
    sceneGenRoot_->ClearSP(nearest_.start.get());
    nearest_ = {};
  }
  sceneGenRoot_ = nullptr;
  navMeshSurface_ = nullptr;
}
// Unlike ClearScene, this keeps sceneGenRoot_, so BeginProcess can follow directly. BuildNavMesh
// does nothing until InitSceneGenRoot has set the surface again.
void SceneGenerator::ResetBegin() {
  if (!sceneGenRoot_) return;
  sceneGenRoot_->ClearSP(GrowthSpot::First(*sceneGenRoot_).start.get());
  sceneGenRoot_->ClearInit();
  nearest_ = {};
  navMeshSurface_ = nullptr;
  sceneGenRoot_->RestoreStartPointGrowBounds();
}

std::string SceneGenerator::GetPath(const engine::Transform* t) {
  std::string path;
  // Each parent goes in front of what is there, so a child "B" of "A" gives "A/B/"; null gives an
  // empty path.
  for (; t; t = t->parent()) path.insert(0, t->object().name + "/");
  return path;
}

}  // namespace Game::Logic::OfflineBattle
