/*
 * Casts a ray through the first finger while it moves, and reports where it meets the ground. The
 * camera is looked up when first needed and kept. At most one marker exists, replaced at each new
 * point and removed with the object.
 */
#include "entity/control/mouse_input.h"

#include "engine/device/input.h"
#include "engine/graphics/camera.h"
#include "engine/physics/physics.h"
#include "engine/scene/layer.h"
#include "engine/scene/scene.h"
#include "engine/slerp.h"

namespace Game::Common {
namespace {

// Any mesh counts as ground, but a box only in the PointToObject layer; other shapes never do.
bool IsGround(const engine::Collider& collider) {
  if (collider.shape == engine::Collider::Shape::Mesh) return true;
  return collider.shape == engine::Collider::Shape::Box &&
         collider.object().layer == static_cast<int>(engine::Layer::PointToObject);
}

}  // namespace

void MouseInput::OnUpdate() {
  using engine::Input;
  if (!active || Input::pointerOverUi()) return;
  OnMouseButtonUp();
  if (Input::touches.empty() || Input::touches[0].phase != Input::Touch::Phase::Moved) return;
  if (!mainCamera_) mainCamera_ = engine::Camera::main();
  if (!mainCamera_) return;

  const engine::Ray ray = mainCamera_->ScreenToRay(Input::touches[0].position);
  const auto hit = engine::Physics::Cast(ray.origin, ray.direction, 1e5f, engine::Physics::kAllLayers);
  // A miss or a hit on something else leaves the last marker standing.
  if (!hit || !IsGround(*hit->collider)) return;
  // Comes before the test of obj, so the old marker goes even if no new one is wanted.
  ClearMarker();
  if (obj) ShowMarker(hit->point, hit->normal);
  MoveToPosEvent(hit->point);
}

void MouseInput::ShowMarker(engine::Vector3 point, engine::Vector3 normal) {
  plan_ = &engine::Scene::Clone(*obj);
  // Lifted 0.2 above the point, and then tilted so that its up direction follows the slope.
  plan_->transform().SetPosition(point + engine::kUp * 0.2f);
  plan_->transform().SetRotation(engine::TurnOnto(engine::kUp, normal));
}

void MouseInput::ClearMarker() {
  if (plan_) plan_->Destroy();
  // Cleared at once, so a second call has nothing to destroy.
  plan_ = nullptr;
}

}  // namespace Game::Common
