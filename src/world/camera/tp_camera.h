#pragma once

#include <string>
#include <vector>

#include "common/log/mono_singleton.h"
#include "engine/animation/animation.h"
#include "engine/delegate.h"
#include "engine/graphics/camera.h"
#include "world/camera/camera_adjust.h"
#include "world/camera/camera_shake.h"
#include "world/camera/tp_camera_list_data.h"

namespace Game::Common {

class ParticleInstance;
class TimerTaskInfo;

/// The player's camera. After all updates of a frame it follows its target: heroes on their way, a whole fight, or a
/// point of a map that fingers move. How, is said by a named state; states change at once or smoothly.
///
/// The rig is one object that survives scene loads and moves; the camera that renders rests in its middle, so that it
/// can be shaken there. Main thread only.
class TPCamera final : public MonoSingleton<TPCamera> {
 public:
  using CameraLevelState = Common::CameraLevelState;
  enum class ECameraView { None, FreeView, LockView, LockFreeView, BattleView, JourneyView };

  /// A rig with all its parts, hidden until a map shows it. From now on maps know of it.
  static TPCamera& Make();
  // While there is no rig, nothing happens in these.
  /// Returns the player's camera, or null.
  static engine::Camera* FindCamera() { return HasInstance() ? GetInstance().mainCamera.get() : nullptr; }
  /// Follows somebody who runs, as closely as the present state wants it.
  static void FollowRunner(engine::Transform* runner);
  /// Shakes as a row of ConfShock says, without its first `cutTime` seconds.
  static void Shake(int shockId, bool independentUpdate, float cutTime);

  static inline float DefaultSmoothFollow = 10;

  float rotateSpeed = 5;  // degrees a second for a pixel of a swipe
  float scrollSpeed = 1;  // of a pinch: below 0, spread fingers bring the picture nearer; journeys always do that
  float X_MouseSensitivity = 3, Y_MouseSensitivity = 3;
  float SmoothBetweenState = 0.05f;  // only scripts read it
  float swipeSpeed = 0.02f;          // units of the world for a pixel, on a journey's map
  int index = 0;                     // of the state that was entered last
  engine::Ptr<TPCameraListData> cameraStateList;
  engine::Ptr<engine::Camera> mainCamera, maskCamera;
  float mouseX = 45, mouseY = 45;  // yaw and pitch, degrees
  float distance = 12;             // from the target
  float SmoothFollow = DefaultSmoothFollow;
  bool isLerpCamera = false;                              // a smooth change is under way
  float lerpTime = 2;                                     // seconds that it takes
  bool enableSwipe = true, enablePinch = true;            // on a journey's map
  bool m_AutoAdjustDistance = true;                       // to the size of a group that fights
  bool m_AutoAdjustRotation = true;                       // states set yaw and pitch
  bool m_EnableAdjustCamera = false;                      // the player may drag and pinch
  engine::Vector2 m_SwipeEdgeX, m_SwipeEdgeZ;             // least and most of a journey's target
  engine::Ptr<engine::Animation> m_SceneEffectAnimation;  // something that stirs now and then during fights
  engine::Ptr<engine::Transform> Target;

  // --- States ------------------------------------------------------------------------------------------------------

  /// Loads them when they are not there yet, and enters "Normal".
  void InitCameraState();
  /// Changes to the state of that name; an unknown one means the first.
  void ChangeState(const std::string& stateName, bool hasSmooth);
  /// Null when there is none, as is the next.
  TPCameraState* GetCameraState(const std::string& stateName) const;
  CameraLevelState* GetCameraLevelStateByName(const std::string& cameraLevelStateName) const;
  TPCameraState* State() const { return state_.get(); }  // the asset's own, which nobody changes
  /// Working copies: this one says how the camera stands and what the player may do ...
  TPCameraState& currentCameraState() const { return *currentCameraState_; }
  void SetCurrentCameraState(TPCameraState* state) { currentCameraState_ = state ? state : &current_; }
  /// ... and this one where smooth changes lead, and how fights are shown.
  TPCameraState& sceneCameraState() const { return *sceneCameraState_; }
  void SetSceneCameraState(TPCameraState* state) { sceneCameraState_ = state ? state : &scene_; }

  // --- Following -----------------------------------------------------------------------------------------------------

  void SetTarget(engine::Transform* target) { Target = target; }
  bool IsHaveTarget() const { return static_cast<bool>(Target); }
  ECameraView cameraView() const { return view_; }
  void SetCameraView(ECameraView view);
  /// Takes its place at once, or smoothly from where the camera is.
  void SetCameraInfo(bool setPosition);
  void StartLerp();
  void StopLerp() { isLerpCamera = false; }
  void SetIsFighting(bool isFighting) { isFighting_ = isFighting; }
  bool isFighting() const { return isFighting_; }

  // --- A fight in the picture (tp_camera_battle.cpp) -----------------------------------------------------------------

  void InitBattleView();
  void UpdateBattleViewCamera(float deltaTime);
  void AutoAdjustCameraDistance(float deltaTime, engine::Vector3 midPos);
  /// Returns 1 for a group of the standard size.
  float CalBattleViewRatio(float w, float h) const;

  // --- The player's fingers (tp_camera_input.cpp) --------------------------------------------------------------------

