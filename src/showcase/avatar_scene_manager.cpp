/*
 * Keeps one record per template path and takes it from the request through loading, creation and
 * placement to the screen; the first finger's touches go to the present stage. Opening either
 * finishes at once or loads first, and both ways end in Finish, which shows the stage and then
 * tells those who wait. Opening numbers decide which stage is in front, so that a late arrival
 * falls in behind. Scripts may close or dispose of stages during such calls, so paths are copied
 * and records looked up again.
 */
#include "showcase/avatar_scene_manager.h"

#include "common/log/game_debug_log.h"
#include "common/objects/game_object_ex.h"
#include "common/settings/layer_define.h"
#include "core/format_text.h"
#include "core/parse.h"
#include "core/utf8.h"
#include "engine/device/input.h"
#include "engine/ui/touch_camera.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/down_utils.h"
#include "showcase/avatar_scene.h"
#include "startup/service_manager.h"
#include "ui/wait_load_avatar_manager.h"

using namespace Game::Common;
using engine::Input;
using engine::SceneObject;
using engine::Vector3;

const std::string& AvatarSceneManager::OpenAvatarScene(const std::string& scenePath, bool bManager, int index,
                                                       Action complete) {
  if (scenePath.empty()) return scenePath;
  const auto [found, isNew] = stages_.try_emplace(scenePath);
  AvatarSceneInfo& stage = found->second;
  // The index is settled when the record is made, as Create uses it once to place the stage.
  // Automatic ones count up from 2, so three new stages get 2, 3 and 4.
  if (isNew) stage.index = index == 0 ? autoIndex_++ : index;
  // Reopening gives a new highest number. It must be set before Finish, where ShowStage compares
  // it with that of the present stage.
  stage.opening = ++openings_;
  stage.bManager = bManager;
  stage.isOpen = true;
  std::erase_if(stage.complete, [](const Action& action) { return action.gone(); });
  if (complete) stage.complete.push_back(std::move(complete));
  if (stage.scene) {
    Finish(scenePath);
  } else {
    Load(scenePath);
  }
  return scenePath;
}

void AvatarSceneManager::CloseAvatarScene(const std::string& scenePath) {
  const auto found = stages_.find(scenePath);
  if (found == stages_.end()) return;
  // The record stays, with those who wait in it: OnLoaded reads the flag and makes nothing for a
  // closed stage, while a new opening still serves the earlier waiters.
  found->second.isOpen = false;
  const engine::Ptr<AvatarScene> scene = found->second.scene;
  if (scenePath == currentPath_) currentPath_.clear();
  std::erase(covered_, scenePath);
  if (scenePath == awaitedPath_) {
    awaitedPath_.clear();
    auto& wait = WaitLoadAvatarManager::GetInstance();
    if (wait.beginLoadTime != 0) wait.ExitDownLoadAvatar(scenePath);  // else the player has left it already
  }
  if (scene) scene->Hide();
}

AvatarScene* AvatarSceneManager::GetAvatarScene(const std::string& scenePath) const {
  const auto found = stages_.find(scenePath);
  return found == stages_.end() ? nullptr : found->second.scene.get();
}

void AvatarSceneManager::DisposeScene(const std::string& path) {
  const std::string scenePath = path;  // perhaps the stage's own
  CloseAvatarScene(scenePath);
  const auto found = stages_.find(scenePath);
  if (found == stages_.end()) return;
  // Moved out and erased before Dispose, so that whatever runs in there finds the path free.
  // Delegates still waiting in it are dropped uncalled.
  const AvatarSceneInfo stage = std::move(found->second);
  stages_.erase(found);
  if (stage.scene) stage.scene->Dispose();
}

void AvatarSceneManager::ReturnToLast() {
  if (!currentPath_.empty() || covered_.empty()) return;
  // A copy, since ShowStage erases this very entry from covered_ while it still needs the path.
  ShowStage(std::string(covered_.back()));
}

