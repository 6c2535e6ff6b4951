#pragma once

#include "engine/delegate.h"
#include "engine/scene/scene_object.h"

namespace engine {
class Camera;
}

namespace Game::Logic::Entity {

/// Lets the player steer in a scene: joystick and keys give a direction as the camera sees it, a dragged pointer turns
/// the camera, and a click makes the character below it the main target.
class UserController final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;

  engine::Delegate<Vector3> moveHandler;  // one unit long, or zero
  engine::Delegate<> moveStartHandler, moveEndHandler;
  engine::Delegate<float> moveSpeedHandler;  // a step
  bool isCameraFollow = true;                // the player's camera looks at the pivot

  engine::Ptr<engine::Transform> pivotParentTran;  // usually the character's root
  /// Returns what the camera looks at; made on first use.
  engine::Transform& pivotTran();
  /// Hangs the pivot there, at the height of a chest.
  void SetPivotTran(engine::Transform* instanceTran);
  void RefCameraSmoothFollow();
  void CameraInput(bool isOverUI);
  void Raycast(bool isOverUI);

  void On_JoystickMove(Vector3 move);
  void On_JoystickMoveStart() { moveStartHandler(); }
  void On_JoystickMoveEnd() { moveEndHandler(); }
  void On_SpeedModifer(float value) { moveSpeedHandler(value); }

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void TakeKeys();
  void OnKeysMove(Vector3 direction);

  engine::Ptr<engine::Transform> pivotTran_;
  engine::Ptr<engine::Camera> camera_;
};

/// Turns the player's camera while a pointer is dragged.
void TurnCameraByPointer();

}  // namespace Game::Logic::Entity
