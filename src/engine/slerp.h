#pragma once

#include "engine/math.h"

namespace engine {

/// Turns one direction into the other at an even pace while the length changes evenly, too.
Vector3 Slerp(Vector3 a, Vector3 b, float t);
/// The shortest turn that leads one direction onto the other; none for a zero direction.
Quaternion TurnOnto(Vector3 from, Vector3 to);

}  // namespace engine
