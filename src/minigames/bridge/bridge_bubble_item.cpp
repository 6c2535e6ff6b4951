/*
 * Shows a fading bubble on the interface and moves it each frame to stay over its target in the
 * level. The end of the tween drops the target, which stops the following.
 */
#include "minigames/bridge/bridge_bubble_item.h"

#include "engine/graphics/camera.h"
#include "engine/ui/touch_camera.h"
#include "engine/ui/tweens.h"
#include "minigames/bridge/build_bridge_controller.h"

namespace Game::Logic::BuildBridge {

void BridgeBubbleItem::OnCreate() {
  tween_ = object().Get<engine::UI::TweenAlpha>();
  if (!target_) object().SetActive(false);  // else it is shown already
}

void BridgeBubbleItem::Show(engine::Transform* target) {
  // Set before the object becomes active, because OnCreate would hide a bubble without a target.
  target_ = target;
  object().SetActive(true);
  Restart();
}
void BridgeBubbleItem::Hide() {
  Restart();
  object().SetActive(false);
}
void BridgeBubbleItem::Restart() {
  if (!tween_) return;
  tween_->ResetToBeginning();
  tween_->PlayForward();
}

void BridgeBubbleItem::OnLateUpdate() {
  const engine::Camera* const interface = engine::UI::TouchCamera::camera();
  const auto& controller = BuildBridgeController::instance;
  if (!interface || !target_ || !controller || !controller->camera) return;
  // Subtracting the negative Offset lifts the bubble: a target at height 3 gives 4.7.
  const engine::Vector3 at = controller->camera->WorldToScreen(target_->position() - Offset);
  transform().SetPosition(interface->ScreenToWorld({at.x, at.y, at.z > 0 ? 1 : at.z}));
}

}  // namespace Game::Logic::BuildBridge
