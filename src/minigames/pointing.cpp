#include "minigames/pointing.h"

#include "engine/graphics/camera.h"
#include "engine/physics/physics.h"
#include "engine/scene/layer.h"
#include "engine/ui/touch_camera.h"

namespace Game::Logic {

bool IsOverInterface(engine::Vector2 screenPosition) {
  using engine::Layer;
  using engine::UI::TouchCamera;
  if (!TouchCamera::current()) return false;
  const engine::SceneObject* const touched = TouchCamera::Find(screenPosition);
  const auto isOn = [&](Layer layer) { return touched->layer == static_cast<int>(layer); };
  return touched && (isOn(Layer::UI) || isOn(Layer::TopUI));
}

bool IsTagBelow(const engine::Camera& camera, engine::Vector2 screenPosition, const std::string& tag) {
  const engine::Ray ray = camera.ScreenToRay(screenPosition);
  const auto hit = engine::Physics::Cast(ray.origin, ray.direction);
  return hit && hit->collider->object().tag == tag;
}

}  // namespace Game::Logic
