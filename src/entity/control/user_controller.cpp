#include "entity/control/user_controller.h"

#include "common/state/present_map.h"
#include "engine/device/input.h"
#include "engine/graphics/camera.h"
#include "engine/physics/physics.h"
#include "engine/scene/layer.h"
#include "engine/scene/scene.h"
#include "entity/actor_instance.h"
#include "entity/control/a_star_controller.h"
#include "entity/control/custom_manager.h"
#include "entity/control/joystick_input.h"
#include "entity/control/key_input.h"
#include "entity/entity_kinds.h"
#include "entity/entity_manager.h"
#include "entity/skill/target_manager.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Entity {
namespace {

using engine::Input;

constexpr std::uint32_t kFigures =
    1u << static_cast<int>(engine::Layer::Player) | 1u << static_cast<int>(engine::Layer::NPC);

}  // namespace

void UserController::OnCreate() {
  auto& custom = Common::CustomManager::GetInstance();
  auto& joystick = *custom.joystickInput;
  joystick.OnMoveStartHandler = engine::Bind<&UserController::On_JoystickMoveStart>(this);
  joystick.OnMoveHandler = engine::Bind<&UserController::On_JoystickMove>(this);
  joystick.OnMoveEndHandler = engine::Bind<&UserController::On_JoystickMoveEnd>(this);
  TakeKeys();
}

void UserController::TakeKeys() {
  auto& custom = Common::CustomManager::GetInstance();
  if (!custom.keyInput) {
    custom.keyInput = std::make_unique<Common::KeyInput>();
    custom.keyInput->OnInit();
    custom.InitDefaultCustom();
  }
  Common::KeyInput& keys = *custom.keyInput;
  keys.OnMoveDirectionStartEvent = engine::Bind<&UserController::On_JoystickMoveStart>(this);
  keys.OnMoveDirectionEvent = engine::Bind<&UserController::OnKeysMove>(this);
  keys.OnMoveDirectionEndEvent = engine::Bind<&UserController::On_JoystickMoveEnd>(this);
  keys.OnSpeedModifer = engine::Bind<&UserController::On_SpeedModifer>(this);
}

void UserController::OnKeysMove(Vector3 direction) {
  Common::CustomManager::GetInstance().keyInput->ResetDir();
  On_JoystickMove(direction);
}

void UserController::OnUpdate() {
  Common::CustomManager::GetInstance().PollKeys();
  if (auto* const pathFinder = AStarController::Find()) pathFinder->UpdateAI();
  if (isCameraFollow) RefCameraSmoothFollow();
  const bool isOverUI = Input::pointerOverUi();
  CameraInput(isOverUI);
  Raycast(isOverUI);
}

engine::Transform& UserController::pivotTran() {
  if (!pivotTran_) pivotTran_ = &engine::Scene::Create("pivot").transform();
  return *pivotTran_;
}

void UserController::SetPivotTran(engine::Transform* instanceTran) {
  pivotParentTran = instanceTran;
  engine::Transform& pivot = pivotTran();
  pivot.SetParent(instanceTran, false);
  pivot.localPosition = {0, 1.1f, 0};
  pivot.localRotation = {};
}

void UserController::RefCameraSmoothFollow() {
  auto* const camera = Common::TPCamera::Find();
  if (!camera) return;
  camera->SetTarget(&pivotTran());
  SetPivotTran(pivotParentTran.get());
}

void TurnCameraByPointer() {
  const bool isHeld = Input::Held(Input::kLeftMouseButton) || Input::Held(Input::kRightMouseButton);
  const bool isStill = !Input::touches.empty() && Input::touches.back().phase != Input::Touch::Phase::Moved;
  auto* const camera = Common::TPCamera::Find();
  if (camera && isHeld && !isStill) camera->SetRotation({Input::Axis("Mouse X"), Input::Axis("Mouse Y")});
}

void UserController::CameraInput(bool isOverUI) {
  if (!isOverUI) TurnCameraByPointer();
}

void UserController::Raycast(bool isOverUI) {
  if (isOverUI || !Input::Pressed(Input::kLeftMouseButton)) return;
  if (!camera_) camera_ = engine::Camera::main();
  if (!camera_) return;
  const engine::Ray ray = camera_->ScreenToRay({Input::mousePosition.x, Input::mousePosition.y});
  const auto hit = engine::Physics::Cast(ray.origin, ray.direction, 100, kFigures);
  const auto* actor = hit ? hit->collider->object().GetInParents<ActorInstance>() : nullptr;
  if (!actor) return;
  auto* entity = EntityManager::GetInstance().GetEntity(actor->entityId);
  const auto* npc = dynamic_cast<NPCEntity*>(entity);
  if (npc && npc->creatureType() == ECreatureType::NPC && !npc->IsCanInteractive()) return;
  const auto* character = dynamic_cast<CharacterEntity*>(entity);
  if (character && !character->IsDead()) {
    Skill::TargetManager::GetInstance().mainTargetEntityID = character->entityId();
  }
}

void UserController::On_JoystickMove(Vector3 move) {
  if (Common::presentMap.isLoading) return;
  if (const auto* const camera = Common::TPCamera::Find()) {
    const float heading = camera->transform().rotation().EulerAngles().y;
    move = engine::Quaternion::AngleAxis(heading, engine::kUp) * move;
  }
  moveHandler(move.Normalized());
}

}  // namespace Game::Logic::Entity