  void SetRotation(engine::Vector2 value);
  void ScrollDistance(float deltaValue);
  void SetViewDistance(float distanceValue);
  void OnSwipeHandler(engine::Vector2 deltaValue);
  void OnSwipeEndHandler(engine::Vector2 deltaValue);
  void SetSwipEdge(engine::Vector2 x, engine::Vector2 z) { m_SwipeEdgeX = x, m_SwipeEdgeZ = z; }
  /// Brings the angle within one turn to either side, then between the limits.
  static float ClampAngle(float angle, float min, float max);
  /// Calls in each frame in which a journey's camera has reached its target.
  void AddOnMoveEnd(engine::Delegate<> evt);
  void RemoveOnMoveEnd(const engine::Delegate<>& evt) { onCameraMoveEnd_.Remove(evt); }

  // --- The picture ---------------------------------------------------------------------------------------------------

  /// Hides it in the next frame, unless it is shown again until then.
  void SetActive(bool bActive);
  bool active() const { return active_; }  // as last requested
  bool enableCamera() const { return mainCamera && mainCamera->enabled(); }
  void SetEnableCamera(bool enabled);
  bool enableMaskCamera() const { return maskCamera && maskCamera->enabled(); }
  void SetEnableMaskCamera(bool enabled);
  /// Sets the angle. With `cameraAdjust` it is widened for narrow screens.
  void SetFieldOfView(float value, bool cameraAdjust);
  CameraShake* GetCameraShake() const { return mainCameraShake_.get(); }
  void ResetCameraTransform();
  /// Plays a clip on the camera that renders.
  void CameraAnimation(const std::string& name);
  /// Shows an effect that moves with the camera, instead of the last one. Without a name there is none.
  void SetPartilce(const std::string& effectName);

  // --- What others tell it -------------------------------------------------------------------------------------------

  void RegisterEvent(bool bRegister);
  /// Lets go of everything on an old map.
  void LeaveMap(bool show);
  /// Looks at where fights take place until somebody gives it a target.
  void EnterMap(const std::string& stateName);

  void OnLateUpdate() override;
  void OnDestroy() override;

  static void Fields(auto& self, auto&& field) {
    field("rotateSpeed", self.rotateSpeed);
    field("scrollSpeed", self.scrollSpeed);
    field("X_MouseSensitivity", self.X_MouseSensitivity);
    field("Y_MouseSensitivity", self.Y_MouseSensitivity);
    field("SmoothBetweenState", self.SmoothBetweenState);
    field("swipeSpeed", self.swipeSpeed);
    field("maskCamera", self.maskCamera);
    field("m_AutoAdjustDistance", self.m_AutoAdjustDistance);
    field("m_AutoAdjustRotation", self.m_AutoAdjustRotation);
    field("m_EnableAdjustCamera", self.m_EnableAdjustCamera);
    field("m_IsHandAdjusting", self.isHandAdjusting_);
    field("m_SwipeEdgeX", self.m_SwipeEdgeX);
    field("m_SwipeEdgeZ", self.m_SwipeEdgeZ);
    field("m_SceneEffectAnimation", self.m_SceneEffectAnimation);
  }

 protected:
  void Init() override;

 private:
  /// Returns the direction from the target to the camera.
  engine::Vector3 GetCameraDir() const;
  engine::Quaternion lookRotation() const { return engine::Quaternion::Euler({mouseY, mouseX, 0}); }
  void EnterState(const TPCameraState& state, const std::string& stateName, bool hasSmooth);
  void StartFrom(float yaw, float pitch, float startDistance);
  void LerpCamera(float deltaTime);
  void CameraMovement(float moveSpeed, float deltaTime);
  void FollowSmoothly(engine::Vector3 direction, float share);
  void TurnByHand();
  void FollowJourney(engine::Vector3 direction, float deltaTime);
  void PlaceAt(engine::Vector3 point, engine::Vector3 direction) {
    transform().SetPosition(point + direction * distance);
  }
  engine::Transform& followPoint();
  void SetTargetWithPosition(engine::Vector3 position);
  /// Puts the follow point between heroes and monsters, if the map says where they stand.
  void PlaceFollowPoint();
  bool isJourneyShown() const { return mainCamera && mainCamera->object().active(); }
  void PinchJourney(float deltaValue);
  void SwipeJourney(engine::Vector2 deltaValue);
  static void TellMoved();

  void OnLoadSceneFinished();
  void OnFightStarted();
  void OnFightPrepare();
  void PlaySceneEffect();
  void StirNowAndThen();
  void StirLater(float least, float most);
  void RemoveParticle();

  TPCameraState current_, scene_{"lerp"};  // its own working copies
  engine::Ptr<TPCameraState> state_, currentCameraState_, sceneCameraState_;
  std::string awaitedState_;  // the last that was asked for before there were any
  engine::Ptr<CameraShake> mainCameraShake_;
  engine::Ptr<CameraAdjust> cameraAdjust_;

  ECameraView view_ = ECameraView::LockView;
  engine::Ptr<engine::Transform> lookAt_;  // stands on the target and turns by yaw and pitch
  engine::Ptr<engine::Transform> follow_;  // the middle of a fight, or a fixed point
  engine::Vector3 targetPos_;              // follows the target; the camera stands relative to it
  engine::Vector3 velocity_;               // of that point, on a journey
  float startMouseX_ = 45, startMouseY_ = 45, startDistance_ = 12, currentLerpTime_ = 0;  // of a smooth change
  bool isHandAdjusting_ = false;  // the player has turned the camera since the last frame
  bool isFighting_ = false;
  bool active_ = false;
  int frameCount_ = 0;  // swipes since somebody was told
  engine::Event<> onCameraMoveEnd_;

  engine::Ptr<engine::SceneObject> particleNode_;
  engine::Ptr<ParticleInstance> particleInstance_;
  engine::Ptr<TimerTaskInfo> sceneEffectTimer_;

  static inline std::vector<engine::Vector3> positions_;  // of fighters; kept for its memory
};

}  // namespace Game::Common
