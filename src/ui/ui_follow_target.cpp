/*
 * Projects the target's position through its camera onto the screen, and from there through the
 * interface camera to the place of this object, at once when a target is set and then in late
 * updates.
 */
#include "ui/ui_follow_target.h"

#include "engine/clock.h"
#include "engine/graphics/camera.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/touch_camera.h"

namespace Game::Common {

void UIFollowTarget::SetFollowTarget(engine::Transform* target, engine::Camera* camera) {
  target_ = target;
  camera_ = camera;
  Follow();
}

void UIFollowTarget::OnLateUpdate() {
  // With 3 it follows in frames 0, 3, 6 and so on; max prevents a division by zero.
  if (engine::Clock::frame() % std::max(updatePreFrames_, 1) == 0) Follow();
}
void UIFollowTarget::Follow() {
  if (updatePreFrames_ < 1 || !target_ || !camera_) return;
  const auto* const interface = engine::UI::TouchCamera::camera();
  if (!interface) return;
  const engine::Vector3 place = interface->ScreenToWorld(camera_->WorldToScreen(target_->position() + offset_));
  transform().SetPosition({place.x, place.y, 0});
}

}  // namespace Game::Common
