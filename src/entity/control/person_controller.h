#pragma once

#include "engine/device/virtual_joystick.h"
#include "engine/scene/scene_object.h"

namespace engine {
class CharacterController;
}

namespace Game::Logic::Entity {

/// Walks through a scene without entities, by keys or joystick, with a camera behind it.
class PersonController final : public engine::Component {
 public:
  using Vector3 = engine::Vector3;

  float speed = 7;                                          // units a second
  float gravity = 5;                                        // units a second, always
  Vector3 piovtPosition() const { return pivotPosition_; }  // of what the camera looks at, local
  void SetPiovtPosition(Vector3 position);

  /// Turns towards a place as if it lay before the camera.
  void CoverLookAt(Vector3 target);
  void PlayAnimation(int) {}  // its figure has none

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("m_Speed", self.speed);
    field("m_Gravity", self.gravity);
    field("m_PiovtPosition", self.pivotPosition_);
  }

 private:
  void FindJoystick();
  engine::Transform& FindPivot();
  void FindCamera(engine::Transform& pivot);
  void OnJoystickMove(const engine::VirtualJoystick::Move& move);
  void Walk(engine::Vector2 way);

  engine::Ptr<engine::CharacterController> characterController_;
  Vector3 pivotPosition_{0, 1, 0};
};

}  // namespace Game::Logic::Entity
