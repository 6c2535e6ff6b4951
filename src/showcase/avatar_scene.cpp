/*
 * Finds the stage's camera on creation and carries points between the stage and the interface, by
 * way of the screen or viewport of their two cameras. If either camera is missing, the conversions
 * return a default vector.
 */
#include "showcase/avatar_scene.h"

#include "engine/device/input.h"
#include "engine/ui/touch_camera.h"
#include "startup/service_manager.h"

void AvatarScene::OnCreate() {
  if (!camera_) camera_ = object().GetBelow<engine::Camera>(true);
  // A stage under a parent is left to the fate of that parent.
  if (!transform().parent()) object().KeepAcrossLoads();
}

engine::Transform* AvatarScene::PlaceOf(int pos, bool isEnemy) const {
  const auto& places = isEnemy ? enemyPos : avatarPos;
  // The sign is tested first, so the cast never sees a negative number.
  return pos >= 0 && pos < std::ssize(places) ? places[static_cast<std::size_t>(pos)].get() : nullptr;
}

engine::Vector3 AvatarScene::TranslateWorldPositionForUI(Vector3 worldPosition) const {
  const engine::Camera* const interface = engine::UI::TouchCamera::camera();
  if (!interface || !camera_) return {};
  const Vector3 point = interface->ScreenToWorld(camera_->WorldToScreen(worldPosition));
  return {point.x, point.y, 0};
}

engine::Vector3 AvatarScene::ToInterface(Vector3 worldPosition, float depth) const {
  const engine::Camera* const interface = engine::UI::TouchCamera::camera();
  if (!interface || !camera_) return {};
  Vector3 point = camera_->WorldToScreen(worldPosition);
  // A point behind the eye keeps its z, or it would land in front of the interface as if it were
  // visible.
  if (point.z > 0) point.z = depth;
  return interface->ScreenToWorld(point);
}

engine::Vector3 AvatarScene::FromInterface(Vector3 uiPosition, float depth) const {
  const engine::Camera* const interface = engine::UI::TouchCamera::camera();
  if (!interface || !camera_) return {};
  const Vector3 point = interface->WorldToViewport(uiPosition);
  // Viewport points are shares of the picture, so 0.5 is the middle for both cameras even if their
  // sizes differ.
  return camera_->ViewportToWorld({point.x, point.y, depth});
}

engine::Vector2 AvatarScene::GetCurrentScreenPoint() {
  using engine::Input;
  const bool isMouse = Game::Common::ServiceManager::GetInstance().IsGooglePCEnv();
  const engine::Vector3 point = isMouse ? Input::mousePosition : Input::firstTouchPosition();
  return {point.x, point.y};
}