int AvatarSceneManager::OpeningOf(const std::string& scenePath) const {
  const auto found = stages_.find(scenePath);
  return found == stages_.end() ? 0 : found->second.opening;
}
// Takes back a reopening. With A opened as 1, B as 2 and A again as 3, B is covered; moving A back
// to 1 finds that B's 2 is greater, shows B and covers A.
void AvatarSceneManager::MoveBack(const std::string& scenePath, int opening) {
  const auto found = stages_.find(scenePath);
  if (found == stages_.end()) return;
  found->second.opening = opening;
  if (std::erase(covered_, scenePath) > 0) Cover(scenePath);
  if (scenePath != currentPath_ || covered_.empty()) return;
  const std::string last = covered_.back();
  if (OpeningOf(last) > opening) ShowStage(last);
}

void AvatarSceneManager::CloseAllAvatarScenes() {
  // Goes through a copy, because hiding a stage may run scripts that add or remove records.
  for (const auto& [path, stage] : std::map(stages_)) CloseAvatarScene(path);
}
void AvatarSceneManager::ClearAllScenes() {
  for (const auto& [path, stage] : std::map(stages_)) DisposeScene(path);  // what scripts open meanwhile stays
}

// --- From the archive to the screen ---------------------------------------------------------------------------------

void AvatarSceneManager::Load(const std::string& scenePath) {
  const std::string path = core::LowerCase(scenePath);
  const bool isInPack = DownUtils::CheckIsInPack(path);
  GameDebugLog::Log("asset in pack:" + path + "，isInPack:" + core::BoolText(isInPack));
  if (isInPack) {
    if (engine::Object* const asset = AssetManager::GetInstance().Load(scenePath)) {
      GameDebugLog::Log("Orm Sync Load Asset,Path: " + scenePath);
      Create(scenePath, *asset);
      return Finish(scenePath);
    }
    GameDebugLog::LogWarning("Orm Load avatar scene not found " + scenePath);
  }
  const LoadComplete loaded = engine::Bind<&AvatarSceneManager::OnLoaded>(this);
  auto& wait = WaitLoadAvatarManager::GetInstance();
  // The player may have ended the wait, and with it the request.
  if (!isInPack && (scenePath != awaitedPath_ || wait.beginLoadTime == 0)) {
    awaitedPath_ = scenePath;
    wait.DownLoadAvatar(scenePath, loaded, 0);
  }
  // Taken off before it is added, so that opening a path again during its load leaves one
  // callback. As the download gets the same delegate, OnLoaded has to bear a second call: it then
  // finds the scene made and the waiters gone.
  AssetManager::GetInstance().RemoveCallback(scenePath, loaded);
  AssetManager::GetInstance().LoadAsync(scenePath, loaded);
}

void AvatarSceneManager::OnLoaded(const std::string& path, engine::Object* asset) {
  const std::string scenePath = path;
  const std::string kind = EndDownloadWait(scenePath) ? "" : "1111 ";  // for the log: it lay on the device
  const auto found = stages_.find(scenePath);
  if (found == stages_.end() || !found->second.isOpen) return;  // nobody wants it any more
  // The record stays open without a scene, so the next opening loads again, and the waiters are
  // kept for it.
  if (!asset) return GameDebugLog::LogWarning(kind + "LoadAsync avatar scene not found " + scenePath);
  if (!found->second.scene) Create(scenePath, *asset);
  if (!kind.empty()) GameDebugLog::LogWarning(kind + "Create Success");
  Finish(scenePath);
}

bool AvatarSceneManager::EndDownloadWait(const std::string& scenePath) {
  if (scenePath != awaitedPath_) return false;
  awaitedPath_.clear();
  WaitLoadAvatarManager::GetInstance().DownLoadAvatarComplete(scenePath);
  return true;
}

void AvatarSceneManager::Create(const std::string& scenePath, engine::Object& asset) {
  SceneObject* const made = GameObjectEx::CreateInstance(dynamic_cast<SceneObject*>(&asset), scenePath);
  if (!made) return;
  made->SetActive(true);
  const auto found = stages_.find(scenePath);
  AvatarScene* const scene = made->Get<AvatarScene>();
  if (!scene) GameDebugLog::LogError("the root of " + scenePath + " has no AvatarScene");
  if (!scene || found == stages_.end()) return made->Destroy();  // its scripts may have closed it again
  found->second.scene = scene;
  made->transform().SetPosition(CalcPosition(found->second.index, *scene));
}

// Puts the stages at separate levels: index 2 lies at -300, 3 at -400 and 9 at -1000. The level
// repeats after ten, so 12 shares -300 with 2; posOffset is added to that.
Vector3 AvatarSceneManager::CalcPosition(int index, const AvatarScene& scene) {
  return scene.posOffset + Vector3{0, static_cast<float>(-100 - 100 * (index % 10)), 0};
}

