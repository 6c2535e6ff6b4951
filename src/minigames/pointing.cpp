/*
 * Answers two questions about a point of the screen: whether the interface lies there, and whether
 * the first collider under it carries a tag. The first asks the touch camera and climbs the
 * scene's parents, the second sends a ray through the given camera; neither keeps state.
 */
#include "minigames/pointing.h"

#include "engine/graphics/camera.h"
#include "engine/physics/physics.h"
#include "engine/scene/layer.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/touch_camera.h"

namespace Game::Logic {

bool IsOverInterface(engine::Vector2 screenPosition) {
  using engine::Layer;
  using engine::UI::TouchCamera;
  if (!TouchCamera::current()) return false;
  const engine::SceneObject* const touched = TouchCamera::Find(screenPosition);
  for (const engine::Transform* at = touched ? &touched->transform() : nullptr; at; at = at->parent()) {
    const auto layer = static_cast<Layer>(at->object().layer);
    if (layer == Layer::UI || layer == Layer::TopUI) return true;  // a panel's; its parts need not say so
  }
  return false;
}

bool IsTagBelow(const engine::Camera& camera, engine::Vector2 screenPosition, const std::string& tag) {
  const engine::Ray ray = camera.ScreenToRay(screenPosition);
  const auto hit = engine::Physics::Cast(ray.origin, ray.direction);
  // A miss is false whatever the tag, and a nearer collider without the tag hides a tagged one
  // behind it.
  return hit && hit->collider->object().tag == tag;
}

}  // namespace Game::Logic
