/*
 * Converts a point of the scene to screen space and from there into the world of the interface
 * camera.
 */
#include "fight/headinfo/over_heads.h"

#include "engine/graphics/camera.h"
#include "engine/scene/transform.h"
#include "engine/ui/touch_camera.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::HeadInfo {

void PlaceOver(engine::Transform& item, engine::Vector3 point, const engine::Camera* camera) {
  const auto* const interface = engine::UI::TouchCamera::camera();
  if (!camera) camera = Common::TPCamera::FindCamera();
  if (!camera || !interface) return;
  engine::Vector3 seen = camera->WorldToScreen(point);
  // Near and far points in front get the same depth, so distance does not separate the items.
  if (seen.z > 0) seen.z = 1;
  item.SetPosition(interface->ScreenToWorld(seen));
}

}  // namespace Game::Logic::HeadInfo
