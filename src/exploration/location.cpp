#include "exploration/location.h"

#include <cmath>

namespace Game::Logic::Exploration {
namespace {

constexpr float kFar = 1e9f;  // no map reaches so far; further places count as this

/// The nearest whole number; of two the even one.
float Round(float value) {
  return std::nearbyint(value);
}

}  // namespace

engine::Vector3 Location::HexToPixel(Location location) {
  const auto x = static_cast<float>(location.x), z = static_cast<float>(location.z);
  return {(z * 0.5f + x) * (HexMetrics::innerRadius + HexMetrics::innerRadius), 0, HexMetrics::outerRadius * 1.5f * z};
}

Location Location::FromPosition(engine::Vector3 position) {
  const float across = engine::Within(position.x, -kFar, kFar) / (HexMetrics::innerRadius * 2);
  const float off = engine::Within(position.z, -kFar, kFar) / (HexMetrics::outerRadius * 3);
  const float x = across - off, y = -across - off, z = -x - y;
  float wholeX = Round(x), wholeZ = Round(z);
  const float wholeY = Round(y);
  if (wholeX + wholeY + wholeZ != 0) {
    // The one that was rounded most follows from the others.
    const float movedX = std::abs(x - wholeX), movedY = std::abs(y - wholeY), movedZ = std::abs(z - wholeZ);
    if (movedX > movedY && movedX > movedZ) {
      wholeX = -wholeY - wholeZ;
    } else if (movedZ > movedY) {
      wholeZ = -wholeX - wholeY;
    }
  }
  return {static_cast<std::int32_t>(wholeX), static_cast<std::int32_t>(wholeZ)};
}

}  // namespace Game::Logic::Exploration
