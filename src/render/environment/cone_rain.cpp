/*
 * Builds one mesh of drops at the start; the seed is fixed, so each run gives the same places.
 */
#include "render/environment/cone_rain.h"

#include <random>

void ConeRain::OnStart() {
  auto* const renderer = object().Get<engine::Renderer>();
  material_ = renderer ? renderer->sharedMaterial() : nullptr;
  if (!renderer || drops <= 0) return;
  std::minstd_rand random(5);
  const auto chance = [&] { return static_cast<std::uint8_t>(random() >> 16); };
  const auto around = [&](float width) { return width * (static_cast<float>(chance()) / 255 - 0.5f); };
  engine::Geometry& geometry = mesh_.Change();
  geometry.Clear();
  for (int i = 0; i < drops; ++i) {
    const engine::Vector3 place{around(16), around(12), around(16)};
    // The four corners then all get one place, and their texture coordinates still tell them
    // apart. Blue for 4 drops: 0, 64, 128, 192.
    geometry.AddQuad({}, {0, 0, 1, 1}, {chance(), chance(), static_cast<std::uint8_t>(i * 256 / drops), 255});
    for (auto corner = geometry.vertices.end() - 4; corner != geometry.vertices.end(); ++corner) corner->point = place;
  }
  renderer->mesh = &mesh_;
}