void AvatarSceneManager::Finish(const std::string& path) {
  const std::string scenePath = path;
  // True also for a stage that stays hidden behind a later one, so its waiters hear of it too.
  if (!ShowStage(scenePath)) return;
  const auto found = stages_.find(scenePath);
  if (found == stages_.end()) return;
  // The list is emptied before the first call, so each delegate is called once, and what a
  // delegate adds goes into a fresh list.
  for (const Action& complete : std::exchange(found->second.complete, {})) {
    engine::Guard("telling that a stage is there", [&] { complete(); });
  }
}

// Makes a stage the present one, or files it behind a later one. The result says whether the stage
// exists, not whether it is visible.
bool AvatarSceneManager::ShowStage(const std::string& scenePath) {
  const auto found = stages_.find(scenePath);
  if (found == stages_.end()) return false;
  const engine::Ptr<AvatarScene> scene = found->second.scene;
  if (!scene) {
    GameDebugLog::LogWarning("Orm avatarInfo.avatarScene == null 2");
    return false;
  }
  if (scenePath == currentPath_) return true;
  if (found->second.bManager) {
    const engine::Ptr<AvatarScene> last = currentAvatarScene();
    // Out of the list in either case: it becomes the present one or is put back by Cover, so no
    // path stands there twice.
    std::erase(covered_, scenePath);
    // Say A, opened as 1, is still loading when B, opened as 2, is shown. When A arrives, 2 > 1
    // holds: A is covered and hidden, and B stays.
    if (last && OpeningOf(currentPath_) > found->second.opening) {
      Cover(scenePath);
      scene->Hide();
      return true;
    }
    if (last) Cover(currentPath_);
    // Set before the old stage is hidden, so that scripts run by that already see the new present
    // one.
    currentPath_ = scenePath;
    if (last) {
      GameDebugLog::Log("Orm SetAvatarInfo -> Hide 1");
      last->Hide();
    }
  }
  // Tested again here and below, since hiding the other stage or showing this one may destroy it.
  if (scene) scene->Show();
  return static_cast<bool>(scene);
}

// Keeps covered_ ascending by opening, so that its back is the latest: with 1 and 4 in it, 3 goes
// between them.
void AvatarSceneManager::Cover(const std::string& scenePath) {
  const int opening = OpeningOf(scenePath);
  const auto isLater = [&](const std::string& path) { return OpeningOf(path) > opening; };
  covered_.insert(std::ranges::find_if(covered_, isLater), scenePath);
}

// --- Touches --------------------------------------------------------------------------------------------------------

void AvatarSceneManager::OnUpdate() {
  using Phase = Input::Touch::Phase;
  if (Input::touches.empty()) return;
  const Phase phase = Input::touches[0].phase;
  // Counted before the stage is looked for, so that changes without a present stage count as well.
  if (phase == Phase::Began || phase >= Phase::Ended) ++fingerChanges_;
  // ProcessPress and ProcessMove dereference the present stage without a test and rely on this
  // one.
  if (currentPath_.empty() || !currentAvatarScene()) return;
  switch (phase) {
    case Phase::Began:
      return ProcessPress(true);
    case Phase::Ended:
    case Phase::Canceled:
      return ProcessPress(false);
    case Phase::Moved:
      if (isDebug) GameDebugLog::LogError("ProcessMove");
      return ProcessMove();
    case Phase::Stationary:
      return;
  }
}

bool AvatarSceneManager::MayRoute() const {
  return passThroughUI || !Input::pointerOverUi();
}

template <class Call>
void AvatarSceneManager::ForEachHit(AvatarScene& scene, Call&& call) {
  constexpr std::uint32_t kLayers = 1u << LayerDefine::AvatarLayer | 1u << LayerDefine::MainInterface;
  const engine::Ptr<AvatarScene> routed = &scene;  // whoever hears of a touch may close the stage
  const engine::Ray ray = scene.avatarCamera()->ScreenToRay(AvatarScene::GetCurrentScreenPoint());
  // The ray does not stop at the first collider, so one touch can reach several objects. It needs
  // the camera, which both callers check beforehand.
  for (const engine::RayHit& hit : engine::Physics::CastAll(ray.origin, ray.direction, 1e5f, kLayers)) {
    if (routed && hit.collider) call(hit.collider->object(), hit.point);
  }
}

