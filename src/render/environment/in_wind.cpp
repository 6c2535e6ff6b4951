/*
 * Asks for the wind each time the renderer is drawn. OnEnable must find the renderer before
 * OnStart reads its material, and OnDisable removes the same binding.
 */
#include "render/environment/in_wind.h"

#include "render/environment/wind_zone_manager.h"

void InWind::OnStart() {
  material_ = renderer_ ? renderer_->sharedMaterial() : nullptr;
  if (!material_) return SetEnabled(false);
  bounds_ = renderer_->bounds();
}
void InWind::OnEnable() {
  renderer_ = object().Get<engine::Renderer>();
  if (renderer_) renderer_->willDraw.Add(engine::Bind<&InWind::OnWillRenderObject>(this));
}
void InWind::OnDisable() {
  if (renderer_) renderer_->willDraw.Remove(engine::Bind<&InWind::OnWillRenderObject>(this));
}

void InWind::OnWillRenderObject(engine::Camera&) {
  if (!material_) return;  // not started yet
  const engine::Vector4 wind = WindZoneManager::GetInstance().ComputeWindsForce(bounds_);
  // In a calm, a length below 1e-5, the shared material returns; the comparison avoids setting it
  // again at each draw.
  if (wind.x * wind.x + wind.y * wind.y + wind.z * wind.z + wind.w * wind.w < 1e-10f) {
    if (renderer_->drawnMaterial(0) != material_.get()) renderer_->SetSharedMaterial(material_.get());
  } else if (engine::Material* const own = renderer_->material()) {
    own->Set("_Wind", wind);
  }
}
