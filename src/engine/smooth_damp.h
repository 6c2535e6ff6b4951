#pragma once

#include "engine/math.h"

namespace engine {

/// Moves towards a target as a critically damped spring does, without ever passing it: quickly at first, gently at the
/// end. `velocity` belongs to the movement and is kept between the calls; `smoothTime` is about how long it takes.
Vector3 SmoothDamp(Vector3 from, Vector3 to, Vector3& velocity, float smoothTime, float seconds);

}  // namespace engine
