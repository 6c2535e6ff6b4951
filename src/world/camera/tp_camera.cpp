/*
 * Enters named camera states and moves the rig after its target. A state is copied into two
 * working records: one says how the camera stands now, the other where a smooth change leads.
 * OnLateUpdate first refits the middle of a fight, then blends yaw, pitch and distance, and last
 * places the rig from these three, so each step reads what the one before it wrote. Init must have
 * run before, since it sets the record pointers and the look-at point. SetCameraInfo reads both
 * view and target, so these are set ahead of it.
 */
#include "world/camera/tp_camera.h"

#include <cmath>

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/state/present_map.h"
#include "common/time/timer_manager.h"
#include "engine/scene/layer.h"
#include "engine/slerp.h"
#include "engine/smooth_damp.h"
#include "render/effects/particle_instance.h"
#include "resources/assets/asset_manager.h"
#include "resources/updates/version_manager.h"
#include "world/camera/camera_tween_manager.h"

using engine::Quaternion;
using engine::SceneObject;
using engine::Vector3;

namespace Game::Common {
namespace {

/// Keeps the sign.
float WithinTurn(float angle) {
  // -370 becomes -10 and not 350, so callers that need a half turn to either side fold the result
  // further.
  return std::fmod(angle, 360.0f);
}
float HalfTurns(float angle) {
  // 270 becomes -90 and 180 stays. Angles below -180 pass unchanged, which is why LerpCamera adds
  // a turn to those first.
  return angle > 180 ? angle - 360 : angle;
}

/// The first one below the object whose name that is.
template <class T>
auto* FindNamed(const std::vector<engine::Ptr<T>>& list, std::string T::*name, const std::string& text) {
  for (const engine::Ptr<T>& each : list) {
    if (each && (*each).*name == text) return each.get();
  }
  // The cast gives both returns one type, which `auto*` needs; a bare nullptr would not compile.
  return static_cast<T*>(nullptr);
}

void AddEye(SceneObject& rig) {
  SceneObject& eye = rig.AddChild("Main Camera");
  eye.tag = "MainCamera";
  auto& camera = eye.Add<engine::Camera>();
  camera.order = 0.5f;  // over the eye of a scene, below the interface
  using enum engine::Layer;
  for (const engine::Layer other : {UI, TopUI, PointToObject}) {  // the last one has the mask of a map's fog
    camera.cullingMask &= ~(1u << static_cast<int>(other));
  }
  eye.Add<CameraAdjust>();
  eye.Add<CameraShake>();
  eye.SetActive(false);
}

/// Journeys on the resources of an older client have no edges.
bool HasJourneyEdges() {
  const VersionManager& version = VersionManager::GetInstance();
  // Only a compatible client with a switch version of 15 or less goes without edges; 16 has them.
  return !version.isCompatible() || version.GetSwitchVersion() > 15;
}

}  // namespace

TPCamera& TPCamera::Make() {
  auto& camera = engine::Scene::Create("TPCamera").Add<TPCamera>();
  // In the free views 100 pixels of spreading thus take 5 units off the distance. PinchJourney
  // uses the size of this number and ignores its sign.
  camera.scrollSpeed = -0.05f;  // units for a pixel between two fingers
  return camera;
}

void TPCamera::Init() {
  // A rig that already has a camera keeps it. This comes before the lookups below, which would
  // otherwise find nothing on a bare rig.
  if (!object().GetBelow<engine::Camera>(true)) AddEye(object());
  // The accessors dereference these pointers unchecked, so they point at the camera's own records
  // from the start.
  currentCameraState_ = &current_;
  sceneCameraState_ = &scene_;
  mainCamera = object().GetBelow<engine::Camera>(true);
  mainCameraShake_ = object().GetBelow<CameraShake>(true);
  cameraAdjust_ = object().GetBelow<CameraAdjust>(true);
  engine::Transform* const node = transform().Find("ParticleNode");
  particleNode_ = node ? &node->object() : &object().AddChild("ParticleNode");
  // An object apart from the rig: the rig is placed from this one's axes, so it must turn without
  // being moved along.
  SceneObject& lookAt = engine::Scene::Create("targetLookAt");
  lookAt.KeepAcrossLoads();
  lookAt_ = &lookAt.transform();
  lookAt_->SetPosition(engine::kOne);
}

void TPCamera::OnDestroy() {
  MonoSingleton::OnDestroy();
  RegisterEvent(false);
  onCameraMoveEnd_.Clear();
  RemoveParticle();
  if (auto* const timers = TimerManager::Find(); timers && sceneEffectTimer_)
    timers->RemoveTimerTask(sceneEffectTimer_);
  // Both points are kept across scene loads and would outlive the rig. The second is empty if
  // nobody ever needed a follow point.
  for (const engine::Ptr<engine::Transform>& own : {lookAt_, follow_}) {
    if (own) own->object().Destroy();
  }
}

// --- States ----------------------------------------------------------------------------------------------------------

/// A small package may lack the states. Then they are downloaded, and the one that was asked for meanwhile begins.
void TPCamera::InitCameraState() {
  const char* const path = "Camera/TPCameraListData";
  if (!cameraStateList) cameraStateList = AssetManager::GetInstance().Load<TPCameraListData>(path);
  const auto begin = [this](const std::string& stateName) {
    ChangeState(stateName, false);
    if (cameraAdjust_) cameraAdjust_->AdjustCamera();  // upright screens have got their bars since it was made
  };
  if (cameraStateList) return begin("Normal");
  GameDebugLog::LogError("TPCameraListData don't exist!!!");
  const auto take = [this, begin](const std::string&, engine::Object* asset) {
    // Another type or a failed load gives null here. Then no state begins, and a later call of
    // InitCameraState tries again.
    cameraStateList = dynamic_cast<TPCameraListData*>(asset);
    if (cameraStateList) begin(awaitedState_);
  };
  AssetManager::GetInstance().LoadAsync(path, LoadComplete::While(this, take));
}

TPCameraState* TPCamera::GetCameraState(const std::string& stateName) const {
  return cameraStateList ? FindNamed<TPCameraState>(cameraStateList->tpCameraStates, &TPCameraState::Name, stateName)
                         : nullptr;
}
CameraLevelState* TPCamera::GetCameraLevelStateByName(const std::string& name) const {
  return cameraStateList ? FindNamed(cameraStateList->cameraLevelStateList, &CameraLevelState::cameraStateName, name)
                         : nullptr;
}

void TPCamera::ChangeState(const std::string& stateName, bool hasSmooth) {
  // An empty list counts like a missing one: the name is kept, and a later request overwrites it.
  if (!cameraStateList || cameraStateList->tpCameraStates.empty()) {
    awaitedState_ = stateName;
    return GameDebugLog::Log("Pls init Camera State first.");
  }
  const auto& states = cameraStateList->tpCameraStates;
  TPCameraState* const named = GetCameraState(stateName);
  state_ = named ? named : states.front();
  if (!state_) return;
  // This compares addresses. The current record is normally the camera's own copy, so asking for
  // the same state again enters it again; it is skipped only if a script has put the asset's
  // record there.
  if (state_ != currentCameraState_) EnterState(*state_, stateName, hasSmooth);
  if (mainCamera) {
    mainCamera->nearPlane = state_->near;
    mainCamera->farPlane = state_->far;
    SetFieldOfView(state_->fieldOfView, true);
  }
  // `state_` was taken from this list, so the search cannot end without a hit.
  index = static_cast<int>(std::ranges::find(states, state_) - states.begin());
  RemoveParticle();
}

void TPCamera::EnterState(const TPCameraState& state, const std::string& stateName, bool hasSmooth) {
  // A script may have put records of the asset in their places.
  currentCameraState_ = &current_;
  sceneCameraState_ = &scene_;
  TPCameraStateEx::CopyState(scene_, state);
  TPCameraStateEx::CopyState(current_, state);
  if (hasSmooth) {
    // Has to come before yaw, pitch and distance take the new state's values below, as these are
    // where the smooth change starts.
    StartFrom(mouseX, mouseY, distance);
    StartLerp();
  }
  if (m_AutoAdjustRotation) {
    mouseX = state.mouseX;
    mouseY = state.mouseY;
  }
  distance = state.distance;
  m_EnableAdjustCamera = state.enableCameraAdjust;
  // A state without a time of its own takes 2 seconds.
  lerpTime = state.lerpTime > 0 ? state.lerpTime : 2;
  const CameraLevelState* const level = GetCameraLevelStateByName(stateName);
  // With the target's yaw at 300 and the state's at 10, the sum of 310 becomes -50. The sums also
  // go into the scene record, because LerpCamera heads for that one and would otherwise lead back
  // to the state's plain angles.
  if (level && level->relativeAngle && Target) {
    const Vector3 turn = Target->eulerAngles();
    mouseY = WithinTurn(mouseY + turn.x);
    mouseX = HalfTurns(WithinTurn(turn.y + mouseX));
    scene_.mouseY = mouseY;
    scene_.mouseX = mouseX;
  } else {
    mouseY = WithinTurn(mouseY);
    mouseX = WithinTurn(mouseX);
  }
  // Comes last, since it replaces the target whose angles were read above.
  if (state.useFixedFocusPosition) SetTargetWithPosition(state.fixedFocusPosition);
}

// --- Following -------------------------------------------------------------------------------------------------------

void TPCamera::StartLerp() {
  isLerpCamera = true;
  // Zero also marks a change that has just begun; SetCameraView looks for it.
  currentLerpTime_ = 0;
}
void TPCamera::StartFrom(float yaw, float pitch, float startDistance) {
  startMouseX_ = yaw;
  startMouseY_ = pitch;
  startDistance_ = startDistance;
}

engine::Transform& TPCamera::followPoint() {
  if (!follow_) {
    SceneObject& point = engine::Scene::Create("battle_camera_follow_target");
    point.KeepAcrossLoads();
    follow_ = &point.transform();
    // Begins where the camera already looks, so that making it the target causes no jump.
    follow_->SetPosition(targetPos_);
  }
  return *follow_;
}
void TPCamera::SetTargetWithPosition(Vector3 position) {
  followPoint().SetPosition(position);
  Target = follow_;
}

void TPCamera::FollowRunner(engine::Transform* runner) {
  TPCamera* const camera = Find();
  if (!camera) return;
  // The view changes before the target, because leaving a battle measures the distance to the old
  // target.
  camera->SetCameraView(ECameraView::LockFreeView);
  camera->SetTarget(runner);
  camera->SmoothFollow = camera->currentCameraState().runFollowSpeed;
  camera->SetCameraInfo(true);
}

void TPCamera::SetCameraView(ECameraView view) {
  if (view == ECameraView::LockView || view == ECameraView::LockFreeView) {
    const bool wasBattle = view_ == ECameraView::BattleView;
    // After such a change yaw, pitch and distance already hold the new state's values. Taking them
    // as the start again would leave nothing to blend.
    const bool hasJustBegun = isLerpCamera && currentLerpTime_ == 0;  // a smooth change, which knows where it starts
    if (wasBattle || !hasJustBegun) {
      // After a battle the real distance counts, as the rig trails behind and may not stand at
      // `distance` yet.
      StartFrom(mouseX, mouseY, wasBattle && Target ? Distance(transform().position(), Target->position()) : distance);
    }
    StartLerp();
  } else if (view == ECameraView::BattleView) {
    InitBattleView();
  }
  // Set last, as the branch above still asks for the old view.
  view_ = view;
}

void TPCamera::SetCameraInfo(bool setPosition) {
  if (!Target || !lookAt_) return;
  // GetCameraDir reads this object's axes, so it turns before the rig is placed.
  lookAt_->SetRotation(lookRotation());
  if (setPosition) {
    // A time of 0 moves only the middle of the fight and leaves the distance alone. It also makes
    // the follow point the target, hence the position is read afterwards.
    if (view_ == ECameraView::BattleView) UpdateBattleViewCamera(0);
    targetPos_ = Target->position();
    PlaceAt(targetPos_, GetCameraDir());
    transform().LookAt(targetPos_);
    return StartFrom(mouseX, mouseY, distance);
  }
  targetPos_ = Target->position();
  const Vector3 angles = transform().eulerAngles();
  // Measured from where the rig really stands. A yaw of 350 is taken as -10, so a blend to 20
  // covers 30 degrees and not 330.
  StartFrom(HalfTurns(angles.y), HalfTurns(angles.x), Distance(transform().position(), targetPos_));
  UpdateBattleViewCamera(0);
  StartLerp();
}

void TPCamera::OnLateUpdate() {
  if (!lookAt_ || (presentMap.isFight && !isFighting_)) return;  // a fight's opening leads the camera
  // What scripts put there may be gone with its asset.
  if (!currentCameraState_) currentCameraState_ = &current_;
  if (!sceneCameraState_) sceneCameraState_ = &scene_;
  const float deltaTime = engine::Clock::delta();
  if (view_ == ECameraView::BattleView && isFighting_) UpdateBattleViewCamera(deltaTime);
  // Runs after the fight's update and overwrites `distance`, so a smooth change wins until it has
  // ended.
  if (isLerpCamera) LerpCamera(deltaTime);
  CameraMovement(SmoothFollow, deltaTime);
}

void TPCamera::LerpCamera(float deltaTime) {
  mouseX = WithinTurn(mouseX);
  if (mouseX < -180) mouseX += 360;
  mouseX = HalfTurns(mouseX);
  currentLerpTime_ += deltaTime;
  // The last step uses a share of exactly 1 and so lands on the goal. Half a second into 2 seconds
  // the share is 0.25, which takes a distance from 12 to 14 on its way to 20.
  isLerpCamera = currentLerpTime_ < lerpTime;
  const float share = isLerpCamera ? currentLerpTime_ / lerpTime : 1;
  const TPCameraState& to = sceneCameraState();
  if (m_AutoAdjustRotation && to.lerpByQuaternion) {
    const Quaternion start = Quaternion::Euler({startMouseY_, startMouseX_, 0});
    Quaternion end = Quaternion::Euler({to.mouseY, to.mouseX, 0});
    // A quaternion and its negative are the same rotation; flipping the sign makes the blend take
    // the shorter way round.
    if (Dot(start, end) < 0) end = {-end.x, -end.y, -end.z, -end.w};
    const auto between = [share](float a, float b) { return engine::Lerp(a, b, share); };
    const Quaternion turn{between(start.x, end.x), between(start.y, end.y), between(start.z, end.z),
                          between(start.w, end.w)};
    // Blending the parts changes the length, hence the normalizing. Roll is dropped, since the rig
    // is described by yaw and pitch alone.
    const Vector3 angles = turn.Normalized().EulerAngles();
    mouseX = angles.y;
    mouseY = angles.x;
  } else if (m_AutoAdjustRotation) {
    // Plain degrees do not look for the shorter way: from 170 to -170 this passes through 0.
    // States that need the short way set `lerpByQuaternion`.
    mouseX = engine::Lerp(startMouseX_, to.mouseX, share);
    mouseY = engine::Lerp(startMouseY_, to.mouseY, share);
  }
  distance = engine::Lerp(startDistance_, to.distance, share);
}

Vector3 TPCamera::GetCameraDir() const {
  const TPCameraState& state = currentCameraState();
  // Has length 1, so that `distance` alone decides how far away the camera stands. With forward -1
  // and right 0 it stands straight behind the point.
  return (lookAt_->forward() * state.forward + lookAt_->right() * state.right).Normalized();
}

void TPCamera::CameraMovement(float moveSpeed, float deltaTime) {
  if (!Target || !std::isfinite(Target->position().SquaredLength())) return;  // or it would stay where that is
  if (view_ == ECameraView::JourneyView) return FollowJourney(GetCameraDir(), deltaTime);
  // At a speed of 10 and a frame of 0.02 seconds, a fifth of the gap is closed.
  const float share = moveSpeed * deltaTime;
  targetPos_ = engine::Slerp(targetPos_, Target->position(), share);
  // Has to run after `targetPos_` has moved, as it turns around that point, and before
  // GetCameraDir, which reads the axes it sets.
  if (view_ != ECameraView::LockView && !m_AutoAdjustRotation && isHandAdjusting_) TurnByHand();
  FollowSmoothly(GetCameraDir(), share);
}

void TPCamera::FollowSmoothly(Vector3 direction, float share) {
  const Vector3 place = Lerp(transform().position(), targetPos_ + direction * distance, share);
  transform().SetPosition(place);
  const Vector3 view = targetPos_ - place;
  // Nearer than 0.00001 units there is no direction to look in, so the rotation stays.
  if (view.SquaredLength() >= 1e-10f) {
    const Quaternion look = Quaternion::LookRotation(view);
    transform().SetRotation(Slerp(transform().rotation(), look, engine::Clamp01(share)));
  }
  lookAt_->SetPosition(Target->position());
  // Turned after the rig was placed, so new angles from a blend reach the direction one frame
  // later.
  lookAt_->SetRotation(lookRotation());
  // A zoom that plays has the last word.
  if (!CameraTweenManager::HasInstance() || !CameraTweenManager::GetInstance().IsPlaying(mainCamera.get())) {
    SetFieldOfView(currentCameraState().fieldOfView, true);
  }
}

/// Turns at once, from where it stands and looks: that may well be behind somebody who runs.
void TPCamera::TurnByHand() {
  // The turn since the look-at point was last set: from yaw 30 to 50 it is 20 degrees. It must be
  // read before the next line overwrites the old rotation.
  const Quaternion turn = lookRotation() * lookAt_->rotation().Inverse();
  lookAt_->SetRotation(lookRotation());
  transform().SetPosition(targetPos_ + turn * (transform().position() - targetPos_));
  transform().SetRotation(Quaternion::LookRotation(turn * transform().forward()));
  isHandAdjusting_ = false;
}

void TPCamera::FollowJourney(Vector3 direction, float deltaTime) {
  const Vector3 goal = Target->position();
  const float gap = Distance(targetPos_, goal);
  // The smoothing time grows with the gap: 20 units take 20 frames' time, anything below 1 unit
  // takes one frame's.
  targetPos_ = engine::SmoothDamp(targetPos_, goal, velocity_, std::max(1.0f, gap) * deltaTime, deltaTime);
  // Only the copy is held within the edges. Were `targetPos_` itself clamped, a goal beyond an
  // edge would never be reached and the end of the move never told.
  Vector3 shown = targetPos_;
  if (HasJourneyEdges()) {
    shown.x = MathUtils::Clamp(shown.x, m_SwipeEdgeX.x, m_SwipeEdgeX.y);
    shown.z = MathUtils::Clamp(shown.z, m_SwipeEdgeZ.x, m_SwipeEdgeZ.y);
  }
  lookAt_->SetPosition(shown);  // where two fingers take the picture over
  PlaceAt(shown, direction);
  TellMoved();
  if (MathUtils::IsEquals(targetPos_, goal)) onCameraMoveEnd_();
}

void TPCamera::TellMoved() {
  SceneCameraMoved.Push();
}

void TPCamera::AddOnMoveEnd(engine::Delegate<> evt) {
  const auto known = onCameraMoveEnd_.handlers();
  // Adding the same handler twice would call it twice a frame.
  if (std::ranges::find(known, evt) == known.end()) onCameraMoveEnd_.Add(std::move(evt));
}

}  // namespace Game::Common
