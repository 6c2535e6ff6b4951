/*
 * Moves a figure by axes and joystick, and sees to it that joystick, gestures, pivot and camera
 * exist. OnCreate prepares them in that order, as the camera needs the pivot for its target. Both
 * kinds of steering meet in Walk, which first turns the figure and then moves it forward. The fall
 * is a separate move in each update.
 */
#include "entity/control/person_controller.h"

#include "engine/clock.h"
#include "engine/device/gestures.h"
#include "engine/graphics/camera.h"
#include "engine/physics/character_controller.h"
#include "engine/scene/scene.h"
#include "entity/control/user_controller.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Entity {

using engine::Input;
using engine::Scene;

void PersonController::OnCreate() {
  FindJoystick();
  FindCamera(FindPivot());
  // The event is shared by all joysticks, so it does not matter whether FindJoystick made one or
  // found one.
  engine::VirtualJoystick::move.Add(engine::Bind<&PersonController::OnJoystickMove>(this));
  characterController_ = &object().GetOrAdd<engine::CharacterController>();
  characterController_->radius = 0.00001f;
}

void PersonController::OnStart() {
  Input::cursorVisible = true;
}

// A joystick that is already there ends this, and no gesture object is made either.
void PersonController::FindJoystick() {
  if (Scene::FindComponent<engine::VirtualJoystick>()) return;
  auto& joystick = Scene::Create("VirtualJoystick");
  joystick.Add<engine::VirtualJoystick>();
  joystick.KeepAcrossLoads();
  auto& touch = Scene::Create("GestureInput");
  touch.Add<engine::Gestures>();
  touch.KeepAcrossLoads();
}

// Takes the child named pivot if there is one, so repeated calls only move it to the present
// position.
engine::Transform& PersonController::FindPivot() {
  engine::Transform* pivot = transform().Find("pivot");
  if (!pivot) pivot = &Scene::Create("pivot", &object()).transform();
  pivot->localPosition = pivotPosition_;
  return *pivot;
}

void PersonController::FindCamera(engine::Transform& pivot) {
  auto& camera = Common::TPCamera::GetInstance();
  // Without a main camera one is made below TPCamera's object and handed to it.
  if (!engine::Camera::main()) {
    auto& main = Scene::Create("Main Camera", &camera.object());
    main.tag = "MainCamera";
    camera.mainCamera = &main.Add<engine::Camera>();
  }
  camera.SetTarget(&pivot);
  camera.SetEnabled(true);
}

void PersonController::SetPiovtPosition(Vector3 position) {
  // Differences below 0.00001 units count as none, since the length is compared squared.
  if ((position - pivotPosition_).SquaredLength() < 1e-10f) return;
  pivotPosition_ = position;
  FindPivot();
}

void PersonController::OnUpdate() {
  // The fall does not speed up: gravity 5 in a frame of 0.02 seconds gives 0.1 units down.
  characterController_->Move({0, -gravity * engine::Clock::delta(), 0});
  const engine::Vector2 way{Input::Axis("Horizontal"), Input::Axis("Vertical")};
  if (way != engine::Vector2()) Walk(way);
  if (Input::Pressed(Input::kKeypadPlus)) speed += 5;
  // Tested before the step: 7 becomes 2, but 5 stays 5.
  if (Input::Pressed(Input::kKeypadMinus) && speed > 5) speed -= 5;
  TurnCameraByPointer();
}

void PersonController::OnJoystickMove(const engine::VirtualJoystick::Move& move) {
  if (activeAndEnabled() && move.axis != engine::Vector2()) Walk(move.axis);
}

// Only the direction of the input counts, not its length: half a push walks at full speed. With
// speed 7, a frame of 0.02 seconds covers 0.14 units.
void PersonController::Walk(engine::Vector2 way) {
  CoverLookAt(transform().position() + Vector3{way.x, 0, way.y});
  characterController_->Move(transform().forward() * (speed * engine::Clock::delta()));
}

void PersonController::CoverLookAt(Vector3 target) {
  const engine::Quaternion facing =
      engine::Quaternion::LookRotation((target - transform().position()).Normalized(), engine::kUp);
  const engine::Camera* camera = engine::Camera::main();
  // Adds the camera's turn to the wanted one: 90 degrees with a camera turned by 30 gives 120.
  // Without a camera the direction is that of the world.
  const engine::Quaternion seen = camera ? facing * camera->transform().rotation() : facing;
  // Keeps only the turn about the upright axis, so a camera that looks down does not tilt the
  // figure.
  transform().localRotation = engine::Quaternion::Euler({0, seen.EulerAngles().y, 0});
}

}  // namespace Game::Logic::Entity
