#include "engine/graphics/renderer.h"

#include "engine/graphics/camera.h"
#include "engine/graphics/scenery.h"

namespace engine {

void Renderer::OnEnable() {
  all_.push_back(this);
  Scenery::LookAgain();
}

void Renderer::OnDisable() {
  std::erase(all_, this);
  Scenery::LookAgain();
}

void Renderer::SetSharedMaterials(std::vector<Ptr<Material>> materials) {
  shared_ = std::move(materials);
  own_.clear();
  Scenery::Forget();  // other cameras may draw in this frame
}

Bounds Renderer::BoundsAt(const Matrix& place) const {
  const Bounds local = localBounds();
  const auto reach = [&](int row) {
    return std::abs(place.m[row]) * local.extents.x + std::abs(place.m[4 + row]) * local.extents.y +
           std::abs(place.m[8 + row]) * local.extents.z;
  };
  return {place.Point(local.center), {reach(0), reach(1), reach(2)}};
}

bool Renderer::visible() const {
  return activeAndEnabled() && std::ranges::any_of(Camera::all(), [&](const Ptr<Camera>& camera) {
           return camera && camera->activeAndEnabled() && !camera->target && camera->Sees(*this);
         });
}

}  // namespace engine
