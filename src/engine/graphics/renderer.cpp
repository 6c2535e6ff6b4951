#include "engine/graphics/renderer.h"

#include "engine/graphics/camera.h"

namespace engine {

void Renderer::OnEnable() {
  all_.push_back(this);
}

void Renderer::OnDisable() {
  std::erase(all_, this);
}

Bounds Renderer::bounds() const {
  const Bounds local = localBounds();
  const Matrix matrix = place();
  const auto reach = [&](int row) {
    return std::abs(matrix.m[row]) * local.extents.x + std::abs(matrix.m[4 + row]) * local.extents.y +
           std::abs(matrix.m[8 + row]) * local.extents.z;
  };
  return {matrix.Point(local.center), {reach(0), reach(1), reach(2)}};
}

bool Renderer::visible() const {
  return activeAndEnabled() && std::ranges::any_of(Camera::all(), [&](const Ptr<Camera>& camera) {
           return camera && camera->activeAndEnabled() && !camera->target && camera->Sees(*this);
         });
}

}  // namespace engine
