/*
 * Boxes in the living fighters along the follow point's own axes, moves the point to the middle of
 * that box and works out a distance that fits it. InitBattleView gives the point the camera's
 * heading, so its x runs across the picture and its z into it. UpdateBattleViewCamera leaves local
 * positions in the shared list, which AutoAdjustCameraDistance then reads, so the two belong
 * together.
 */
#include <algorithm>
#include <cmath>

#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/state/present_map.h"
#include "entity/i_entity_manager.h"
#include "world/camera/camera_stage.h"
#include "world/camera/tp_camera.h"

using engine::Vector3;

/// A fight in the picture: the camera follows the middle of all who fight, and keeps the distance that shows them.
namespace Game::Common {

void TPCamera::PlaceFollowPoint() {
  engine::Transform& point = followPoint();
  if (const auto middle = CameraStage::MiddleOfFight()) {
    point.SetPosition(*middle);
  } else {
    GameDebugLog::LogWarning("no places of heroes and monsters for the camera in scene " +
                             std::to_string(presentMap.sceneId));
  }
}

void TPCamera::InitBattleView() {
  PlaceFollowPoint();
  const engine::Quaternion turn = transform().rotation();
  const bool hasHeading = std::hypot(turn.y, turn.w) > 1e-5f;
  // Keeps only the turn about the vertical axis. If both parts are near 0 there is no heading to
  // normalize, and the point stays unturned.
  follow_->SetRotation(hasHeading ? engine::Quaternion{0, turn.y, 0, turn.w}.Normalized() : engine::Quaternion());
  SmoothFollow = sceneCameraState().zoomingSpeed;
  Target = follow_;
}

void TPCamera::UpdateBattleViewCamera(float deltaTime) {
  positions_.clear();
  if (IEntityManager::current) IEntityManager::current->AddLivingPositions(positions_);
  // With nobody alive, point, target and distance stay as they are.
  if (positions_.empty()) return;
  engine::Transform& point = followPoint();
  Vector3 least = point.ToLocal(positions_.front()), most = least;
  for (Vector3& position : positions_) {
    position = point.ToLocal(position);
    least = {std::min(least.x, position.x), std::min(least.y, position.y), std::min(least.z, position.z)};
    most = {std::max(most.x, position.x), std::max(most.y, position.y), std::max(most.z, position.z)};
  }
  // The middle of the box, not the average: fighters at 0, 1 and 10 give 5.
  const Vector3 middle = (least + most) * 0.5f;
  if (m_AutoAdjustDistance) AutoAdjustCameraDistance(deltaTime, middle);
  const engine::Vector2 offset = sceneCameraState().focusOffset;
  point.SetPosition(point.ToWorld({middle.x - offset.x, middle.y, middle.z - offset.y}));
  Target = follow_;
}

void TPCamera::AutoAdjustCameraDistance(float deltaTime, Vector3 midPos) {
  if (deltaTime <= 0) return;
  float x = 0, z = 0;
  for (const Vector3& position : positions_) {
    x = std::max(x, std::abs(position.x - midPos.x));
    z = std::max(z, std::abs(position.z - midPos.z));
  }
  const TPCameraState& state = sceneCameraState();
  // The longer half counts as width, whichever axis it lies on.
  const float ratio = CalBattleViewRatio(std::max(x, z), std::min(x, z));
  // A distance of 12, a ratio of 1.5 and a scale of 0.5 give 15 before the limits.
  const float wanted = MathUtils::Clamp(state.distance * ((ratio - 1) * state.distanceScale + 1), state.minDistance(),
                                        state.maxDistance());
  const float step = state.zoomingSpeed * deltaTime;
  // Lands exactly once the rest fits into one step; otherwise it would swing around the goal.
  distance = std::abs(wanted - distance) <= step ? wanted : distance + std::copysign(step, wanted - distance);
}

float TPCamera::CalBattleViewRatio(float w, float h) const {
  const engine::Vector2 size = sceneCameraState().rectangleSize;
  if (size.x <= 0 || size.y <= 0) return 1;
  // Takes the tighter side; w and h are halves, hence the 2. For a 10 by 6 rectangle, 4 and 3 give
  // 1.
  return w * size.y > h * size.x ? 2 * w / size.x : 2 * h / size.y;
}

}  // namespace Game::Common
