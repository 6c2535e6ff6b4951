#pragma once

#include <vector>

#include "engine/math.h"

namespace Game::Common {

/// Reads a point of a sheet: x, y, z. What is missing counts as 0.
engine::Vector3 PointOf(const std::vector<float>& list);
/// Returns where a slot of a formation lies around its middle: `slot` is x, z, turned from +x towards +z.
engine::Vector3 FormationPlace(engine::Vector3 middle, const std::vector<float>& slot, float degrees);

}  // namespace Game::Common
