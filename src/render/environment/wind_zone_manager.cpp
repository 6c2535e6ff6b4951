/*
 * Adds up the winds that blow on a box. The manager keeps a list of weak entries, filled by hand
 * or from the zones below its object at the start, and skips those that are gone. Each wind gives
 * a force in x, y and z and a turbulence in w, both swaying with the same gusts.
 */
#include "render/environment/wind_zone_manager.h"

#include <numbers>

#include "engine/scene/scene.h"

using engine::Vector3;
using engine::Vector4;

namespace {

// Zero for a point inside the box. With an extent of 2, a point 5 from the centre along one axis
// gives 3 squared, 9.
float SquaredDistance(const engine::Bounds& box, Vector3 point) {
  const Vector3 away = point - box.center;
  const auto beyond = [](float distance, float extent) { return std::max(std::abs(distance) - extent, 0.0f); };
  return Vector3{beyond(away.x, box.extents.x), beyond(away.y, box.extents.y), beyond(away.z, box.extents.z)}
      .SquaredLength();
}

}  // namespace

WindZoneManager& WindZoneManager::GetInstance() {
  // OnCreate has to set instance_ before Add returns, as the next line uses it.
  if (!instance_) engine::Scene::Create("").Add<WindZoneManager>();
  return *instance_;
}

void WindZoneManager::OnStart() {
  for (WindZone* const zone : object().GetAllBelow<WindZone>(false)) {
    // A zone listed twice would blow with double force in the sum.
    RemoveWindZone(*zone);  // a text may list it as well, and a copy has the list of its original
    AddWindZone(*zone);
  }
}

Vector4 WindZoneManager::ComputeWindsForce(const engine::Bounds& bounds) const {
  const float time = engine::Clock::realTime();
  Vector4 sum;
  for (const auto& zone : windZones_) {
    if (!zone) continue;
    const Vector4 wind = ComputeWindForce(*zone, bounds, time);
    sum = {sum.x + wind.x, sum.y + wind.y, sum.z + wind.z, sum.w + wind.w};
  }
  return sum;
}

Vector4 WindZoneManager::ComputeWindForce(const WindField& wind, const engine::Bounds& bounds, float time) {
  const Vector3 center = bounds.center;
  // The place shifts the phase, by one radian for 10 units along x or z, so gusts do not hit
  // everything at once. At a frequency of 0.01 the fastest wave takes 200 seconds.
  const float phase = time * std::numbers::pi_v<float> * wind._windPulseFrequency + center.x * 0.1f + center.z * 0.1f;
  const float gusts = std::cos(phase) + std::cos(phase * 0.375f) + std::cos(phase * 0.05f);
  // Three cosines stay within 3 either way, so a magnitude of 0.5 keeps the strength between about
  // 0.5 and 1.5.
  float strength = 1 + wind._windPulseMagnitude * gusts * 0.333f;
  Vector3 way = wind.transform().forward();
  if (wind._mode == WindField::Mode::Spherical) {
    const Vector3 from = wind.transform().position();
    // Falls with the square of the distance to the box: at radius 20, 0.75 at distance 10 and
    // nothing from 20 on.
    const float reached = 1 - SquaredDistance(bounds, from) / (wind._radius * wind._radius);
    // Written as a negation so that NaN, from a zero radius inside the box, also counts as no
    // wind.
    if (!(reached > 0)) return {};
    // Aims halfway between the centre and the top of the box.
    way = (center + engine::kUp * (bounds.extents.y / 2) - from).Normalized();
    strength *= reached;
  }
  const Vector3 force = way * (wind._windMain * strength);
  return {force.x, force.y, force.z, wind._windTurbulence * strength};
}