void AvatarSceneManager::ProcessPress(bool press) {
  AvatarScene& scene = *currentAvatarScene();
  if (!MayRoute()) {
    if (isDebug) {
      GameDebugLog::LogError(core::FormatText("ProcessPress name:{0}, pos:{1}, isOver:{2}, passThroughUI:{3}",
                                              {object().name, press, true, passThroughUI}));
      using engine::UI::TouchCamera;
      SceneObject* const below = TouchCamera::Find(AvatarScene::GetCurrentScreenPoint());
      for (const auto& taker : {engine::Ptr(below), TouchCamera::fallThrough}) {
        GameDebugLog::LogError("1 processPress " + (taker ? taker->name : ""));
      }
    }
    if (std::exchange(isFocus_, false)) scene.onFocusChanged(false);
    return;
  }
  if (!scene.avatarCamera()) return GameDebugLog::LogError("avatar Camera is null. " + scene.object().name);
  if (!std::exchange(isFocus_, true)) scene.onFocusChanged(true);
  if (!scene.avatarCamera()) return;  // whoever heard of it has destroyed the stage
  if (isDebug) GameDebugLog::LogError(core::FormatText("2  processPress {0}, type:{1}", {press, 2}));
  int ordinal = 0;
  ForEachHit(scene, [&](SceneObject& object, Vector3 point) {
    if (isDebug) {
      GameDebugLog::LogError(core::FormatText("{0}-name:{1}, pos:({2}, {3}, {4}), layer:{5}",
                                              {ordinal++, object.name, point.x, point.y, point.z, object.layer}));
    }
    PressObject(scene, press, object, point);
  });
  if (!press) presses_.clear();
}

void AvatarSceneManager::PressObject(AvatarScene& scene, bool press, SceneObject& object, Vector3 point) {
  const engine::Ptr<SceneObject> touched = &object;
  const engine::Camera* const eye = scene.avatarCamera();
  // If the camera moves by 2 while the finger keeps to the same point of the map, the way in the
  // world is 0, but seen from the eye it is 2, so the release counts as a drag.
  const Vector3 seen = eye ? point - eye->transform().position() : point;  // a pulled map goes along with the finger
  if (press) {
    if (scene.onPressDown.empty()) return;
    std::erase_if(presses_, [&](const ClickInfo& each) { return !each.object || each.object == touched; });
    presses_.push_back({touched, seen});
    return scene.onPressDown(object, point);
  }
  const auto pressed = std::ranges::find(presses_, touched, &ClickInfo::object);
  // The threshold is a square, so the limit is 0.4: a way of 0.3 gives 0.09 and clicks, one of 0.5
  // gives 0.25 and does not.
  if (pressed != presses_.end() && (pressed->point - seen).SquaredLength() < dragThreshold) scene.onClick(object);
  if (touched) scene.onPressUp(object, point);  // else the click has destroyed it, perhaps with the stage
}

void AvatarSceneManager::ProcessMove() {
  AvatarScene& scene = *currentAvatarScene();
  if (!MayRoute()) return;
  if (!scene.avatarCamera()) return GameDebugLog::LogError("avatar Camera is null. " + scene.object().name);
  ForEachHit(scene, [&](SceneObject& object, Vector3 point) { scene.onMove(object, point); });
}

std::tuple<bool, engine::RayHit> AvatarSceneManager::GetCurrentHit(int layer) const {
  const AvatarScene* const scene = currentAvatarScene();
  const bool hasPointer = !Input::touches.empty() || ServiceManager::GetInstance().IsGooglePCEnv();
  // Shifting 1u by a negative count or by 32 and more is undefined, hence the range. The empty
  // result means false with a default hit.
  if (!scene || !scene->avatarCamera() || !hasPointer || layer < 0 || layer > 31) return {};
  const engine::Ray ray = scene->avatarCamera()->ScreenToRay(AvatarScene::GetCurrentScreenPoint());
  const auto hit = engine::Physics::Cast(ray.origin, ray.direction, 1e5f, 1u << layer);
  return {hit.has_value(), hit.value_or(engine::RayHit())};
}
